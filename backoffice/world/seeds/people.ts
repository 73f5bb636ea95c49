import type { Customer, Doctor, Poli } from '../books';
import { plus } from '../facts';
import type { Luck } from './luck';
import type { Outlet } from './outlets';

/** Name, address, telephone, price and unit level, and who is a member. */
const known = `
Andi Wijaya|Jl. Kenanga No. 4, Bandung|081220010001|1|1|
Sari Puspita|Jl. Anggrek No. 17, Bandung|081220010002|1|1|member
Toko Obat Makmur|Jl. Otto Iskandardinata No. 88, Bandung|0224230011|2|1|
Klinik Harapan|Jl. Pasteur No. 31, Bandung|0222039944|3|2|
Dewi Anggraini|Jl. Cihampelas No. 102, Bandung|081220010005|2|1|member
Yanto Wibowo|Jl. Buah Batu No. 9, Bandung|081220010006|||`;
const first = ['Adi', 'Bella', 'Cahya', 'Dimas', 'Erna', 'Farhan', 'Gita', 'Hasan', 'Intan', 'Jihan', 'Kurnia', 'Lia'];
const last = ['Setiawan', 'Kartika', 'Nugraha', 'Permata'];

/** Outlets that buy with the app. */
const partners = [
  ['Apotek Sehat Sentosa', '101'],
  ['Apotek Sehat Godean', '111'],
  ['Klinik Melati', '102'],
] as const;

/** The same people come to every outlet; a wholesaler sells to outlets. */
export function customersOf({ wholesale }: Outlet, luck: Luck, since: string, today: string): Customer[] {
  const others = first.flatMap((name) =>
    last.map((family, at) => [`${name} ${family}`, `Jl. Sukajadi No. ${name.length * 7 + at}, Bandung`]),
  );
  return [...rowsOf(known), ...others].map(([name = '', pasalamat = '', pastelp, pasjenisharga = '', pasjenissatuan = '', member], at) => {
    const pasid = at + 1;
    const [partner, affid] = (wholesale && partners[at]) || [];
    const idravika = member ? `RVK${1000 + pasid}` : '';
    return {
      pasid,
      pasnama: partner ?? (wholesale && !/^(Toko|Klinik)/.test(name) ? `Apotek ${name}` : name),
      affid,
      pasalamat,
      pasjenisharga,
      pasjenissatuan,
      pasrm: String(pasid).padStart(6, '0'),
      pastelp: pastelp || `0813200${String(pasid).padStart(5, '0')}`,
      idravika,
      pasidgen: idravika,
      jumKupon: member ? 3 : 0,
      saldoPoin: member ? 2500 : 0,
      pasjk: luck.pick(['Laki-laki', 'Perempuan']),
      pastgllahir: plus('1960-01-01', luck.below(20_000)),
      // those with a name here have always come
      pastglreg: at < 6 ? since : [plus(since, luck.below(600) - 210), today].sort()[0]!,
      active: true,
    };
  });
}

export const polis: Poli[] = ['Poli Umum', 'Poli Gigi', 'Poli Anak'].map((polnama, at) => ({ polid: at + 1, polnama }));

/** The first one is a user of the clinic. */
const doctorRows = `
drg. Maya Anggraeni|Gigi
dr. Melati Sukma, Sp.A|Anak
dr. Bagus Prakoso, Sp.PD|Penyakit Dalam
dr. Hendra Kusuma|Umum
dr. Surya Darma, Sp.KK|Kulit dan Kelamin`;

export const doctors: Doctor[] = rowsOf(doctorRows).map(([doknama = '', dokspesialis = ''], at) => ({
  dokid: at + 1,
  doknama,
  dokspesialis,
}));

/** Where a doctor works; all but dentists and children's doctors share one. */
export const poliOf = ({ dokspesialis }: Doctor): Poli => polis.find(({ polnama }) => polnama.endsWith(dokspesialis)) ?? polis[0]!;

function rowsOf(text: string): string[][] {
  return text
    .trim()
    .split('\n')
    .map((row) => row.split('|'));
}
