import { useRef } from 'react';
import type { TextInput } from 'react-native';

import { RegionFields } from '#/core/regions/RegionFields';
import { Field } from '#/core/ui/form/Field';

import { fields, type PageProps } from './page';

/** Who the doctor is and where the practice lies. */
export const PersonalPage = ({ form, change }: PageProps) => {
  const specialty = useRef<TextInput>(null);
  const phone = useRef<TextInput>(null);
  const field = fields(form, change);
  return (
    <>
      <Field placeholder="Nama Lengkap" autoCapitalize="words" {...field('nama_lengkap', specialty)} />
      <Field ref={specialty} placeholder="Spesialisasi" autoCapitalize="words" {...field('spesialisasi', phone)} />
      <Field ref={phone} placeholder="Nomor WA" keyboardType="number-pad" numberOnly {...field('nowa')} />
      <Field placeholder="Alamat" autoCapitalize="words" multiline {...field('alamat')} />
      <RegionFields value={form} onChange={change} />
    </>
  );
};
