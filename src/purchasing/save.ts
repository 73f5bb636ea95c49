import { writeDocument } from '#/core/device/files';
import { requestFilePermission } from '#/core/device/permissions';
import { jamMntDtk, tglPendek } from '#/core/format/dates';
import { readAmount } from '#/core/format/numbers';
import { countRandom } from '#/core/format/text';
import type { Answer } from '#/core/server/answer';
import { EventBusSync } from '#/core/server/eventBus';
import { ServerError } from '#/core/server/post';
import { apiPemUpload } from '#/core/server/uploadJson';
import { readSession } from '#/core/session/session';
import type { AppDispatch, RootState } from '#/core/store/store';

import {
  apiCekFaktur,
  apiPemCariPending,
  apiPemCreate,
  apiPemCreatePending,
  apiPemPilihPending,
  apiPemUpdatePending,
  firstPage,
  NotDone,
  type SaveRecord,
  type Stored,
} from './api';
import { roundPrices } from './arithmetic';
import { cartLine, type LineRecord, lineRecord } from './lines';
import { type deeds, getLogv2 } from './log';
import { levels, type PemVar, type PurchaseContext, type PurchaseHeader, type PurchaseLine, type PurchaseState } from './purchase';
import { loadContext, setHeader, setPurchase } from './state';

/** The two carts: of who enters a purchase, and of who verifies it. */
export type CartKind = 'entry' | 'verification';
/** What their buttons do. The captions differ: "SIMPAN" is 'PENDING' on both. */
export type Act = 'SIMPAN' | 'PENDING' | 'BATAL';

type Deed = {
  /** What becomes of the purchase. */
  pemostatus: 1 | 3 | 4;
  log: keyof typeof deeds;
  /** Only `update` may be sent twice. */
  send: 'book' | 'create' | 'update';
  done: string;
  /** The server answered nothing of use; it did not answer; the phone itself couldn't ask it. */
  useless: string;
  lost: string;
  unsent: string;
};

function deedOf(cart: CartKind, act: Act, { pemostatus }: Pick<PurchaseHeader, 'pemostatus'>): Deed {
  if (cart === 'verification') {
    const texts = {
      useless: 'Telah terjadi kesalahan saat proses transaksi. Kode : 1347',
      unsent: 'Telah terjadi kesalahan saat proses transaksi. Kode : 1347',
      lost: 'Terjadi kesalahan saat proses transaksi. Kode : 1348"Server tidak menjawab"',
    };
    if (act === 'SIMPAN') return { ...texts, pemostatus: 1, log: 5, send: 'book', done: 'Pembelian telah berhasil disimpan.' };
    if (act === 'PENDING') return { ...texts, pemostatus: 4, log: 4, send: 'update', done: 'Pembelian berhasil dipending.' };
    return { ...texts, pemostatus: 3, log: 6, send: 'update', done: 'Pembelian berhasil dibatalkan dari verifikasi.' };
  }
  const send = Number(pemostatus) === 1 ? 'create' : 'update';
  const unsent = 'Terjadi kesalahan pada proses simpan file';
  const texts = { done: 'Pembelian berhasil disimpan', useless: 'Pembelian gagal disimpan', unsent };
  if (act === 'SIMPAN') return { ...texts, pemostatus: 4, log: 3, send, lost: 'Terjadi kesalahan pada proses simpan' };
  if (send === 'create') return { ...texts, pemostatus: 3, log: 1, send, lost: 'Terjadi kesalahan pada proses simpan pembelian pending' };
  return {
    pemostatus: 3,
    log: 2,
    send,
    done: 'Pembelian pending berhasil diupdate',
    useless: 'Pembelian pending gagal diupdate',
    lost: 'Terjadi kesalahan pada proses update pembelian pending',
    unsent,
  };
}

const menus = {
  entry: { menu: 'Transaksi Apotek - Pembelian Obat', url: 'pembelian-obat' },
  verification: { menu: 'Transaksi Apotek - Verifikasi Pembelian', url: 'apt-tra-verifikasi-pembelian' },
};

const operations = { book: apiPemCreate, create: apiPemCreatePending, update: apiPemUpdatePending };

/** The first record of each item and unit. */
const sortList = (records: LineRecord[]): LineRecord[] =>
  records.filter(
    ({ obatid, sodid }, at) =>
      records.findIndex((one) => String(one.obatid) === String(obatid) && String(one.sodid) === String(sodid)) === at,
  );

