import fs from 'node:fs';
import path from 'node:path';

import { stored } from '@backoffice/cloud/storage';
import { BadRequest, type Feature, type GraphCall } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import type { Visit } from '@backoffice/world/books';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant, type User } from '@backoffice/world/people';
import { pageOf } from '@backoffice/world/report';
import type { DentalRecord } from '#/dental/record/fields';
import { teeth } from '#/dental/tooth/teeth';

import { s3KORAConfig } from '../../stages/local.json';
import { conditions, diagnoses } from './catalogue';

type Row = { rmid: number; kunid: number; locked: boolean; tgl: string; fields: Partial<DentalRecord>; charted: Map<string, number[]> };
type Identity = { affid: string; kunid: string; pasid: string; kunnomer: string; uid: string; tgl: string; reg: string };

const dentist = 2;
const done = { status: 1, message: 'berhasil' };
const refused = (message: string) => ({ status: 0, message });

/** The records of each tenant. Who was seen before today has one, and it is locked. */
const kept = part<Map<string, Row[]>>(() => new Map());
export function recordsOf(world: World, user: User): Row[] {
  const all = kept(world);
  const { affid } = user.tenant;
  if (!all.has(affid)) {
    const seen = dentalVisits(world, user).filter(({ status }) => status === 'done');
    const row = ({ kunid, at, note }: Visit, index: number): Row => ({
      rmid: index + 1,
      kunid,
      locked: true,
      tgl: at!,
      fields: { rmkeluhanutama: note },
      charted: new Map(),
    });
    all.set(affid, seen.map(row));
  }
  return all.get(affid)!;
}

const dentalVisits = (world: World, user: User) =>
  [...booksOf(world, user).visits.values()].filter(({ at, polid }) => at && polid === dentist).reverse();

const diagnosisOf = (id?: string | null) => diagnoses.find((one) => String(one.id) === id)?.text ?? null;

/** What the visit's row and its record have in common. */
function headOf(world: World, user: User, { kunid, kunnomer, at, pasid, dokid }: Visit) {
  const books = booksOf(world, user);
  const { pasrm, pasnama, pasjk, pastgllahir, pasalamat } = books.customers.get(pasid)!;
  const [polnama, doknama] = [books.polis.get(dentist)?.polnama, books.doctors.get(dokid)?.doknama ?? ''];
  return { kuntgl: at!.slice(0, 10), kunid, kunnomer, pasrm, pasnama, pasid, pasjk, pastgllahir, polnama, doknama, pasalamat };
}

function detailOf(world: World, user: User, visit: Visit, record?: Row) {
  const head = headOf(world, user, visit);
  const { rmid = '', tgl, fields = {} } = record ?? {};
  return {
    ...head,
    kunjunganid: visit.kunid,
    pasienid: visit.pasid,
    pasnoktp: `3273010101${head.pasrm}`,
    pasalergi: booksOf(world, user).customers.get(visit.pasid)!.pasalergi,
    kuntglhistory: head.kuntgl,
    rmid,
    tgl,
    ...fields,
    icdutama: diagnosisOf(fields.icdid),
    icdsekunder: diagnosisOf(fields.rmdiagnosa),
    icdtambahan: diagnosisOf(fields.rmdiagnosatambahan),
  };
}

/** The visit that a save is about; everything that it says has to fit. */
function visitOf({ affid, reg, kunid, pasid, kunnomer, uid, tgl }: Identity, { world, user }: GraphCall): Visit {
  ownTenant(user, { affid, reg });
  const visit = booksOf(world, user).visits.get(Number(kunid));
  if (!visit || String(visit.pasid) !== pasid || visit.kunnomer !== kunnomer)
    throw new BadRequest(`no visit ${kunid} with number ${kunnomer} of patient ${pasid}`);
  if (uid !== user.gr_id) throw new BadRequest(`the author is the user's group, not "${uid}"`);
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(tgl)) throw new BadRequest(`"${tgl}" is no moment`);
  return visit;
}

/** The waiting room follows. */
function becomes({ world, user }: GraphCall, kunid: number, status: Visit['status']) {
  const { visits } = booksOf(world, user);
  visits.set(kunid, { ...visits.get(kunid)!, status });
}

/** Changes a record that is there, belongs to that visit and is still open. */
function change({ rmid, ...args }: Identity & { rmid: string }, call: GraphCall, carryOut: (row: Row) => object) {
  const { kunid } = visitOf(args, call);
  const row = recordsOf(call.world, call.user).find((one) => String(one.rmid) === rmid);
  if (row?.kunid !== kunid) return refused('Rekam medis tidak ditemukan.');
  if (row.locked) return refused('Data pemeriksaan sudah dikunci.');
  return carryOut(row);
}

const entries = ({ affid: _a, kunid: _k, pasid: _p, kunnomer: _n, uid: _u, tgl: _t, reg: _r, ...fields }: Identity) =>
  fields as Partial<DentalRecord>;

/** What is there already leaves the status empty. */
function write(row: Row, { rmid: _, ...fields }: Partial<DentalRecord>) {
  const same = Object.entries(fields).every(([name, text]) => (row.fields[name as keyof DentalRecord] ?? '') === (text ?? ''));
  Object.assign(row.fields, fields);
  return same ? { status: null, message: '' } : done;
}

