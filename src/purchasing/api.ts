import { systemAlert } from '#/core/device/alert';
import { useAction } from '#/core/hooks/useAction';
import type { Answer, Id, Numeric } from '#/core/server/answer';
import { type AskOptions, joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { BASE_API_PEMBELIAN } from '#/core/stage/config';

import type { FoundItem, Order, StoredLine } from './lines';
import type { PurchaseContext, PurchaseHeader, PurchaseLine, Unit } from './purchase';

/** Says in words for the user what the purchasing service could not do. */
export class NotDone extends Error {}
/** The service did answer, and says why it won't. */
export class Refused extends NotDone {}

/** One thing at a time, as `useAction` does it; what could not be done is told. */
export const usePurchaseAction = <A extends unknown[]>(action: (...args: A) => Promise<void>) =>
  useAction(async (...args: A) => {
    try {
      await action(...args);
    } catch (error) {
      if (!(error instanceof NotDone)) console.error(error);
      systemAlert('', error instanceof NotDone ? error.message : 'Proses gagal...');
    }
  });

type Said = { status: Numeric; message?: string };

/** Asks the purchasing service in the name of the signed-in user. */
async function post<T = Said>(path: string, fields: object, options?: AskOptions): Promise<Answer<T>> {
  const { appid: a, reg } = await readSession('appid', 'reg');
  return postForm<T>(joinUrl(BASE_API_PEMBELIAN(), path), { a, reg, device: 'mobile', ...fields }, options);
}

const unjudged = { done: 'any' } as const;

async function ask<T extends object | string>(path: string, fields: object, failure: string): Promise<T> {
  const answer = await post<T | null>(path, fields, unjudged);
  if (answer.kind !== 'done' || !answer.data) throw new NotDone(failure);
  return answer.data;
}

/** Nothing found is an empty answer. */
async function list<Row>(path: string, fields: object, failure: string): Promise<Row[]> {
  const answer = await post<Row[] | '' | null>(path, fields, unjudged);
  if (answer.kind !== 'done' || (answer.data && !Array.isArray(answer.data))) throw new NotDone(failure);
  return answer.data || [];
}

export type Paging = { limit: number; offset: number };
/** The first ten, then ten by ten, until fewer than five come. */
export const firstPage: Paging = { limit: 10, offset: 0 };
export const nextPage = <V extends Paging>({ variables, rows }: { variables: V; rows: unknown[] }, shown: unknown[]): V | null =>
  rows.length < (variables.offset ? 5 : 10) ? null : { ...variables, offset: shown.length };

type ItemSearch = { gudid: Id; pemojenis: string; cariItem: string; limit: number; offset?: number };

/** Items by their bar code, or by code and name. */
export const apiPencarian = ({ gudid, pemojenis, cariItem, limit, offset }: ItemSearch, mode: 'barcode' | 'obatkode_obatnama') =>
  list<FoundItem>(
    'my-data-obat/pembeliancari-obat-v2',
    {
      gudid,
      jenis: pemojenis === 'KONSINYASI' ? '1' : '2',
      limit,
      offset,
      [mode === 'barcode' ? 'sodbarcode' : 'carimobile']: cariItem,
    },
    'Proses pencarian gagal',
  );

/** The units that an item can be bought in. */
export const apiComboSatuanObat = (obatid: Id) =>
  list<Unit>(`mob-pembelian/satuanview?id=${encodeURIComponent(obatid)}`, {}, 'Gagal mengambil data satuan obat');

/** An item's prices in another of its units. */
export async function apiUbahSatuanObat(sodid: Id): Promise<Partial<PurchaseLine>> {
  const answer = await post<Partial<PurchaseLine> | null>('mob-pembelian/ubah-satuan', { sodid }, unjudged);
  if (answer.kind !== 'done') throw new NotDone('Gagal mengambil data obat');
  const none = 'Data obat satuan tidak ditemukan';
  if (!answer.data) throw new Refused(none);
  // without a price it is no unit but a message
  if (answer.data.hrgbeli === undefined) throw new NotDone(none);
  return answer.data;
}

export async function apiDetailPembelian(uid?: Id): Promise<PurchaseContext> {
  const failure = 'Gagal mengambil data detail pembelian';
  const context = await ask<Partial<PurchaseContext>>('mob-pembelian/sup_akun_gud_dfkas_dfgudang', { uid }, failure);
  if (!context.setting_transaksi) throw new NotDone(failure);
  return context as PurchaseContext;
}

export type Period = { tanggalawal: string; tanggalakhir: string };
type OrderRow = { poid: Id; pono: string; tgl: string; time: string; supnama: string; poket: string };

export const apiPencarianPo = (search: Period & Paging & { carimobile: string }) =>
  list<OrderRow>('mob-pembelian/po', { cari: 4, ...search }, 'Proses pencarian PO gagal');
export const findOrder = (ponosingle: string) => list<OrderRow>('mob-pembelian/po', { ponosingle }, 'Proses pencarian PO gagal');

export async function apiPilihPo(poid: Id): Promise<Order> {
  const order = await ask<Partial<Order>>('mob-pembelian/pilih-po-v2', { id: poid }, 'Proses Pilih PO gagal');
  if (!order.data_po || !Array.isArray(order.detail_po)) throw new NotDone('Proses Pilih PO gagal');
  return order as Order;
}

/** Whether another purchase has this invoice number. */
export async function apiCekFaktur(pemofaktur: string, pemoid: Id): Promise<boolean> {
  const { isi, data } = await ask<{ isi?: unknown; data?: unknown }>(
    'mob-pembelian/cek',
    { faktur: pemofaktur, pemoid },
    'Proses Cek Faktur gagal',
  );
  return [isi, data].some((found) => Boolean(found) && String(found) !== '0' && String(found) !== '');
}

export type Newcomer = 'supplier' | 'gudang';

/** A code for a new supplier or warehouse that nobody has yet. */
export async function apiGetKode(kind: Newcomer): Promise<string> {
  const failure = `Gagal mendapatkan kode ${kind}`;
  const code = await ask<string | object>(`ap${kind}/getkode`, {}, failure);
  if (typeof code === 'object') throw new NotDone(failure);
  return String(code);
}
export const apiTambahSupplier = (data: Record<string, string>) => post('apsupplier/create', { data });
export const apiTambahGudang = (data: Record<string, string>) => post('apgudang/create', { data });

export type StoredRow = { pemoid: Id; pemofaktur: string; supnama: string; pemojenis: string; tgl: string; time: string };

/** Purchases that are to be finished or verified. */
export const apiPemCariPending = (search: Period & Paging & { carimobile: string; pemostatus?: number }) =>
  list<StoredRow>('mob-pembelian/pending', { cari: 4, ...search }, 'Gagal mencari data pending pembelian');

export type Stored = { pembelian: PurchaseHeader; detail_pembelian: StoredLine[] };

export async function apiPemPilihPending(pemoid: Id): Promise<Stored> {
  const failure = 'Gagal mendapatkan data pending pembelian';
  const found = await ask<Partial<Stored>>('mob-pembelian/pilih-pending', { pemoid }, failure);
  if (!found.pembelian || !Array.isArray(found.detail_pembelian)) throw new NotDone(failure);
  return found as Stored;
}

export async function apiPemHapusPending(pemoid: Id): Promise<void> {
  const failure = 'Gagal menghapus data pending pembelian';
  const { status = 1, message } = await ask<{ status?: Numeric; message?: string }>('mob-pembelian/hapus-pending', { pemoid }, failure);
  if (Number(status) !== 1) throw new Refused(message || failure);
}

/** What a save sends beside the two files that it names. */
export type SaveRecord = {
  data: string;
  sorting: string;
  model: PurchaseHeader;
  uid: Id;
  grand: Numeric;
  total: Numeric;
  poid: Id;
  time: string;
  custom: Record<number, string>;
};

// a long purchase takes its time
const patient = { timeout: 180_000 };

/** Books a verified purchase. */
export const apiPemCreate = (record: SaveRecord) => post('mob-pembelian/create', record, patient);
export const apiPemCreatePending = (record: SaveRecord) => post('mob-pembelian/create-pending', record, patient);
export const apiPemUpdatePending = (record: SaveRecord) => post('mob-pembelian/update-pending', record, patient);
