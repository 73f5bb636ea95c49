import { orderStatusFilterList } from '#/core/format/orderStatus';

type Delivery = { pjjenis: number; pjkurir: string };

/** What an order list is narrowed down to; an empty list leaves all of its kind in. */
export type OrderFilter = {
  listStatus: number[];
  listPengiriman: Delivery[];
  listJenisOrder: string[];
  platformOnline: (number | string)[];
};

/** The statuses that somebody has to do something about. */
const open = [6, 7, 8, 9, 10, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 30, 31, 32, 33, 43, 44, 47, 73, 74, 77, 79];

export const defaultFilter = (is_notif?: number | string): OrderFilter => ({
  listStatus: Number(is_notif) === 1 ? open : [],
  listPengiriman: [],
  listJenisOrder: [],
  platformOnline: [],
});

export const ownCourier: Delivery = { pjjenis: 3, pjkurir: 'diantar' };

/** One choice: which list it stands in, and what it puts there. */
export type FilterChoice = { [List in keyof OrderFilter]: { list: List; values: OrderFilter[List] } }[keyof OrderFilter];
export type FilterGroup = { title: string; options: { text: string; value: FilterChoice }[] };

const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
const among = (values: readonly unknown[]) => (one: unknown) => values.some((other) => same(one, other));

export const isChosen = (filter: OrderFilter, { list, values }: FilterChoice): boolean => filter[list].some(among(values));

/** Takes all that a choice stands for out of the filter, or puts it in. */
export function toggled(filter: OrderFilter, choice: FilterChoice): OrderFilter {
  const { list, values } = choice;
  const chosen: readonly unknown[] = filter[list];
  const next = isChosen(filter, choice) ? chosen.filter((one) => !among(values)(one)) : [...chosen, ...values];
  return { ...filter, [list]: next };
}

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
