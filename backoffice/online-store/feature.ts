import { BadRequest, type Feature, type GraphCall, need } from '@backoffice/server/contract';
import { cameAt } from '@backoffice/world/facts';
import { booksAt, booksOf } from '@backoffice/world/outlets';
import { ownTenant, postedBy, tenants } from '@backoffice/world/people';
import { openShift } from '@backoffice/world/shifts';

import { couriers } from './couriers';
import {
  amend,
  arrive,
  captions,
  type NewOrder,
  orderOf,
  ordersOf,
  platforms,
  type Step,
  type StoreOrder,
  storeOrder,
  take,
  waits,
} from './orders';
import { schedules } from './schedules';
import { careOf, complaintOf, detailOf, historyOf, incomingOf, rowOf } from './views';

/** A step of the caller's own outlet. */
const step =
  (
    name: Step,
    noOf: (args: Record<string, string>) => string | undefined,
    change?: (args: Record<string, string>) => Partial<StoreOrder>,
  ) =>
  (args: Record<string, string>, { office, user }: GraphCall) => {
    const own = args.appid ?? args.a ?? args.pin ?? user.tenant.affid;
    ownTenant(user, { affid: own, reg: args.reg });
    return take(office, own, noOf(args) ?? '', name, change?.(args), Number(user.id));
  };
const byNo = ({ pjnofaktur }: Record<string, string>) => pjnofaktur;
const byInput =
  (run: (args: Record<string, string>, call: GraphCall) => unknown) =>
  ({ input }: { input: Record<string, string> }, call: GraphCall) =>
    run(input, call);

/** Home care is named by its number among the papers. */
const careStep =
  (name: Step, change?: (args: Record<string, string>) => Partial<StoreOrder>) => (args: Record<string, string>, call: GraphCall) => {
    const paper = booksOf(call.world, call.user, args.pin).papers.get(Number(args.pjid));
    return step(name, () => paper?.no, change)(args, call);
  };

const kindOf = (delivery: number, courier: string) => ({ 1: 'diambil', 3: 'diantar' })[delivery] ?? courier;

/** The outlet that an order was placed at, for requests that name only the order. */
function outletOf(world: GraphCall['world'], no: string): string {
  const found = Object.values(tenants(world)).find(
    ({ affid, app_jenis, domain }) =>
      app_jenis !== '12' && domain !== 'dokter' && ordersOf(booksAt(world, affid)).some((paper) => paper.no === no),
  );
  if (!found) throw new BadRequest(`no order "${no}"`);
  return found.affid;
}

const saveWaybill = ({ body, office, world }: Parameters<NonNullable<Feature['routes']>[string]>[0]) => {
  need(body, { a: 'filled', faktur: 'filled', resi: 'filled', kurir: 'text', uid: 'filled', resiOld: 'text', pjstatus: 'number' });
  const paper = orderOf(booksAt(world, body.a), body.faktur);
  if (paper.status !== 12 && paper.status !== 13) return { status: 0, message: `Resi tidak bisa diubah: ${captions[paper.status!]}.` };
  // the courier has the parcel by now
  if (paper.status === 12) return take(office, body.a, body.faktur, 'on its way', { waybill: body.resi }, Number(body.uid));
  return amend(office, body.a, body.faktur, { waybill: body.resi });
};

