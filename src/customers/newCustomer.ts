import dayjs from 'dayjs';

import { tglDashymd } from '#/core/format/dates';
import { isSameText } from '#/core/format/text';
import type { FormField } from '#/core/ui/form/FieldList';

export const emptyCustomer = () => ({
  norm: '',
  nama: '',
  goldarah: '',
  jk: 'Laki-laki',
  tgllahir: tglDashymd(new Date()),
  umur: '',
  alamat: '',
  kota: '',
  notelp: '',
  statuskawin: '',
  pekerjaan: '',
  namaibu: '',
  namaayah: '',
  nokk: '',
  pasnoktp: '',
  email: '',
  alergiobat: '',
});

export type NewCustomer = ReturnType<typeof emptyCustomer>;

/** Nobody scans a number of these: what comes so fast is sold to the customer. */
export const customerFields: FormField<keyof NewCustomer>[] = [
  { name: 'norm', label: 'No. RM', selectTextOnFocus: false, autoCapitalize: 'none' },
  { name: 'nama', label: 'Nama', selectTextOnFocus: false },
  { name: 'goldarah', label: 'Golongan Darah', maxLength: 5 },
  { name: 'jk', label: 'Jenis Kelamin', options: ['Laki-laki', 'Perempuan'] },
  { name: 'tgllahir', label: 'Tanggal Lahir', date: true },
  { name: 'umur', label: 'Umur', keyboardType: 'numeric', whole: true, maxLength: 3 },
  { name: 'alamat', label: 'Alamat' },
  { name: 'kota', label: 'Kota' },
  { name: 'notelp', label: 'No. WA', words: true, keyboardType: 'number-pad', submitBehavior: 'submit' },
  { name: 'statuskawin', label: 'Status Perkawinan', options: ['Belum Kawin', 'Sudah Kawin', 'Janda', 'Duda'] },
  { name: 'pekerjaan', label: 'Pekerjaan' },
  { name: 'namaibu', label: 'Nama Ibu' },
  { name: 'namaayah', label: 'Nama Ayah' },
  { name: 'nokk', label: 'No. KK', words: true, keyboardType: 'numeric' },
  { name: 'pasnoktp', label: 'NIK / No. KTP', words: true, keyboardType: 'numeric' },
  { name: 'email', label: 'E-mail', keyboardType: 'email-address', autoCapitalize: 'none' },
  { name: 'alergiobat', label: 'Alergi Obat' },
];

/** A name as the server takes it. The blanks that keyboards add around it don't count, and aren't sent. */
export function nameError(nama: string): string | undefined {
  const { length } = nama.trim();
  if (!length) return 'Nama harus diisi.';
  return length < 3 ? 'Nama tidak boleh kurang dari 3 karakter.' : undefined;
}

const oldest = 130;

/** What is wrong first, by field. */
export function customerErrors({ nama, umur, notelp }: NewCustomer): Partial<NewCustomer> | undefined {
  const errnama = nameError(nama);
  if (errnama) return { nama: errnama };
  if (Number(umur) > oldest) return { umur: `Umur tidak boleh lebih dari ${oldest} tahun.` };
  return notelp && !/^0\d*$/.test(notelp) ? { notelp: 'No. WA harus diawali dengan angka 0.' } : undefined;
}

const yearsSince = (day: string) => dayjs().diff(day, 'year');

/** A day of birth tells the age. */
export const bornOn = (tgllahir: string) => ({ tgllahir, umur: String(yearsSince(tgllahir)) });

/** An age that the day of birth doesn't have moves it to this day so many years ago, if anybody gets that old. */
export function agedAs({ umur, tgllahir }: Pick<NewCustomer, 'umur' | 'tgllahir'>): string {
  return umur === '' || Number(umur) > oldest || Number(umur) === yearsSince(tgllahir)
    ? tgllahir
    : tglDashymd(dayjs().subtract(Number(umur), 'year'));
}

export const customerModel = (form: NewCustomer, defaultPasrm: string) => ({
  pasrm: form.norm.trim() || defaultPasrm,
  pasnama: form.nama.trim(),
  pasgoldarah: form.goldarah,
  pasjk: form.jk,
  pastgllahir: agedAs(form),
  umur: form.umur,
  pasalamat: form.alamat,
  paskota: form.kota,
  pastelp: form.notelp,
  passtatusnikah: form.statuskawin,
  paspekerjaan: form.pekerjaan,
  pasibu: form.namaibu,
  pasayah: form.namaayah,
  pasnokk: form.nokk,
  pasnoktp: form.pasnoktp,
  pasemail: form.email,
  pasalergi: form.alergiobat,
  pasbbm: '',
});

export type Model = ReturnType<typeof customerModel>;

/** Whether two forms were about one person; nothing when they don't tell. */
export function isSamePerson(one: Model, other: Model): boolean | undefined {
  const both = (name: keyof Model) => Boolean(one[name] && other[name]);
  // without an age the day of birth is only what the form begins with
  const differ = (['pasnoktp', 'umur'] as const).some((name) => both(name) && one[name] !== other[name]);
  if (differ || !isSameText(one.pasnama, other.pasnama)) return false;
  return (['pasnoktp', 'pastelp'] as const).some((name) => both(name) && one[name] === other[name]) || undefined;
}

type Listed = Record<'pasrm' | 'pasnama' | 'pastelp' | 'pasalamat', string | null>;

/** Whether a customer in the list is the one that was sent: many people share a name. */
export function isSameCustomer(sent: Listed, listed: Listed): boolean {
  const known = sent.pasrm ? (['pasnama', 'pasrm'] as const) : (['pasnama', 'pastelp', 'pasalamat'] as const);
  return known.every((name) => isSameText(sent[name], listed[name]));
}