export default {
  Query: {
    qKlTraRekMedGigiDashboard: (
      { affid, reg, searchmobile, kunstatus, tanggalmobileawal: from, tanggalmobileakhir: to, limit, offset },
      { world, user },
    ) => {
      ownTenant(user, { affid, reg });
      const records = new Map(recordsOf(world, user).map((row) => [row.kunid, row]));
      const rows = dentalVisits(world, user)
        .filter(({ at }) => (!from || at!.slice(0, 10) >= from) && (!to || at!.slice(0, 10) <= to))
        .map((visit) => {
          const record = records.get(visit.kunid);
          return { ...headOf(world, user, visit), kunstatus: !record ? '1' : record.locked ? '4' : '3' };
        })
        .filter((row) => String(kunstatus).includes(row.kunstatus));
      const { page } = pageOf(rows, { filter: searchmobile, limit, offset }, ['pasrm', 'pasnama', 'doknama', 'polnama', 'kunnomer']);
      return { ...done, data: page };
    },
    qKlTraRekMedGigiPasienDetail: ({ affid, reg, idpasien }, { world, user }) => {
      ownTenant(user, { affid, reg });
      const visit = booksOf(world, user).visits.get(Number(idpasien));
      if (!visit) return refused('Data tidak ditemukan');
      // an old visit may have two
      const records = recordsOf(world, user).filter(({ kunid }) => kunid === visit.kunid);
      return { ...done, data: (records.length ? records : [undefined]).map((record) => detailOf(world, user, visit, record)) };
    },
    qKlTraRekMedGigiPopulateDataHistory: ({ affid, reg, pasid, kuntgl, limit, offset }, { world, user }) => {
      ownTenant(user, { affid, reg });
      const { visits } = booksOf(world, user);
      const rows = recordsOf(world, user)
        .map((record) => ({ record, visit: visits.get(record.kunid)! }))
        .filter(({ visit }) => String(visit.pasid) === pasid && visit.at!.slice(0, 10) <= kuntgl)
        .sort((one, other) => (one.visit.at! < other.visit.at! ? 1 : -1))
        .slice(offset ?? 0, (offset ?? 0) + limit);
      return { ...done, data: rows.map(({ record, visit }) => detailOf(world, user, visit, record)) };
    },
    qKlTraRekMedGigiDiagnosaDropdown: ({ affid, reg, cari, limit, offset }, { user }) => {
      ownTenant(user, { affid, reg });
      return { ...done, data: pageOf(diagnoses, { filter: cari, limit, offset }, ['text']).page };
    },
    qKlTraRekMedGigiOdontogramDropdown: ({ affid, reg, cari }, { user }) => {
      ownTenant(user, { affid, reg });
      return { ...done, data: pageOf(conditions, { filter: cari, limit: 100 }, ['modtsingkatan', 'modtarti']).page };
    },
    qKlTraRekMedGigiPopulateDetailRekMed: ({ affid, reg, rmid, rmdnogigi }, { world, user }) => {
      ownTenant(user, { affid, reg });
      const record = recordsOf(world, user).find((one) => String(one.rmid) === rmid);
      const found = record?.charted.get(rmdnogigi) ?? [];
      if (!found.length) return refused('Data tidak ditemukan');
      const rowOf = (modtid: number, at: number) => ({
        ...conditions.find(({ id }) => id === modtid),
        id: at + 1,
        rmid,
        rmdnogigi,
        modtid,
      });
      return { ...done, data: found.map(rowOf) };
    },
  },
  Mutation: {
    mKlTraRekMedGigiLockPasien: ({ affid, reg, kunid }, call) => {
      const { world, user } = call;
      ownTenant(user, { affid, reg });
      const record = recordsOf(world, user).find((one) => String(one.kunid) === kunid);
      if (!record || record.locked) return refused(record ? 'Data pemeriksaan sudah dikunci.' : 'Pasien belum diperiksa.');
      record.locked = true;
      becomes(call, record.kunid, 'done');
      return { status: 1, message: 'Data pemeriksaan berhasil dikunci.' };
    },
    mKlTraRekMedGigiInsertPasien: (args, call) => {
      const { kunid } = visitOf(args, call);
      const all = recordsOf(call.world, call.user);
      if (all.some((row) => row.kunid === kunid)) return refused('Kunjungan ini sudah memiliki rekam medis.');
      const rmid = all.length + 1;
      becomes(call, kunid, 'served');
      all.push({ rmid, kunid, locked: false, tgl: args.tgl, fields: entries(args), charted: new Map() });
      return { ...done, getinsertedid: rmid };
    },
    mKlTraRekMedGigiUpdatePasienLite: ({ rmdnogigi, modtid, ...args }, call) =>
      change(args, call, (row) => {
        const found = modtid ? (modtid as string).split(',').map(Number) : [];
        const strange = found.filter((id) => !conditions.some((one) => one.id === id));
        if (strange.length || !teeth.some(({ number }) => number === rmdnogigi))
          throw new BadRequest(`no conditions "${strange.join()}", or no tooth "${rmdnogigi}"`);
        const same = String(row.charted.get(rmdnogigi) ?? []) === String(found);
        row.charted.set(rmdnogigi, found);
        const answer = write(row, entries(args));
        return same ? answer : done;
      }),
    mKlTraRekMedGigiUpdatePasien: (args, call) => change(args, call, (row) => write(row, entries(args))),
  },
  start: (office) => {
    const templates = ['gigidepan', 'gigibelakang', 'line_left', 'line_right', 'line_front', 'line_back'].map((name) => ({
      key: `kora/foto_rekam_medis/public/${s3KORAConfig.folder}/${name}.png`,
      data: fs.readFileSync(path.join(__dirname, `../../img/${name}.png`)),
    }));
    const put = () => templates.forEach(({ key, data }) => stored(office.world).set(key, { type: 'image/png', data }));
    put();
    office.onReset.push(put);
  },
} satisfies Feature;
