import type { Rights } from '#/core/session/rights';

/** Each figure belongs to a report: who may open one of these pages may see it. In the order that the server takes them. */
const pages = {
  worth: ['/lap-stoklengkap', '/lap-stoklengkap-batch'],
  expired: ['/obatexpired', '/obatexpired-batch'],
  soldOut: ['/obathabis', '/obathabis-batch'],
  lost: ['/laporan-stokopname', '/laporan-stokopname-batch'],
  bought: ['/laporan-transaksi-pembelian-obat', '/laporan-transaksi-pembelian-obat-batch'],
  bestSellers: ['/lap-obatlaris'],
};

export type Access = Record<keyof typeof pages, boolean>;

export const cekHakAkses = (rights: Rights) =>
  Object.fromEntries(Object.entries(pages).map(([figure, urls]) => [figure, rights.hasUrl(...urls)])) as Access;