/** Uploads the lines; gives the names of the two files, or nothing when that failed, which is told by then. */
async function upload(records: LineRecord[], uid: PurchaseHeader['uid']): Promise<Pick<SaveRecord, 'data' | 'sorting'> | undefined> {
  const { appid } = await readSession('appid');
  const end = `${appid}_${uid}_${Date.now()}_${countRandom()}.json`;
  const [data, sorting] = [`pembelian_data_${end}`, `pembelian_sort_${end}`];
  const write = async (name: string, filename: string, content: LineRecord[]) => ({
    name,
    filename,
    filepath: await writeDocument(filename, JSON.stringify(content)),
    filetype: 'application/json',
  });
  const files = await Promise.all([write('json_cart', data, records), write('json_sort', sorting, sortList(records))]).catch(() => {
    throw new NotDone('Terjadi kesalahan saat write Data JSON. Kode : 1349');
  });
  return (await apiPemUpload(undefined, files)) ? { data, sorting } : undefined;
}

const why = {
  message: 'You must to accept this to make it work.',
  buttonNeutral: 'Ask Me Later',
  buttonNegative: 'Cancel',
  buttonPositive: 'OK',
};

/** The answers decide nothing: the app's own folder is always open. */
async function askForFiles(): Promise<void> {
  await requestFilePermission('WRITE', { title: 'Write File Permission', ...why });
  await requestFilePermission('READ', { title: 'Read File Permission', ...why });
}

type Step<Result> = (dispatch: AppDispatch, getState: () => RootState) => Promise<Result>;

/**
 * A new purchase whose first answer was lost may be there already: then it is changed, not made again. False when the invoice
 * number is in use: by somebody else, or by the same user on another phone.
 */
const takeOwn = (): Step<boolean> => async (dispatch, getState) => {
  const { pemHeader, cart, unanswered } = getState().pembelianReducer;
  const { pemofaktur, pemotanggal, uid } = pemHeader;
  const search = { ...firstPage, carimobile: unanswered, tanggalawal: pemotanggal, tanggalakhir: tglPendek(new Date()) };
  const rows = unanswered ? await Promise.all([3, 4].map((pemostatus) => apiPemCariPending({ ...search, pemostatus }))) : [];
  const found = rows.flat().find((row) => row.pemofaktur?.trim() === unanswered.trim());
  // one that is booked by now is no longer listed
  if (!found) return !(await apiCekFaktur(pemofaktur, ''));
  const { pembelian, detail_pembelian: lines } = await apiPemPilihPending(found.pemoid);
  if (String(pembelian.uid) !== String(uid)) return false;
  dispatch(setHeader({ pemoid: pembelian.pemoid, pemostatus: pembelian.pemostatus }));
  const known = cart.map((line, at) => (String(lines[at]?.sodid) === String(line.sodid) ? { ...line, pemdoid: lines[at]!.pemdoid } : line));
  dispatch(setPurchase('cart', known));
  return true;
};

/** Whether the purchase was booked before, with these selling prices. */
function isBooked({ cart }: PurchaseState, { pembelian, detail_pembelian: lines }: Stored): boolean {
  const samePrice = (line: PurchaseLine, stored: PurchaseLine) =>
    levels.every((level) => Math.abs(readAmount(line[`hrgjual${level}`]) - readAmount(stored[`hrgjual${level}`])) < 0.01);
  return (
    Number(pembelian.pemostatus) === 1 && lines.length === cart.length && lines.every((line, at) => samePrice(cart[at]!, cartLine(line)))
  );
}

/** What people change in a purchase's lines, in whatever order they come. */
const contentOf = (cart: PurchaseLine[], { setting_transaksi }: PurchaseContext): string => {
  const amounts = ['jumlah', 'hrgbeli', ...levels.flatMap((level) => [`hrgjual${level}`, `hrgdiskon${level}`] as const)] as const;
  return (
    cart
      // a verifier sees rounded prices
      .map((line) => roundPrices(line, setting_transaksi))
      .map((line) => [line.sodid, line.pemdonobatch, line.pemdoexpired, ...amounts.map((name) => readAmount(line[name]).toFixed(2))].join())
      .sort()
      .join('\n')
  );
};

