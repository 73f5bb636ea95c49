/*
 * Asks for the name, specialty, phone number, address and region of the doctor. `RegionFields`
 * gets the whole form as its value and reports through the same `change`, so its choices land
 * beside the texts.
 */
import { useRef } from 'react';
import type { TextInput } from 'react-native';

import { RegionFields } from '#/core/regions/RegionFields';
import { LabeledTextInput } from '#/core/ui/form/LabeledTextInput';

import { fields, type PageProps } from './page';

/** Who the doctor is and where the practice lies. */
export const PersonalPage = ({ form, change }: PageProps) => {
  // The next key leads from the name to the specialty and on to the number, where the chain ends.
  const specialty = useRef<TextInput>(null);
  const phone = useRef<TextInput>(null);
  const field = fields(form, change);
  return (
    <>
      <LabeledTextInput placeholder="Nama Lengkap" autoCapitalize="words" {...field('nama_lengkap', specialty)} />
      <LabeledTextInput ref={specialty} placeholder="Spesialisasi" autoCapitalize="words" {...field('spesialisasi', phone)} />
      <LabeledTextInput ref={phone} placeholder="Nomor WA" keyboardType="number-pad" numberOnly {...field('nowa')} />
      <LabeledTextInput placeholder="Alamat" autoCapitalize="words" multiline {...field('alamat')} />
      <RegionFields value={form} onChange={change} />
    </>
  );
};
