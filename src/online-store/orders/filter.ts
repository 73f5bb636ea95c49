import { orderStatusFilterList } from '#/core/format/orderStatus';
import type { FilterGroup, OrderFilter } from '#/core/orders/filter';

/** The statuses that somebody has to do something about. */
const open = [6, 7, 8, 9, 10, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 30, 31, 32, 33, 43, 44, 47, 73, 74, 77, 79];

export const defaultFilter = (is_notif?: number | string): OrderFilter => ({
  listStatus: Number(is_notif) === 1 ? open : [],
  listPengiriman: [],
  listJenisOrder: [],
  platformOnline: [],
});

export const ownCourier = { pjjenis: 3, pjkurir: 'diantar' };

export type Platform = { text: string; kode: number | string };

/** All that orders can be filtered by; couriers and platforms are the server's. */
export const filterGroups = (couriers: string[], platforms: Platform[]): FilterGroup[] => [
  {
    title: 'Jenis Order',
    options: [
      { text: 'Pembelian Obat', value: { list: 'listJenisOrder', values: ['pembelian_obat'] } },
      { text: 'Home Care', value: { list: 'listJenisOrder', values: ['homecare'] } },
    ],
  },
  {
    title: 'Platform Online',
    options: [{ text: 'Dirozadevi', kode: 0 }, ...platforms].map(({ text, kode }) => ({
      text,
      value: { list: 'platformOnline', values: [kode] },
    })),
  },
  {
    title: 'Jenis Pengiriman',
    options: [
      { text: 'Ambil Di Apotek', value: { list: 'listPengiriman', values: [{ pjjenis: 1, pjkurir: 'diambil' }] } },
      { text: 'Diantar Kurir Apotek', value: { list: 'listPengiriman', values: [ownCourier] } },
      ...couriers.map((pjkurir) => ({
        text: pjkurir.toUpperCase(),
        value: { list: 'listPengiriman' as const, values: [{ pjjenis: 2, pjkurir }] },
      })),
    ],
  },
  statusGroup(),
];

/** The statuses to filter by: all, or those of some codes. */
export const statusGroup = (codes?: number[]): FilterGroup => ({
  title: 'Status Order',
  options: orderStatusFilterList
    .filter(({ pjstatus }) => !codes || pjstatus.some((code) => codes.includes(code)))
    .map(({ text, pjstatus }) => ({ text, value: { list: 'listStatus', values: pjstatus } })),
});
