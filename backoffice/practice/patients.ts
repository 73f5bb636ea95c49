import { districtOf } from '@backoffice/regions/feature';
import { BadRequest, type GraphCall } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import type { Customer } from '@backoffice/world/books';
import { booksOf } from '@backoffice/world/outlets';
import { type User, users } from '@backoffice/world/people';

export const religions = ['Islam', 'Kristen', 'Katolik', 'Hindu', 'Buddha', 'Konghucu'];
export const educations = ['SD', 'SMP', 'SMA', 'Diploma', 'Sarjana'];

/** What a practice keeps of a patient beside what every outlet does, under the app's names. */
type Details = Record<string, string>;
const details = part(() => new Map<number, Details>());

const guardianFields = 'pennama pennik pentgllahir penhubungan penjk pentelp penpengantar penidentitas pentempatlahir penalamat'.split(' ');
/** Everybody who has ever answered for a patient; the last one does. */
export const guardians = part<{ pasid: number; person: Details }[]>(() => []);

/** Another guardian is another record, with nothing of the one before. One that is changed is known by his id alone. */
function saveGuardian(world: World, pasid: number, person: Details, { insertpen, penid }: Details) {
  const known = guardians(world)[Number(penid) - 1];
  if (insertpen === '0') return void (known?.pasid === pasid && Object.assign(known.person, person));
  const { penjk: _, penhubungan, ...texts } = person;
  if (Number(penhubungan) || Object.values(texts).some(Boolean)) guardians(world).push({ pasid, person });
}

/** All practices share one numbering of patients. */
const idOf = ({ id }: User, pasid: number) => Number(id) * 100_000 + pasid;

/** As though they had been typed in over the years: not everybody is insured, or known to SatuSehat. */
const seeded = ({ pasid, pastgllahir }: Customer): Details => ({
  pasnoktp: `327301${pastgllahir.slice(2).replaceAll('-', '')}${String(pasid).padStart(4, '0')}`,
  pasnobpjs: pasid % 3 ? `00012${String(pasid).padStart(8, '0')}` : '',
  pasid_satusehat: pasid % 2 ? `P02${String(pasid).padStart(9, '0')}` : '',
  pasidkec: '327301',
  pasconsent: pasid % 2 ? '1' : '0',
  agid: '1',
  pendid: '3',
  pasgoldarah: 'O',
});

export const doctorOf = (world: World, uid: string): User => {
  const user = users(world).find(({ id, tenant }) => id === uid && tenant.domain === 'dokter');
  if (!user) throw new BadRequest(`no doctor "${uid}"`);
  return user;
};

function rowOf(world: World, user: User, customer: Readonly<Customer>) {
  const pasid = idOf(user, customer.pasid);
  const more = details(world).get(pasid) ?? seeded(customer);
  const { pasrm, pasnama, pasalamat, pastelp, pasjk, pastgllahir, idravika, pasidgen, active } = customer;
  const penid = guardians(world).findLastIndex((one) => one.pasid === pasid) + 1;
  const guardian = guardians(world)[penid - 1]?.person;
  return {
    ...{ pasrm, pasnama, pasalamat, pastelp, pasjk, pastgllahir, idravika, pasidgen },
    label: `${pasrm} - ${pasnama}`,
    umur: Math.floor((Date.parse(world.today) - Date.parse(pastgllahir)) / 31_557_600_000),
    pasaktif: active ? 1 : 2,
    ...districtOf(more.pasidkec ?? ''),
    ...more,
    ...guardian,
    pasid,
    pasconsent: Number(more.pasconsent ?? 0),
    pasagama: more.agnama || religions[Number(more.agid) - 1],
    paspendidikan: more.pendnama || educations[Number(more.pendid) - 1],
    passtatussambung: Number(more.passtatussambung ?? 0),
    penhubungan: Number(guardian?.penhubungan ?? 0),
    penid: penid || null,
  };
}
type PatientRow = ReturnType<typeof rowOf> & Details;

export const patientsOf = (world: World, user: User) =>
  [...booksOf(world, user).customers.values()].map((customer) => rowOf(world, user, customer) as PatientRow);

type Listed = { uid: number; cari?: string; limit: number; offset: number; pasaktif: number };

export function listPatients({ uid, cari = '', limit, offset, pasaktif }: Listed, { world, user }: GraphCall) {
  if (uid !== Number(user.id)) throw new BadRequest(`uid must be ${user.id}`);
  const word = cari.trim().toLowerCase();
  const found = patientsOf(world, user).filter(
    (row) =>
      row.pasaktif === pasaktif && [row.pasnama, row.pasrm, row.pastelp, row.pasalamat].some((text) => text.toLowerCase().includes(word)),
  );
  return found.reverse().slice(offset, offset + limit);
}

export const nextNumber = (world: World, user: User) =>
  String(Math.max(0, ...patientsOf(world, user).map(({ pasrm }) => Number(pasrm) || 0)) + 1).padStart(6, '0');

/** Puts a new patient into the doctor's books, or what has changed of one. */
export function savePatient(world: World, user: User, data: Details, id?: number) {
  const { customers } = booksOf(world, user);
  const { pasnama = '', pasrm = '', pasjk = '', pastgllahir = '', pasalamat = '', pastelp = '' } = data;
  if (!pasnama.trim() || !/^\d{4}-\d\d-\d\d$/.test(pastgllahir)) throw new BadRequest('a patient has a name and a day of birth');
  const old = id === undefined ? undefined : customers.get(id - idOf(user, 0));
  if (id !== undefined && !old) return { status: 0, message: 'Pasien tidak ditemukan' };
  const taken = [...customers.values()].some((one) => one.pasrm === pasrm && one !== old);
  if (taken) return { status: 0, message: `No. RM ${pasrm} sudah digunakan.` };
  const pasid = old?.pasid ?? Math.max(0, ...customers.keys()) + 1;
  const same = { pasid, pasnama, pasrm, pasjk, pastgllahir, pasalamat, pastelp };
  const fresh = { idravika: '', pasidgen: '', jumKupon: 0, saldoPoin: 0, pasjenisharga: '', pasjenissatuan: '' };
  customers.set(pasid, { ...fresh, pastglreg: world.today, active: true, ...old, ...same });
  const stored = details(world).get(idOf(user, pasid)) ?? (old && seeded(old));
  const [person, own] = [true, false].map((isGuardians) =>
    Object.fromEntries(Object.entries(data).filter(([name]) => guardianFields.includes(name) === isGuardians)),
  );
  details(world).set(idOf(user, pasid), { ...stored, ...own });
  saveGuardian(world, idOf(user, pasid), person!, data);
  return { status: 1, message: 'Data pasien berhasil disimpan.', data: String(idOf(user, pasid)) };
}

/** Whose patient that is, and the number in the doctor's books. */
export function patientBy(world: World, id: unknown) {
  const pasid = Number(id);
  const user = doctorOf(world, String(Math.floor(pasid / 100_000)));
  const { customers } = booksOf(world, user);
  const customer = customers.get(pasid % 100_000);
  if (!customer) throw new BadRequest(`no patient ${pasid}`);
  return { user, customer, customers };
}

/** Links the patients who have a national number to SatuSehat. */
export function linkAll(world: World, user: User) {
  for (const row of patientsOf(world, user))
    if (row.pasnoktp && !row.pasid_satusehat) {
      const customer = patientBy(world, row.pasid).customer;
      details(world).set(row.pasid, {
        ...(details(world).get(row.pasid) ?? seeded(customer)),
        pasid_satusehat: `P02${row.pasnoktp.slice(-9)}`,
      });
    }
}
