import { BadRequest, type Feature, type GraphCall, type Handler, need, Reply } from '@backoffice/server/contract';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant, users } from '@backoffice/world/people';

import { bridges } from './bridges';
import { homeFigures, incomeFigures } from './dashboards';
import { doctorOf, educations, listPatients, nextNumber, patientBy, patientsOf, religions, savePatient } from './patients';

type Asked = { a: string; id: string; reg: string; periode?: number };

/** What the practice's figures are asked with: a JSON text that names the caller. */
function askedBy({ input }: { input: string }, { user }: GraphCall): Asked {
  const asked = JSON.parse(input) as Asked;
  ownTenant(user, { affid: asked.a, reg: asked.reg });
  if (asked.id !== user.id) throw new BadRequest(`these are not the figures of user "${asked.id}"`);
  return asked;
}

function dashboard(figures: typeof homeFigures | typeof incomeFigures) {
  return (args: { input: string }, call: GraphCall) => {
    const { periode = 0 } = askedBy(args, call);
    if (![1, 2, 3].includes(periode)) throw new BadRequest(`there is no period ${periode}`);
    return { status: 1, message: 'ok', ...figures(booksOf(call.world, call.user), periode, call.world.today) };
  };
}

const activate =
  (active: boolean, message: string): Handler =>
  ({ body, query, world }) => {
    need(body, { a: 'filled' });
    const { customer, customers } = patientBy(world, query.id);
    customers.set(customer.pasid, { ...customer, active });
    return { status: 1, message };
  };

export default {
  Query: {
    DokTransaksiPasienList: ({ inputTransaksiRegPasien }, call) => listPatients(inputTransaksiRegPasien, call),
  },
  Mutation: {
    mDashboardHomeIndex2: dashboard(homeFigures),
    mDashboardPendapatanIndex: dashboard(incomeFigures),
    mDashboardAkunPasien: (args, call) => {
      askedBy(args, call);
      const patients = [...booksOf(call.world, call.user).customers.values()];
      return { status: 1, message: 'ok', count: patients.filter(({ active }) => active).length, data: [] };
    },
    mDashboardAkunMitra: (args, call) => askedBy(args, call) && { status: 1, message: 'ok', count: 2, data: [] },
    mDashboardAkunMenu: (args, call) =>
      askedBy(args, call) && {
        status: 1,
        message: 'ok',
        count: 1,
        data: [{ mnnama: 'Laporan Kunjungan Pasien', mn_url: '/prd-lap-kunjungan' }],
      },
  },
  routes: {
    'POST doctor/ap-user-dokter/get-profil': ({ body, world }) => {
      need(body, { u: 'filled', a: 'filled' });
      const doctor = users(world).find(({ username, tenant }) => username === body.u && tenant.affid === body.a);
      if (!doctor) return { status: 0, message: 'Data tidak ditemukan' };
      const { name: nama_lengkap, doctor: { nostr: keterangan, specialty: ket_suspend } = { nostr: '', specialty: '' } } = doctor;
      return { status: 1, data: { nama_lengkap, keterangan, ket_suspend, logo: 'UserDefault.png' } };
    },
    'POST doctor/ap-user-dokter/view': ({ body, query, world }) => {
      need(body, { a: 'filled' });
      const { id } = doctorOf(world, String(query.id));
      return { status: 1, data: { id, dokid_satusehat: `N1000${id}`, polid_satusehat: `room-${id}` } };
    },
    'POST doctor/pasien/get-rm': ({ body, world }) => {
      need(body, { uid: 'filled' });
      return new Reply(200, JSON.stringify(nextNumber(world, doctorOf(world, body.uid))), { 'content-type': 'application/json' });
    },
    'POST doctor/pasien-v2/create': ({ body, world }) => {
      need(body, { uid: 'filled', tgl: 'filled', data: 'record' });
      return savePatient(world, doctorOf(world, body.uid), body.data);
    },
    'POST doctor/pasien-v2/update': ({ body, query, world }) => {
      need(body, { uid: 'filled', data: 'record' });
      return savePatient(world, doctorOf(world, body.uid), body.data, Number(query.id));
    },
    'POST doctor/pasien-v2/mobile-pasien': ({ body, world }) => {
      need(body, { uid: 'filled', pasrm: 'filled', device: 'filled' });
      return patientsOf(world, doctorOf(world, body.uid)).filter(({ pasrm }) => pasrm === body.pasrm);
    },
    'POST doctor/pasien-v2/hapus': activate(false, 'Data pasien berhasil dihapus'),
    'POST doctor/pasien-v2/aktif': activate(true, 'Data pasien berhasil diaktifkan'),
    'POST doctor/kunjungan-v2/create': ({ body, world }) => {
      need(body, { uid: 'filled', data: 'record', tglreg: 'filled' });
      need(body.data, { pasid: 'number', kunketerangan: 'filled', kunpcareno: 'text' });
      const { user, customer } = patientBy(world, body.data.pasid);
      if (user.id !== body.uid) throw new BadRequest(`not a patient of user "${body.uid}"`);
      const { visits } = booksOf(world, user);
      const kunid = Math.max(0, ...visits.keys()) + 1;
      const kunnomer = `KUN${String(kunid).padStart(6, '0')}`;
      const { kunketerangan: note, kunpcareno: pcare } = body.data;
      visits.set(kunid, { kunid, kunnomer, at: body.tglreg, pasid: customer.pasid, dokid: 0, polid: 1, status: 'waiting', note, pcare });
      return { kunid, kunnomer };
    },
    'POST main/pasien/get-agama': ({ body }) => {
      need(body, { reg: 'filled' });
      return { data: religions.map((agnama, at) => ({ agid: at + 1, agnama })) };
    },
    'POST main/pasien/get-pendidikan': ({ body }) => {
      need(body, { reg: 'filled' });
      return { data: educations.map((pendnama, at) => ({ pendid: at + 1, pendnama })) };
    },
    ...bridges.routes,
  },
} satisfies Feature;
