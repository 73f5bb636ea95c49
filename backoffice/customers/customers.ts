import { settingsOf } from '@backoffice/sale/settings';
import { BadRequest, type GraphCall } from '@backoffice/server/contract';
import type { Books } from '@backoffice/world/books';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';

type Page = { affid: string; reg: string; cari?: string; limit?: number; offset?: number };
type Registration<Model> = { affid: string; reg: string; uid?: number; customrm?: string; model?: Model };

/** The rows of a page that hold the typed text. */
function pageOf<T>(rows: Iterable<T>, { cari, limit, offset }: Page, texts: (row: T) => string[]): T[] {
  if (cari === undefined || limit === undefined || offset === undefined) throw new BadRequest('cari, limit and offset are needed');
  const word = cari.trim().toLowerCase();
  return [...rows].filter((row) => texts(row).some((text) => text.toLowerCase().includes(word))).slice(offset, offset + limit);
}

export function listCustomers(input: Page, { world, user }: GraphCall) {
  const { customers } = ownTenant(user, input) && booksOf(world, user);
  const found = pageOf(customers.values(), input, (row) => [row.pasnama, row.pastelp, row.pasalamat]);
  return found.map((row) => ({ ...row, label: `${row.pasrm} - ${row.pasnama}` }));
}

export function listDoctors(input: Page, { world, user }: GraphCall) {
  const { doctors } = ownTenant(user, input) && booksOf(world, user);
  return pageOf(doctors.values(), input, (row) => [row.doknama, row.dokspesialis]).map((row) => ({
    ...row,
    label: `${row.doknama} (${row.dokspesialis})`,
  }));
}

const nextNumber = ({ customers }: Books) =>
  String(Math.max(0, ...[...customers.values()].map((row) => Number(row.pasrm) || 0)) + 1).padStart(6, '0');

/** A tenant with feature 76 numbers its records itself. */
export function proposeRecordNumber(input: Page & { url?: string; tgl?: string; statusbatch?: boolean }, call: GraphCall) {
  const { affid } = ownTenant(call.user, input);
  if (input.url !== 'pasien' || !input.tgl || input.statusbatch !== true)
    throw new BadRequest('url "pasien", tgl and statusbatch are needed');
  return {
    customRmstatus: settingsOf(call.world, affid).features.includes(76) ? 1 : 0,
    defaultPasrm: nextNumber(booksOf(call.world, call.user)),
  };
}

function registered<Model>({ uid, model }: Registration<Model>, { user }: GraphCall): Model {
  if (uid !== Number(user.id)) throw new BadRequest(`uid must be ${user.id}`);
  if (!model) throw new BadRequest('model is missing');
  return model;
}

/** What isn't asked of a new customer. */
const unknown = {
  idravika: '',
  pasidgen: '',
  jumKupon: 0,
  saldoPoin: 0,
  pasjenisharga: '',
  pasjenissatuan: '',
};

type NewCustomer = Record<'pasrm' | 'pasnama' | 'pasalamat' | 'pastelp' | 'pasjk' | 'pastgllahir' | 'pasalergi', string>;

export function addCustomer(input: Registration<NewCustomer>, call: GraphCall) {
  const { affid } = ownTenant(call.user, input);
  const { pasrm, pasnama, pasalamat, pastelp, pasjk, pastgllahir, pasalergi } = registered(input, call);
  if (pasnama.trim().length < 3) throw new BadRequest('a customer needs a name');
  const customrm = settingsOf(call.world, affid).features.includes(76) ? JSON.stringify([{ 76: call.user.tenant.kl_id }]) : '';
  if (input.customrm !== customrm) throw new BadRequest(`customrm must be '${customrm}'`);
  const books = booksOf(call.world, call.user);
  const { customers } = books;
  if ([...customers.values()].some((row) => row.pasrm === pasrm))
    return { status: 0, data: { message: `No. RM ${pasrm} sudah digunakan.` } };
  const pasid = Math.max(...customers.keys()) + 1;
  const person = { pasnama, pasalamat, pastelp, pasjk, pastgllahir, pasalergi };
  const row = { pasid, pasrm: pasrm || nextNumber(books), ...person, pastglreg: call.world.today, active: true };
  customers.set(pasid, { ...unknown, ...row });
  return { status: 1, data: { pasid, pasnama, label: `${row.pasrm} - ${pasnama}`, message: 'Data pasien berhasil disimpan.' } };
}

export function addDoctor(input: Registration<Record<'doknama' | 'dokspesialis' | 'username' | 'password_hash', string>>, call: GraphCall) {
  ownTenant(call.user, input);
  const { doknama, dokspesialis, username, password_hash } = registered(input, call);
  if (doknama.trim().length < 3) throw new BadRequest('a doctor needs a name');
  if (username && password_hash.length < 6) throw new BadRequest('a login needs a password of 6 characters');
  const { doctors } = booksOf(call.world, call.user);
  if ([...doctors.values()].some((row) => row.doknama === doknama))
    return { status: 0, data: { message: `Dokter ${doknama} sudah terdaftar.` } };
  const dokid = Math.max(...doctors.keys()) + 1;
  doctors.set(dokid, { dokid, doknama, dokspesialis });
  return { status: 1, data: { dokid, doknama, message: 'Data dokter berhasil disimpan.' } };
}
