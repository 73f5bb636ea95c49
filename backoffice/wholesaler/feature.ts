import { BadRequest, type Feature, need } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import type { Paper } from '@backoffice/world/books';
import { cameAt } from '@backoffice/world/facts';
import type { Item } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';
import { pageOf, spanOf } from '@backoffice/world/report';

import { confirming } from './codes';
import {
  batchesOf,
  buyerOf,
  detailsOf,
  goodsValue,
  goOn,
  type NewOrder,
  offeredAt,
  orderOf,
  ordersOf,
  placeOrder,
  promotion,
  sellerIn,
} from './orders';

/** The record that a query takes as JSON. */
function recordOf(input: string, fields: Parameters<typeof need>[1]) {
  const record = JSON.parse(input);
  need(record, fields);
  return record;
}
const json = (data: unknown) => ({ status: 1, data: JSON.stringify(data) });
const nothing = { status: 0, data: '' };

const within = (paper: Readonly<Paper>, [from, to]: ReturnType<typeof spanOf>) => cameAt(paper) >= from && cameAt(paper) <= to;
const method = (paper: Readonly<Paper>) => (detailsOf(paper).prepaid ? 'Transfer' : 'Tempo 30 Hari');
const shippingOf = (paper: Readonly<Paper>) => paper.total - goodsValue(paper);

function rowOf(world: World, paper: Readonly<Paper>) {
  const seller = sellerIn(world);
  const { items } = booksAt(world, seller.affid);
  const { appid, pasnama, pasalamat, pastelp } = buyerOf(world, paper);
  const [street, city] = pasalamat.split(', ');
  return {
    ...{ popid: paper.id, popno: paper.no, poptanggal: cameAt(paper), popstatus: paper.status, popjenis: method(paper) },
    ...{ appid_pbf: seller.affid, pbf_nama: seller.name, pbf_logo: 'outlet.png' },
    ...{ appid_pel: appid, pel_nama: pasnama, pel_logo: null, pel_alamat: street, pel_kota: city, pel_tlp: pastelp },
    ...{ nama_lengkap: pasnama, kl_logo: null },
    goods: paper.lines.map(({ obatid }) => items.get(obatid)!.obatnama).join(),
  };
}

function detailOf(world: World, paper: Readonly<Paper>) {
  const { items } = booksAt(world, sellerIn(world).affid);
  const { courier, waybill, booking, returned } = detailsOf(paper);
  const { status = 0, lines, note } = paper;
  return {
    popstatus: status,
    popongkir: shippingOf(paper),
    pjnoresi: waybill,
    kurir: waybill && courier,
    popnoresikomplain: returned?.waybill,
    popkurirkomplain: returned?.courier,
    pjnoresikomplain: returned?.waybill,
    pjkurirkomplain: returned?.courier,
    obats: lines.map(({ obatid, qty, price }, at) => {
      const [batch] = batchesOf(world, paper, at);
      return {
        obatnama: items.get(obatid)!.obatnama,
        ...{ popdjmlbeli: qty, popdjmlkirim: qty, popdharga: price, popstatus: status },
        ...{ popdketerangan: at ? '' : (note ?? ''), popdbatch: batch?.nobatch ?? '', popdexp: batch?.expired ?? '' },
        ...{ poptotal: goodsValue(paper), poptotal_invoice: paper.total, popkurir: courier, pjidorderkurir: booking },
      };
    }),
  };
}

function offerOf(world: World, item: Readonly<Item>) {
  const { affid, name } = sellerIn(world);
  const { obatid, obatnama, obatstatus, obatkandungan, sold } = item;
  const percent = promotion(item);
  const [before] = sold.hrgjual;
  const price = offeredAt(item);
  return {
    ...{ obatid, _id: `${affid}-${obatid}`, obatidravika: String(obatid), obatnama, obatstatus, obatkandungan, obatharga: price },
    ...{ appid: affid, namapbf: name, kl_nama: name, kl_kota: 'Bandung', obattampil: 1, obattampilharga: 1, stgpbfcari: 1, kotaid: 1 },
    diskon: percent,
    obatsatuan1: { sonama11: sold.sonama, obathargajual11: price, obatdiskon11: percent, obatdiskontext11: before },
  };
}