/** Tells what somebody else has done to the purchase since it was taken over. */
function outdated({ pemHeader, pemDetail, pemLogBefore, unanswered }: PurchaseState, { pembelian, detail_pembelian }: Stored) {
  if (!pemLogBefore || unanswered) return undefined;
  const loaded = JSON.parse(pemLogBefore) as PemVar;
  const { pemofaktur } = pemHeader;
  if (readAmount(loaded.pemHeader.pemostatus) !== readAmount(pembelian.pemostatus)) return `Faktur ${pemofaktur} sudah diproses.`;
  const sameLines = contentOf(loaded.cart, pemDetail) === contentOf(detail_pembelian.map(cartLine), pemDetail);
  const sameTotals = (['pemototal', 'pemograndtotal'] as const).every(
    (name) => readAmount(loaded.pemHeader[name]) === readAmount(pembelian[name]),
  );
  if (sameLines && sameTotals) return undefined;
  return `Faktur ${pemofaktur} sudah diubah pengguna lain. Silakan pilih kembali faktur itu.`;
}

type Outcome = { done: boolean; title: string; message: string };
const succeeded = ({ done }: Deed): Outcome => ({ done: true, title: 'Proses Berhasil', message: done });
const failed = (message: string): Outcome => ({ done: false, title: 'Proses Gagal', message });

function outcomeOf(answer: Answer<{ message?: string }>, deed: Deed): Outcome {
  const { useless, lost } = deed;
  if (answer.kind === 'done') return succeeded(deed);
  if (answer.kind === 'refused') return failed(answer.message || useless);
  const { error } = answer;
  const said = error instanceof ServerError ? Object(error.body).message || useless : lost;
  return failed(deed.send === 'update' ? said : `${said}. Mungkin sudah tersimpan. Tekan lagi untuk memeriksa.`);
}

const send =
  (kind: CartKind, deed: Deed, purchase: PurchaseState): Step<Outcome | undefined> =>
  async (dispatch) => {
    const { cart, pemHeader, pemLogBefore } = purchase;
    const files = await upload(cart.map(lineRecord), pemHeader.uid);
    if (!files) return undefined;
    const log = () => void getLogv2({ ...menus[kind], type: deed.log, pemLogBefore, pemLogAfter: purchase });
    if (kind === 'entry' || deed.send === 'book') log();
    const request = operations[deed.send]({
      ...files,
      model: { ...pemHeader, pemostatus: deed.pemostatus },
      uid: pemHeader.uid,
      grand: pemHeader.pemograndtotal,
      total: pemHeader.pemototal,
      poid: pemHeader.poid,
      time: jamMntDtk(new Date()),
      custom: { 71: '19' },
    });
    const answer = await request.catch(() => undefined);
    if (!answer) return failed(deed.unsent);
    if (answer.kind === 'failed') dispatch(setPurchase('unanswered', pemHeader.pemofaktur));
    log();
    return outcomeOf(answer, deed);
  };

/** Saves the purchase. Each press runs all of it again. Gives nothing when what went wrong has been told. */
export const onProsesSimpanPembelian =
  (kind: CartKind, act: Act): Step<Outcome | undefined> =>
  async (dispatch, getState) => {
    const { pemHeader, pemDetail } = getState().pembelianReducer;
    void askForFiles();
    if (!pemDetail.data_gudang) await dispatch(loadContext());
    if (deedOf(kind, act, pemHeader).send === 'create' && !(await dispatch(takeOwn())))
      return { done: false, title: 'No. Faktur sudah digunakan', message: 'No. Faktur yang anda isi sudah pernah digunakan.' };

    const purchase = getState().pembelianReducer;
    const deed = deedOf(kind, act, purchase.pemHeader);
    const stored = deed.send === 'create' ? undefined : await apiPemPilihPending(purchase.pemHeader.pemoid);
    const booked = stored && deed.send === 'book' && isBooked(purchase, stored);
    const change = stored && !booked && outdated(purchase, stored);
    if (change) return failed(change);
    const outcome = booked ? succeeded(deed) : await dispatch(send(kind, deed, purchase));
    if (outcome?.done && kind === 'verification') void EventBusSync({ products: purchase.cart.map(({ obatid }) => obatid) });
    return outcome;
  };
