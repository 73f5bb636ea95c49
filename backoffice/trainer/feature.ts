import { realtime } from '@backoffice/cloud/realtime';
import { roadMetres } from '@backoffice/outside/places';
import { BadRequest, type Feature, type GraphCall, need, type Request } from '@backoffice/server/contract';
import { days } from '@backoffice/world/facts';
import { ownTenant, type User } from '@backoffice/world/people';

import { bringTrainers, contactOf, phoneOf, trainerOf } from './trainers';
import { changeFromOutside, payFor, recordsOf, setFree, setStatus, totalOf, type Visit, visitOf, visits } from './visits';

const rate = 5_000;
const prices: Record<number, object> = {
  1: { biaya_per_jam: 75_000, biaya_diskon: 0, biaya_min: 100_000 },
  2: { biaya_per_jam: 150_000, biaya_diskon: 10_000, biaya_min: 250_000 },
};
const shares = { uid: 0, biaya_persentase_diskon: 0, biaya_persentase_jasa: 0, biaya_jasa: 5_000 };

const done = { status: 1, message: 'Berhasil' };
const no = (message: string) => ({ status: 0, message });

function own(user: User, id: number | string): number {
  if (String(id) !== user.id) throw new BadRequest(`user ${id} is not the one that is signed in`);
  return Number(id);
}
function mine(ordno: string, { world, user }: GraphCall): Visit {
  const visit = visitOf(world, ordno);
  own(user, visit.uid_asal);
  return visit;
}

/** From one status to another; no when it has gone on meanwhile. */
function move(ordno: string, call: GraphCall, from: number[], to: number, more: Partial<Visit> = {}) {
  const visit = mine(ordno, call);
  if (!from.includes(visit.ordstatus)) return no('Status order sudah berubah');
  Object.assign(visit, more);
  setStatus(call, visit, to);
  if ([3, 4].includes(to)) setFree(call.office, visit);
  return done;
}

const answerToTrainer = (to: number) => (asked: { ordno: string }, call: GraphCall) => {
  const { ordid, ordtanggal, uid_tujuan, uid_asal } = mine(asked.ordno, call);
  return { ...move(asked.ordno, call, [7], to), data: { ordid, ordtanggal, uid_tujuan, uid_asal } };
};

/** The balances that the app has noted on the order pay for all of it. */
const checkout =
  (use: ('dompi' | 'tikro')[]) =>
  ({ body, world, office }: Request) => {
    need(body, { ordno: 'filled' });
    const visit = visitOf(world, body.ordno);
    const amounts = { dompi: use.includes('dompi') ? visit.orddompi : 0, tikro: use.includes('tikro') ? visit.ordtikro : 0 };
    if (visit.ordstatus !== 5) return no('Order tidak menunggu pembayaran');
    if (amounts.dompi + amounts.tikro !== totalOf(visit)) return no('Saldo yang dipakai tidak sama dengan tagihan');
    if (!payFor(world, visit, amounts)) return no('Saldo tidak mencukupi');
    visit.ordmetodebayar = use.map((one) => `Saldo ${one === 'dompi' ? 'Dompi' : 'Tikro'}`).join(' dan ');
    changeFromOutside(office, visit, 1);
    return done;
  };

/** Each try to pay has a number of its own: the order's, and the time. */
const ofAttempt = (attempt: string) => attempt.replace(/-\d{6}$/, '');

/** A provider's page, where the rest of the bill is paid. */
const provider = (name: string) => (asked: { ordno: string; total: number }, call: GraphCall) => {
  const visit = mine(ofAttempt(asked.ordno), call);
  if (visit.ordstatus !== 5) return no('Order tidak menunggu pembayaran');
  visit.ordmetodebayar = name;
  return { ...done, checkout_url: `http://${call.headers.host}/pages/staff/bayar-${name.toLowerCase()}` };
};

const hoursAfter = (at: string, hours: number) =>
  new Date(Date.parse(`${at.replace(' ', 'T')}Z`) + hours * 3_600_000).toISOString().slice(0, 16).replace('T', ' ');

const active = ({ ordstatus }: Visit) => ![2, 3, 4].includes(ordstatus);

