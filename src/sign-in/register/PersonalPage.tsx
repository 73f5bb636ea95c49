import { useRef } from 'react';
import type { TextInput } from 'react-native';

import { LabeledTextInput } from '#/core/ui/LabeledTextInput';

import { emptyForm } from './application';
import { fields, type PageProps } from './page';
import { RegionRow } from './RegionRow';

/** Who the doctor is and where the practice lies. */
export const PersonalPage = ({ form, change }: PageProps) => {
  const specialty = useRef<TextInput>(null);
  const phone = useRef<TextInput>(null);
  const field = fields(form, change);
  const { kota, kecamatan } = emptyForm;
  return (
    <>
      <LabeledTextInput placeholder="Nama Lengkap" autoCapitalize="words" {...field('nama_lengkap', specialty)} />
      <LabeledTextInput ref={specialty} placeholder="Spesialisasi" autoCapitalize="words" {...field('spesialisasi', phone)} />
      <LabeledTextInput ref={phone} placeholder="Nomor WA" keyboardType="number-pad" numberOnly {...field('nowa')} />
      <LabeledTextInput placeholder="Alamat" autoCapitalize="words" multiline {...field('alamat')} />
      <RegionRow level="provinsi" value={form.provinsi} onPick={(provinsi) => change({ provinsi, kota, kecamatan })} />
      <RegionRow
        key={`kota ${form.provinsi.id}`}
        level="kota"
        parent={form.provinsi.id}
        value={form.kota}
        onPick={(chosen) => change({ kota: chosen, kecamatan })}
      />
      <RegionRow
        key={`kecamatan ${form.kota.id}`}
        level="kecamatan"
        parent={form.kota.id}
        value={form.kecamatan}
        onPick={(chosen) => change({ kecamatan: chosen })}
      />
    </>
  );
};