export default {
  Query: {
    LapPbfPesananObat: ({ input }, { world, user }) => {
      const asked = recordOf(input, {
        ...{ appid: 'filled', reg: 'filled', uid: 'filled', cari: 'number', listStatus: 'list', listPengiriman: 'list' },
        ...{ listJenisOrder: 'list', jenis: 'filled', carimobile: 'text', tanggalawal: 'filled', tanggalakhir: 'filled' },
        ...{ offset: 'number', dummy: 'number', limit: 'number' },
      });
      ownTenant(user, { affid: asked.appid, reg: asked.reg });
      const span = spanOf(asked);
      const rows = ordersOf(world, asked.appid)
        .filter((paper) => within(paper, span) && asked.listStatus.includes(paper.status))
        .map((paper) => rowOf(world, paper));
      const { all, page } = pageOf(rows, asked, ['popno', 'goods', asked.appid === sellerIn(world).affid ? 'pel_nama' : 'pbf_nama']);
      return all.length ? json({ list: page }) : nothing;
    },
    LapPbfDetailPesananObat: ({ input }, { world, user }) => {
      const { a, id } = recordOf(input, { a: 'filled', id: 'number', dummy: 'number' });
      ownTenant(user, { affid: a });
      return json(detailOf(world, orderOf(world, a, id)));
    },
    LapPbfDetailStatus: ({ input }, { world, user }) => {
      const { a, id, reg } = recordOf(input, { a: 'filled', id: 'number', reg: 'filled' });
      ownTenant(user, { affid: a, reg });
      return json({ detail: orderOf(world, a, id).log?.map(({ status, at }) => ({ popstatus: status, poptanggal: at })) });
    },
    PbfCariObat: ({ input }, { world, user }) => {
      const { cari, appid_pbf, appid, limit, offset } = recordOf(input, {
        ...{ cari: 'text', appid_pbf: 'filled', appid: 'filled', limit: 'number', offset: 'number', sorting: 'text' },
      });
      ownTenant(user, { affid: appid });
      const goods = [...booksAt(world, appid_pbf).items.values()]
        .filter(({ obatjenis }) => obatjenis !== 'JASA')
        .map(({ obatid, obatnama, sold: { sonama, hrgjual, hrgdiskon } }) => {
          const discount = (hrgjual[0] * hrgdiskon[0]) / 100;
          return { obatid, obatnama, obatsatuan1: { sonama11: sonama, obathargajual11: hrgjual[0], obatdiskon11: discount } };
        });
      return json({ obats: pageOf(goods, { carimobile: cari, limit, offset }, ['obatnama']).page });
    },
    loadLapTransPBF: ({ input }, { world, user }) => {
      ownTenant(user, { affid: input.a });
      if (input.a !== sellerIn(world).affid) throw new BadRequest(`"${input.a}" delivers nothing to outlets`);
      const span = spanOf(input);
      const rows = ordersOf(world, input.a)
        .filter((paper) => within(paper, span) && [4, 6].includes(paper.status!))
        .map((paper) => {
          const { pel_nama, pel_alamat, pel_kota, pel_tlp, ...row } = rowOf(world, paper);
          const address = { nama_apotek: pel_nama, alamat: `${pel_alamat}, ${pel_kota}`, notelp: pel_tlp, logo: '' };
          return { ...row, ...address, popongkir: shippingOf(paper) };
        });
      const { all, page } = pageOf(rows, input, ['popno', 'nama_apotek', 'goods']);
      return { status: all.length ? 1 : 2, message: '', data: page };
    },
    getLogStatusPBF: ({ id }, { world, user }) => ({
      status: 1,
      message: '',
      data: orderOf(world, user.tenant.affid, id)
        .log?.filter(({ status }) => [4, 6].includes(status))
        .map(({ status, at }) => ({ popstatus: status, poptanggal: at })),
    }),
    PbfPesanObatLoad: ({ input }, { world, user }) => {
      ownTenant(user, { affid: input.appid, reg: input.reg });
      const offers = [...booksAt(world, sellerIn(world).affid).items.values()].filter(promotion).map((item) => offerOf(world, item));
      const { page } = pageOf(offers, { ...input, carimobile: input.cari }, ['obatnama', 'kl_nama', 'kl_kota']);
      return { status: 1, data: page };
    },
  },
  Mutation: {
    changeStatusKirimPBF: ({ popid, date, status, appidpel, popno }, { world, user }) => {
      const paper = orderOf(world, user.tenant.affid, popid);
      if (user.tenant !== sellerIn(world)) throw new BadRequest('only the wholesaler delivers');
      if (paper.no !== popno || buyerOf(world, paper).appid !== appidpel) throw new BadRequest(`order ${popid} is another one`);
      const [, day = '', dayOfMonth = '', time = ''] = /^(\d{4}-\d\d)-(\d\d?) (\d\d:\d\d:\d\d)$/.exec(date) ?? [];
      if (status !== '7' || !day) throw new BadRequest(`status "${status}" at "${date}"`);
      return goOn(world, popid, 7, Number(user.id), `${day}-${dayOfMonth.padStart(2, '0')} ${time}`);
    },
    PbfSendNotif: ({ input }) => {
      recordOf(input, { appid: 'filled', headings: 'text', params: 'record', content: 'text' });
      return { status: 1, data: '' };
    },
  },
  routes: confirming.routes,
  door: {
    ...confirming.door,
    /** An outlet orders: wholesale-order { a: '101', no: 'PO-1', status: 6 }; what else it may tell is a `NewOrder`. */
    'wholesale-order': (order: NewOrder, { world }) => placeOrder(world, order),
    /** What either side does on the wholesaler's pages: order-becomes { no: 'PO-1', status: 10 } */
    'order-becomes': ({ no, status }, { world }) => goOn(world, no, status, 6),
  },
} satisfies Feature;
