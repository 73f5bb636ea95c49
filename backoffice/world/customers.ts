import { part } from '@backoffice/server/world';

/** A customer of a tenant; in a clinic the same person is a patient. */
export type Customer = {
  affid: string;
  pasid: number;
  pasrm: string;
  pasnama: string;
  pasalamat: string;
  pastelp: string;
  /** Equal and not empty: a member. */
  idravika: string;
  pasidgen: string;
  jumKupon: number;
  saldoPoin: number;
  /** Price and unit level, 1 to 3; empty counts as 1. */
  pasjenisharga: string;
  pasjenissatuan: string;
};

export type Doctor = { affid: string; dokid: number; doknama: string; dokspesialis: string };

const known = `
Andi Wijaya|Jl. Kenanga No. 4, Bandung|081220010001|1|1|
Sari Puspita|Jl. Anggrek No. 17, Bandung|081220010002|1|1|member
Toko Obat Makmur|Jl. Otto Iskandardinata No. 88, Bandung|0224230011|2|1|
Klinik Harapan|Jl. Pasteur No. 31, Bandung|0222039944|3|2|
Dewi Anggraini|Jl. Cihampelas No. 102, Bandung|081220010005|2|1|member
Yanto Wibowo|Jl. Buah Batu No. 9, Bandung|081220010006|||`;
const first = ['Adi', 'Bella', 'Cahya', 'Dimas', 'Erna', 'Farhan', 'Gita', 'Hasan', 'Intan', 'Jihan', 'Kurnia', 'Lia'];
const last = ['Setiawan', 'Kartika', 'Nugraha', 'Permata'];

export function customersOf(affid: string): Customer[] {
  const rows = known
    .trim()
    .split('\n')
    .map((row) => row.split('|'));
  const others = first.flatMap((name) =>
    last.map((family, at) => [`${name} ${family}`, `Jl. Sukajadi No. ${name.length * 7 + at}, Bandung`, '', '', '', '']),
  );
  return [...rows, ...others].map(([pasnama = '', pasalamat = '', pastelp = '', pasjenisharga = '', pasjenissatuan = '', member], at) => {
    const pasid = at + 1;
    const id = member ? `RVK${1000 + pasid}` : '';
    return {
      affid,
      pasid,
      pasnama,
      pasalamat,
      pasjenisharga,
      pasjenissatuan,
      pasrm: String(pasid).padStart(6, '0'),
      pastelp: pastelp || `0813200${String(pasid).padStart(5, '0')}`,
      idravika: id,
      pasidgen: id,
      jumKupon: member ? 3 : 0,
      saldoPoin: member ? 2500 : 0,
    };
  });
}

const doctorRows = `
dr. Hendra Kusuma|Umum
dr. Melati Sukma, Sp.A|Anak
dr. Bagus Prakoso, Sp.PD|Penyakit Dalam
drg. Nadia Safitri|Gigi
dr. Surya Darma, Sp.KK|Kulit dan Kelamin`;

export const doctorsOf = (affid: string): Doctor[] =>
  doctorRows
    .trim()
    .split('\n')
    .map((row, at) => {
      const [doknama = '', dokspesialis = ''] = row.split('|');
      return { affid, dokid: at + 1, doknama, dokspesialis };
    });

/** Each tenant has lists of its own, made when it first asks. */
const listsOf = part<Map<string, { customers: Customer[]; doctors: Doctor[] }>>(() => new Map());

function lists(world: Parameters<typeof listsOf>[0], affid: string) {
  const all = listsOf(world);
  let found = all.get(affid);
  if (!found) {
    all.set(affid, (found = { customers: customersOf(affid), doctors: doctorsOf(affid) }));
  }
  return found;
}

export const customers = (world: Parameters<typeof listsOf>[0], affid: string): Customer[] => lists(world, affid).customers;
export const doctors = (world: Parameters<typeof listsOf>[0], affid: string): Doctor[] => lists(world, affid).doctors;
