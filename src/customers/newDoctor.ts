import { tglDashymd } from '#/core/format/dates';
import type { FormField } from '#/core/ui/form/FieldList';

import { nameError } from './newCustomer';

export const emptyDoctor = () => ({
  nama: '',
  spesialis: '',
  alamat: '',
  kota: '',
  notelp: '',
  nostr: '',
  username: '',
  email: '',
  password: '',
  passwordrepeat: '',
  tglmulai: tglDashymd(new Date()),
});

export type NewDoctor = ReturnType<typeof emptyDoctor>;

export const doctorFields: FormField<keyof NewDoctor>[] = [
  { name: 'nama', label: 'Nama', selectTextOnFocus: false },
  { name: 'spesialis', label: 'Spesialis' },
  { name: 'alamat', label: 'Alamat' },
  { name: 'kota', label: 'Kota' },
  // not words: a number in them would be taken for a code that was scanned by mistake
  { name: 'notelp', label: 'No. Telepon', autoCapitalize: 'none' },
  { name: 'nostr', label: 'No. STR', autoCapitalize: 'none' },
  { name: 'username', label: 'Username' },
  { name: 'email', label: 'Email' },
  { name: 'password', label: 'Kata Sandi', type: 'password', autoCapitalize: 'none' },
  { name: 'passwordrepeat', label: 'Konfirmasi Kata Sandi', type: 'password', autoCapitalize: 'none' },
  { name: 'tglmulai', label: 'Tanggal Mulai Tugas', date: true },
];

/** What is wrong first, by field. A doctor has no login, or a whole one. */
export function doctorErrors({ nama, username, password, passwordrepeat }: NewDoctor): Partial<NewDoctor> | undefined {
  const errnama = nameError(nama);
  if (errnama) return { nama: errnama };
  if (password !== passwordrepeat) return { passwordrepeat: 'Kata Sandi tidak cocok' };
  if (!username) return password ? { username: 'Username harus diisi.' } : undefined;
  if (!password) return { password: 'Kata Sandi harus diisi' };
  if (password.length < 6) return { password: 'Kata Sandi kurang dari 6 karakter' };
  return username.trim().length < 3 ? { username: 'Username tidak boleh kurang dari 3 karakter.' } : undefined;
}

export const doctorModel = (form: NewDoctor) => ({
  doknama: form.nama.trim(),
  dokspesialis: form.spesialis,
  dokalamat: form.alamat,
  dokkota: form.kota,
  doktelp: form.notelp,
  doknostr: form.nostr,
  username: form.username.trim(),
  dokemail: form.email,
  password_hash: form.password,
  doktglmulai: form.tglmulai,
});