export default {
  start: (office) => {
    bringTrainers(office);
    office.onReset.push(() => bringTrainers(office));
  },
  Query: {
    loadBiayaTraining: ({ biaya_jenis }) => ({ ...done, data: { idbiaya: biaya_jenis, biaya_jenis, ...shares, ...prices[biaya_jenis] } }),
    cekJadwalDriver: ({ uid_tujuan, dari, sampai }, { world }) => ({
      ...done,
      adaJadwal: visits(world).some(
        (one) => one.uid_tujuan === uid_tujuan && active(one) && one.ordtanggal_terima < sampai && one.ordtanggal_selesai > dari,
      ),
    }),
    getFaktur: (_, { world }) => ({
      ...done,
      faktur: `KLV${world.today.replaceAll('-', '').slice(2)}${String(visits(world).length + 1).padStart(4, '0')}`,
    }),
    getPartnerInfo: ({ uid }) => {
      const trainer = trainerOf(uid);
      return trainer ? { ...done, data: { kontak: contactOf(trainer), alamat: trainer.place } } : no('Trainer tidak ditemukan');
    },
    lapOrderTrainer: ({ uid, ordstatus, offset, limit, tanggalawal, tanggalakhir }, { world, user }) => {
      const [from, to] = days(tanggalawal, tanggalakhir);
      const rows = visits(world)
        .filter((one) => one.uid_asal === own(user, uid) && one.ordtanggal >= from && one.ordtanggal <= to)
        .filter((one) => ordstatus === -1 || one.ordstatus === ordstatus)
        .map((one) => ({ ...one, ordnama_tujuan: trainerOf(one.uid_tujuan)?.name, total_biaya: totalOf(one) }))
        .reverse();
      return { ...done, total: rows.reduce((sum, one) => sum + one.total_biaya, 0), data: rows.slice(offset, offset + limit) };
    },
    lapOrderDetailTrainer: ({ ordno }, { world, user }) => {
      const visit = visits(world).find((one) => one.ordno === ordno && String(one.uid_asal) === user.id);
      if (!visit) return no('Order tidak ditemukan');
      const trainer = trainerOf(visit.uid_tujuan)!;
      return {
        ...done,
        data: {
          ...visit,
          ordnama_asal: user.name,
          ordnama_tujuan: trainer.name,
          ordlat_tujuan: trainer.lat,
          ordlong_tujuan: trainer.lng,
          ufoto: `trainer_${trainer.uid}`,
          uponsel: phoneOf(trainer),
          utglreg: trainer.registered,
          ukontak: contactOf(trainer),
          tgl_expired: '',
          total_biaya: totalOf(visit),
        },
      };
    },
    getStatusOrderTrainer: ({ no: ordno }, { world, user }) => ({
      ...done,
      data: visits(world).find((one) => one.ordno === ordno && String(one.uid_asal) === user.id)?.steps ?? [],
    }),
    eWalletMinPembayaran: () => ({ gopay: 1_000, dana: 1_000, ovo: 10_000, linkaja: 1_000, qris: 1_500 }),
  },
  Mutation: {
    loadBiayaTransport: ({ a, uid }, { user }) => {
      ownTenant(user, { affid: a });
      own(user, uid);
      return { ...done, biaya: rate };
    },
    tambahOrder: ({ user_id, userid_tujuan, idponsel, ...input }, { world, user }) => {
      const trainer = trainerOf(userid_tujuan);
      if (!trainer) return no('Trainer tidak ditemukan');
      if (visits(world).some(({ ordno }) => ordno === input.ordno)) return no('Nomor order sudah dipakai');
      const place = { latitude: input.ordlat_asal, longitude: input.ordlong_asal };
      const metres = roadMetres(place, { latitude: trainer.lat, longitude: trainer.lng });
      const visit: Visit = {
        ...input,
        ordid: visits(world).length + 1,
        uid_asal: own(user, user_id),
        uid_tujuan: trainer.uid,
        ordtanggal: world.now,
        ordtransport: Math.max(1, Math.ceil(metres / 1000)) * rate,
        ordalasan: '',
        ordmetodebayar: '',
        ordqrstring: '',
        ordidextend: 0,
        total_biaya_extend: 0,
        orddompi: 0,
        ordtikro: 0,
        steps: [],
      };
      setStatus({ world }, visit, 0);
      visits(world).push(visit);
      return { ...done, ordid: visit.ordid, ordno: visit.ordno, ordnama_asal: user.name, ordnama_tujuan: trainer.name, idponsel };
    },
    updateOrderDitolak: ({ ordno }, call) => move(ordno, call, [0], 2, { ordalasan: 'Trainer tidak menjawab' }),
    traRequestPembatalan: ({ ordno, ordalasan }, call) => move(ordno, call, [1], 8, { ordalasan }),
    traApproveSelesai: ({ ordno }, call) => move(ordno, call, [6], 3),
    extendOrder: ({ ordid, durasi }, call) => {
      const before = visits(call.world).find((one) => one.ordid === ordid);
      if (!before || before.ordstatus !== 1) return no('Order tidak dapat diperpanjang');
      own(call.user, before.uid_asal);
      const hours = Number(durasi);
      const next: Visit = {
        ...before,
        ordid: visits(call.world).length + 1,
        ordno: `KLV${call.world.today.replaceAll('-', '').slice(2)}${String(visits(call.world).length + 1).padStart(4, '0')}`,
        ordtanggal: call.world.now,
        ordtanggal_terima: before.ordtanggal_selesai,
        ordtanggal_selesai: hoursAfter(before.ordtanggal_selesai, hours),
        ordjarak: hours,
        ordtransport: 0,
        ordmetodebayar: '',
        ordqrstring: '',
        orddompi: 0,
        ordtikro: 0,
        steps: [],
      };
      setStatus(call, next, 0);
      visits(call.world).push(next);
      Object.assign(before, { ordidextend: next.ordid, total_biaya_extend: totalOf(next) });
      setStatus(call, before, 3);
      const { name } = trainerOf(next.uid_tujuan)!;
      return { ...done, ordid: next.ordid, ordno: next.ordno, ordnama_asal: call.user.name, ordnama_tujuan: name, idponsel: 'push-outlet' };
    },
    updateOrderAccBatal: answerToTrainer(4),
    updateOrderRejectBatal: answerToTrainer(1),
    verifPassword: ({ uid, password }, { user }) => (own(user, uid) && password === user.password ? done : no('Password salah')),
    updateOrddompi: ({ ordno, orddompi }, call) => (Object.assign(mine(ordno, call), { orddompi }), done),
    updateOrdtikro: ({ ordno, ordtikro }, call) => (Object.assign(mine(ordno, call), { ordtikro }), done),
    checkoutOVO: provider('OVO'),
    checkoutDana: provider('Dana'),
    checkoutLinkAja: provider('LinkAja'),
    checkoutGopay: provider('Gopay'),
  },
  routes: {
    'POST main/mob-payment-pela/checkout-dompi': checkout(['dompi']),
    'POST main/mob-payment-pela/checkout-tikro': checkout(['tikro']),
    'POST main/mob-payment-pela/checkout-tikro-dompi': checkout(['tikro', 'dompi']),
    'POST main/mob-payment-pela/checkout-qris': ({ body, world }) => {
      need(body, { ordno: 'filled', total: 'number' });
      const visit = visitOf(world, ofAttempt(body.ordno));
      const rest = totalOf(visit) - visit.orddompi - visit.ordtikro;
      if (visit.ordstatus !== 5 || Number(body.total) !== Math.ceil(rest)) return no('Tagihan tidak sesuai');
      Object.assign(visit, { ordmetodebayar: 'QRIS', ordqrstring: `00020101021226TRAINER${body.ordno}5303360540${rest}5802ID6304ABCD` });
      return done;
    },
  },
  door: {
    /** visit-becomes { ordno: 'KLV…', status: 5 }: the trainer accepts (5), refuses (2), is done (6) or wants to cancel (7) */
    'visit-becomes': ({ ordno, status }: { ordno: string; status: number }, { world, office }) =>
      changeFromOutside(office, visitOf(world, ordno), status),
    /** visit-paid { ordno: 'KLV…' }: the QRIS code was scanned */
    'visit-paid': ({ ordno }: { ordno: string }, { world, office }) => {
      const visit = visitOf(world, ordno);
      if (!payFor(world, visit, { dompi: visit.orddompi, tikro: visit.ordtikro })) throw new BadRequest('a balance is too small');
      visit.ordqrstring = '';
      realtime(office, 'pela').update(recordsOf(visit).outlet, { ordsudahbayar: 1 });
      changeFromOutside(office, visit, 1);
    },
    /** trainer-says { ordno: 'KLV…', text: 'Saya di jalan' } */
    'trainer-says': ({ ordno, text }: { ordno: string; text: string }, { world, office }) => {
      const { uid_asal, uid_tujuan } = visitOf(world, ordno);
      const [outlet, trainer] = [`${uid_asal}&${ordno}ZU`, `${uid_tujuan}&${ordno}QY`];
      const message = { text, createdAt: Date.now(), user: { _id: String(uid_tujuan), name: trainerOf(uid_tujuan)!.name } };
      realtime(office, 'pela').update(`messages/${trainer}`, { status: 'online' });
      realtime(office, 'pela').push(`messages/${outlet}/${trainer}`, message);
    },
  },
} satisfies Feature;