export default {
  Query: {
    ...schedules.Query,
    loadLapTransV2: ({ input }, { world, user }) => {
      const { appid, cari = '', tgldari, tglsampai, listStatus, listPengiriman, listJenisOrder, platformOnline, offset, limit } = input;
      const books = booksOf(world, user, appid);
      const word = cari.toLowerCase();
      const rows = ordersOf(books)
        .filter((paper) => {
          const { delivery, courier, platform } = storeOrder(paper);
          const kind = paper.channel === 'homecare' ? 'homecare' : 'pembelian_obat';
          return (
            cameAt(paper) >= tgldari &&
            cameAt(paper) <= tglsampai &&
            (!listStatus?.length || listStatus.includes(paper.status)) &&
            (!listJenisOrder?.length || listJenisOrder.includes(kind)) &&
            (!platformOnline?.length || platformOnline.map(Number).includes(platform)) &&
            (!listPengiriman?.length ||
              listPengiriman.some(
                (one: { pjjenis: number; pjkurir: string }) => one.pjjenis === delivery && one.pjkurir === kindOf(delivery, courier),
              ))
          );
        })
        .map((paper) => ({
          ...rowOf(world, appid, books, paper),
          goods: paper.lines.map(({ obatid }) => books.items.get(obatid)?.obatnama),
        }))
        .filter(({ pjnofaktur, nama_lengkap, goods }) => `${pjnofaktur} ${nama_lengkap} ${goods}`.toLowerCase().includes(word));
      const from = Number(offset);
      return { status: rows.length ? 1 : 0, data: rows.slice(from, from + limit) };
    },
    loadLapTransDetail: ({ a, pjnofaktur, reg }, { world, user }) => {
      ownTenant(user, { affid: a, reg });
      const books = booksOf(world, user, a);
      return { status: 1, data: detailOf(world, a, books, orderOf(books, pjnofaktur)) };
    },
    CekStatus: ({ pjnofaktur }, { world, user }) => historyOf(orderOf(booksOf(world, user), pjnofaktur)),
    homecareLapDetail: ({ a, pjnofaktur }, { world, user }) => {
      const books = booksOf(world, user, a);
      return { status: 1, data: careOf(world, a, books, orderOf(books, pjnofaktur)) };
    },
    komplainDetail: ({ pjnofaktur }, { world, user, headers }) => {
      const books = booksOf(world, user);
      return { status: 1, data: complaintOf(user.tenant.affid, books, orderOf(books, pjnofaktur), headers.host) };
    },
  },
  Mutation: {
    ...schedules.Mutation,
    lapTransTerimaOrder: step('accept', ({ id }) => id),
    lapTransTolakOrder: step(
      'reject',
      ({ id }) => id,
      ({ alasan }) => ({ refusal: alasan }),
    ),
    siapDiantarV2: step('ready to be delivered', byNo),
    siapDiambilV2: step('ready to be collected', byNo),
    sudahDiambilV2: step('collected', byNo),
    updateSedangDiantarV2: step('on its way', byNo),
    updateDiantarV2: step('delivered', byNo),
    ajukanPembatalanObat: byInput(
      step(
        'ask to cancel',
        ({ id }) => id,
        ({ alasan }) => ({ cancelling: alasan }),
      ),
    ),
    pembatalanObatTerima: byInput(step('accept cancelling', ({ id }) => id)),
    pembatalanObatTolak: byInput(step('refuse cancelling', ({ id }) => id)),
    komplainSelesai: step('close complaint', byNo),
    komplainTerima: step('accept complaint', byNo),
    komplainTolak: step('refuse complaint', byNo, ({ reason }) => ({ refusal: reason })),
    homecareLapTerimaOrderV2: byInput(step('accept', byNo)),
    homecareLapTolakOrderV2: byInput(step('reject', byNo, ({ reason }) => ({ refusal: reason }))),
    homecareLapTerimaOrder: step('accept', byNo),
    homecareLapTolakOrder: step('reject', byNo, ({ reason }) => ({ refusal: reason })),
    homecareKonfirmasiSelesai: step('begin', byNo),
    ajukanPembatalanLayanan: careStep('ask to cancel', ({ reasonAjukanPembatalan }) => ({ cancelling: reasonAjukanPembatalan })),
    terimaPembatalanLayanan: careStep('accept cancelling'),
    tolakPembatalanLayanan: careStep('refuse cancelling'),
  },
  routes: {
    ...couriers.routes,
    'POST main/apt-laporder-pasro/kurir-tersedia': ({ body }) => {
      need(body, { a: 'filled' });
      return { status: 1, data: ['jne', 'jnt', 'sicepat'].map((ong_kode) => ({ ong_kode })) };
    },
    'POST main/apt-laporder-pasro/get-platform-online': () =>
      Object.entries(platforms).flatMap(([kode, text]) => (text ? { text, kode: Number(kode) } : [])),
    'POST main/mob-orderpasro/info': ({ body, world, headers }) => {
      need(body, { a: 'filled', faktur: 'filled' });
      if (headers.kora !== 'true') throw new BadRequest('the header "kora" is missing');
      const books = booksAt(world, body.a);
      const paper = orderOf(books, body.faktur);
      if (!waits(paper) && !storeOrder(paper).withdrawn) return { status: paper.state === 'void' ? 2 : 3 };
      return { status: waits(paper) ? 1 : 4, data: incomingOf(world, body.a, books, paper) };
    },
    'POST main/appenjualan-mobile/terima3': ({ body, office, world }) => {
      const { a, id, uid } = body;
      need(body, {
        a: 'filled',
        id: 'filled',
        uid: 'filled',
        reg: 'filled',
        time: 'filled',
        device: 'filled',
        mn_kode: 'filled',
        shfid: 'text',
      });
      const user = postedBy(world, body);
      const books = booksAt(world, a);
      if (waits(orderOf(books, id)) && !openShift(books, Number(user.id)))
        return { status: 0, message: 'Silakan buka shift terlebih dahulu.' };
      return take(office, a, id, 'accept', {}, Number(uid));
    },
    'POST main/appenjualan-mobile/cancel-order': ({ body, office, world }) => {
      const { a, id, uid, alasan } = body;
      need(body, {
        a: 'filled',
        id: 'filled',
        uid: 'filled',
        reg: 'filled',
        t: 'filled',
        device: 'filled',
        mn_kode: 'filled',
        alasan: 'filled',
      });
      postedBy(world, body);
      return take(office, a, id, 'reject', { refusal: alasan }, Number(uid));
    },
    'POST main/appenjualan-mobile/cancel-order-v4': ({ body, office, world }) => {
      const { appid, pjnofaktur, reg, uid, alasan } = body;
      need(body, {
        appid: 'filled',
        pjnofaktur: 'filled',
        reg: 'filled',
        uid: 'filled',
        alasan: 'filled',
        device: 'filled',
        tanggal: 'filled',
      });
      postedBy(world, { a: appid, reg, uid });
      return take(office, appid, pjnofaktur, 'cancel at the platform', { cancelling: alasan }, Number(uid));
    },
    'POST main/apt-laporder-pasro/update-resi': saveWaybill,
    'POST mart/mob-lap-trans/update-resi': saveWaybill,
    'POST main/apt-laporder-pasro/update-foto-kirim': ({ body, office, world }) => {
      need(body, { filename: 'filled', pjnofaktur: 'filled' });
      return amend(office, outletOf(world, body.pjnofaktur), body.pjnofaktur, { proof: body.filename });
    },
  },
  door: {
    ...couriers.door,
    /** A customer orders in the online store: incoming-order { a: '101', key: 'PSR-0001' }; what else it may tell is a `NewOrder`. */
    'incoming-order': (order: NewOrder, { office }) => arrive(office, order),
    /** Somebody has accepted it, on whatever phone. */
    'answered-order': ({ a, key }, { office }) => take(office, a, key, 'accept'),
    /** What the customer does: order-step { a: '101', key: 'PSR-0001', step: 'customer asks to cancel', change: { cancelling: 'Salah pesan' } } */
    'order-step': ({ a, key, step: name, change }, { office }) =>
      take(office, a, key, name, { ...change, ...(name === 'withdraw' && { withdrawn: true }) }),
  },
} satisfies Feature;
