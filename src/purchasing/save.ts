import dayjs from 'dayjs';

import { writeDocument } from '#/core/device/files';
import { requestFilePermission } from '#/core/device/permissions';
import { jamMntDtk, readDay, tglPendek } from '#/core/format/dates';
import { readAmount } from '#/core/format/numbers';
import { countRandom } from '#/core/format/text';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { Answer, Numeric } from '#/core/server/answer';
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
import { toVerify } from './arithmetic';
import { cartLine, type LineRecord, lineRecord } from './lines';
import { type deeds, getLogv2 } from './log';
import { levels, type PemVar, type PurchaseContext, type PurchaseHeader, type PurchaseState, type Sent } from './purchase';
import { loadContext, setHeader, setPurchase } from './state';

/** The two carts: of who enters a purchase, and of who verifies it. */
export type CartKind = 'entry' | 'verification';
/** What their buttons do. The captions differ: "SIMPAN" is 'PENDING' on both. */
export type Act = 'SIMPAN' | 'PENDING' | 'BATAL';

type Deed = {
  /** What becomes of the purchase. */
  pemostatus: 1 | 3 | 4;
  log: keyof typeof deeds;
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

/** `again`: the purchase has to be picked from its list once more. */
type Outcome = { done: boolean; title: string; message: string; again?: boolean };
const succeeded = ({ done }: Deed): Outcome => ({ done: true, title: 'Proses Berhasil', message: done });
const failed = (message: string): Outcome => ({ done: false, title: 'Proses Gagal', message });

/**
 * A new purchase whose first answer was lost may be there already: then it is changed, not made again. Gives what speaks against
 * that: its number is in use by somebody else, or by the same user on another phone.
 */
const takeOwn = (): Step<Outcome | undefined> => async (dispatch, getState) => {
  const { pemHeader, cart, unanswered } = getState().pembelianReducer;
  const { pemofaktur, pemotanggal, uid } = pemHeader;
  const inUse = {
    done: false,
    title: 'No. Faktur sudah digunakan',
    message: 'No. Faktur yang anda isi sudah pernah digunakan.',
  };
  const sent = unanswered.at(-1)?.pemHeader.pemofaktur.trim();
  // the phone's day may not be the server's
  const days = (from: Date | undefined, more: number) => tglPendek(dayjs(from).add(more, 'day').toDate());
  const period = { tanggalawal: days(readDay(pemotanggal), -1), tanggalakhir: days(new Date(), 1) };
  const search = { ...firstPage, ...period, carimobile: sent ?? '' };
  const rows = sent ? await Promise.all([3, 4].map((pemostatus) => apiPemCariPending({ ...search, pemostatus }))) : [];
  const checkNumber = async () => ((await apiCekFaktur(pemofaktur, '')) ? inUse : undefined);
  const found = rows.flat().find((row) => row.pemofaktur?.trim() === sent);
  if (!found) {
    // one that is booked by now is no longer listed
    if (sent && sent !== pemofaktur.trim() && (await apiCekFaktur(sent, ''))) return failed(`Faktur ${sent} sudah diproses.`);
    return checkNumber();
  }
  const { pembelian, detail_pembelian: lines } = await apiPemPilihPending(found.pemoid);
  // a colleague's keeps nobody from entering another one
  if (String(pembelian.uid) !== String(uid)) return checkNumber();
  dispatch(setHeader({ pemoid: pembelian.pemoid, pemostatus: pembelian.pemostatus }));
  const known = cart.map((line, at) => (String(lines[at]?.sodid) === String(line.sodid) ? { ...line, pemdoid: lines[at]!.pemdoid } : line));
  dispatch(setPurchase('cart', known));
  return undefined;
};

/** What people change in a purchase, in whatever order its lines come. */
const contentOf = ({ pemHeader, cart }: Sent, { setting_transaksi }: PurchaseContext): string => {
  const amounts = ['jumlah', 'hrgbeli', ...levels.flatMap((level) => [`hrgjual${level}`, `hrgdiskon${level}`] as const)] as const;
  const { pemofaktur, supid, gudid, akid, pemojenis, pemotanggal, pemodeadline, pemototal, pemograndtotal } = pemHeader;
  const days = [pemotanggal, pemojenis === 'HUTANG' && pemodeadline].map((day) => tglPendek(day || ''));
  const money = (amount: Numeric) => readAmount(amount).toFixed(2);
  const lines = toVerify(cart, setting_transaksi).map((line) => {
    const { sodid, pemdonobatch, pemdoexpired, pemdobonusjumlah, pemdobonussoid, batch_bonus, exp_bonus } = line;
    const bonus = readAmount(pemdobonusjumlah) > 0 && [money(pemdobonusjumlah), pemdobonussoid, batch_bonus, tglPendek(exp_bonus)];
    return [sodid, pemdonobatch, tglPendek(pemdoexpired), ...amounts.map((name) => money(line[name])), bonus].join();
  });
  return [pemofaktur?.trim(), supid, gudid, akid, pemojenis, ...days, money(pemototal), money(pemograndtotal), ...lines.sort()].join('\n');
};

const storedContent = ({ pembelian, detail_pembelian }: Stored): Sent => ({ pemHeader: pembelian, cart: detail_pembelian.map(cartLine) });
const statusOf = ({ pemHeader }: Sent) => readAmount(pemHeader.pemostatus);

/** Whether the purchase was booked before, as it is now. */
const isBooked = (purchase: PurchaseState, stored: Sent): boolean =>
  statusOf(stored) === 1 && contentOf(purchase, purchase.pemDetail) === contentOf(stored, purchase.pemDetail);

/** Tells what somebody else has done to the purchase since it was taken over, or sent without an answer. */
function outdated({ pemHeader, pemDetail, pemLogBefore, unanswered }: PurchaseState, stored: Sent, deed: Deed): Outcome | undefined {
  const known: Sent[] = pemLogBefore ? [JSON.parse(pemLogBefore) as PemVar, ...unanswered] : unanswered;
  const sameStatus = known.filter((one) => statusOf(one) === statusOf(stored));
  // only what waits for its verification can be booked: an earlier try may have sent it back
  const isOver = statusOf(stored) === 1 || (deed.send === 'book' && statusOf(stored) !== 4);
  if (isOver || !sameStatus.length) return failed(`Faktur ${pemHeader.pemofaktur} sudah diproses.`);
  if (sameStatus.some((one) => contentOf(one, pemDetail) === contentOf(stored, pemDetail))) return undefined;
  return { ...failed(`Faktur ${pemHeader.pemofaktur} sudah diubah pengguna lain. Silakan pilih kembali faktur itu.`), again: true };
}

function outcomeOf(answer: Answer<{ message?: string }>, deed: Deed): Outcome {
  const { useless, lost } = deed;
  if (answer.kind === 'done') return succeeded(deed);
  if (answer.kind === 'refused') return failed(answer.message || useless);
  const { error } = answer;
  const said = error instanceof ServerError ? Object(error.body).message || useless : lost;
  return failed(`${said}. ${maybeSaved}`);
}

const send =
  (kind: CartKind, deed: Deed, purchase: PurchaseState): Step<Outcome | undefined> =>
  async (dispatch) => {
    const { cart, pemHeader, pemLogBefore, unanswered } = purchase;
    const model = { ...pemHeader, pemostatus: deed.pemostatus };
    const files = await upload(cart.map(lineRecord), pemHeader.uid);
    if (!files) return undefined;
    const log = () => void getLogv2({ ...menus[kind], type: deed.log, pemLogBefore, pemLogAfter: purchase });
    if (kind === 'entry' || deed.send === 'book') log();
    const request = operations[deed.send]({
      ...files,
      model,
      uid: pemHeader.uid,
      grand: pemHeader.pemograndtotal,
      total: pemHeader.pemototal,
      poid: pemHeader.poid,
      time: jamMntDtk(new Date()),
      custom: { 71: '19' },
    });
    const answer = await request.catch(() => undefined);
    if (!answer) return failed(deed.unsent);
    if (answer.kind === 'failed') dispatch(setPurchase('unanswered', [...unanswered, { pemHeader: model, cart }]));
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
    const refusal = deedOf(kind, act, pemHeader).send === 'create' && (await dispatch(takeOwn()));
    if (refusal) return refusal;

    const purchase = getState().pembelianReducer;
    const deed = deedOf(kind, act, purchase.pemHeader);
    const stored = deed.send === 'create' ? undefined : storedContent(await apiPemPilihPending(purchase.pemHeader.pemoid));
    const booked = stored && deed.send === 'book' && isBooked(purchase, stored);
    const change = stored && !booked && outdated(purchase, stored, deed);
    if (change) return change;
    const outcome = booked ? succeeded(deed) : await dispatch(send(kind, deed, purchase));
    if (outcome?.done && kind === 'verification') void EventBusSync({ products: purchase.cart.map(({ obatid }) => obatid) });
    return outcome;
  };
