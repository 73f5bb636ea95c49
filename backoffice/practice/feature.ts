import { BadRequest, type Feature, type GraphCall, need } from '@backoffice/server/contract';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant, users } from '@backoffice/world/people';

import { homeFigures, incomeFigures } from './dashboards';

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

export default {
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
  },
} satisfies Feature;
