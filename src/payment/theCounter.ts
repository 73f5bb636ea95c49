import type { ApolloClient } from '@apollo/client';

import { equalTo, get, getRefKORA, onValue, orderByChild, query, remove } from '#/core/cloud/realtime';
import { cloudSignedIn } from '#/core/cloud/serviceAccount';
import { confirmed, systemAlert } from '#/core/device/alert';
import { uniqueId } from '#/core/device/info';
import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { shared } from '#/core/hooks/shared';
import { navigation } from '#/core/navigation/container';
import { LogGenerateTS } from '#/core/server/eventBus';
import { inTime, wait } from '#/core/server/inTime';
import { getJson, joinUrl, postForm } from '#/core/server/post';
import { getIdentitas } from '#/core/session/identity';
import { onSessionChanged, readSession, sessionCount } from '#/core/session/session';
import { BASE_API_PENJUALAN, getXenditConfig, outside } from '#/core/stage/config';
import { store } from '#/core/store/store';
import { snackHide, snackSuccess } from '#/core/ui/toast';
import { methods } from '#/payment/methods';
import { openReceipt, showReceipt } from '#/payment/openReceipt';
import { qrisCodes } from '#/payment/qris/codes';
import { counter, type News, type PaidNews, type Till } from '#/payment/save/counter';
import { type Payment, paymentTotals } from '#/payment/save/payment';
import { phone } from '#/payment/save/phone';
import { called } from '#/payment/unsaved';
import { restoreSale } from '#/sale/cart/repricing';
import { saleStamp } from '#/sale/saleStamp';
import { penjualanReset, setState } from '#/sale/state';

type Counter = ReturnType<typeof counter>;

const listeners = new Set<(news: News) => void>();
/** Runs at all news of payments, for what a screen shows of them itself. Gives the end of it. */
export function onNews(fn: (news: News) => void): () => void {
  listeners.add(fn);
  return () => void listeners.delete(fn);
}

const sale = () => store.getState().transaksipenjualanReducer;

/** The receipt tells the change for the cash that was given first. */
function changeFor({ payment, last }: PaidNews): string {
  const [first, now] = [payment, last].map((one) => (one?.fakturdetail.pjjenis === 'tunai' ? readAmount(one.fakturdetail.pjtunai) : 0));
  const change = now! - (payment ? paymentTotals(payment).total : 0);
  return first && now && first !== now && change >= 0 ? ` Kembalian Rp ${toCurrency(change)}.` : '';
}
/** With those who have left them. */
const listed = (payments: Payment[]) => payments.map((payment) => `• ${payment.identitas.nama_lengkap}: ${called(payment)}`).join('\n');
const elsewhere = 'Belum selesai di akun lain';

let shown = false;
const saySaved = (faktur: string) => {
  snackSuccess(`Penjualan berhasil disimpan: ${faktur}`, { lasting: true, after: () => (shown = false) });
  shown = true;
};
/** The next payment begins: what is said of an earlier sale would seem to be said of it. */
export const hideSaved = () => {
  if (shown) snackHide();
};

function say(news: News): void {
  if ((news.kind === 'saved' || news.kind === 'paid') && news.payment && news.changed) {
    const rest = {
      cart: 'Perubahan keranjang, pembayaran atau pelanggan sesudahnya tidak tersimpan: jual atau retur selisihnya.',
      payment: 'Perubahan pembayaran atau pelanggan sesudahnya tidak tersimpan.',
      twice:
        'Pembayaran lain untuk penjualan ini mungkin juga tersimpan: periksa Laporan Penjualan Obat, hapus yang berlebih di Ravika versi Web, dan kembalikan uangnya.',
    };
    const { name } = methods[news.payment.fakturdetail.pjjenis];
    systemAlert(
      '',
      `${called(news.payment)} sudah tersimpan sebagai ${name}. ${rest[news.changed]}${news.changed === 'twice' ? '' : changeFor(news)}`,
    );
  }
  if (news.kind === 'elsewhere')
    systemAlert(elsewhere, `${listed(news.payments)}\nMasuk ke akun itu untuk menyelesaikannya, jangan dijual lagi di sini.`);
  if (news.kind === 'failed') systemAlert('', news.earlier ? `${called(news.payment)} belum tersimpan.\n${news.message}` : news.message);
  if (news.kind === 'no-shift' && news.earlier) systemAlert('', `${called(news.payment)} belum tersimpan: shiftnya sudah ditutup.`);
  // it may be the second try of a sale whose first was said to be saved, perhaps
  if (news.kind === 'given-up') systemAlert('', `${called(news.payment)} belum tersimpan.`);
  if (news.kind === 'open')
    systemAlert('', `${called(news.payment)} mungkin sudah tersimpan. Aplikasi memeriksanya lagi sebelum pembayaran berikutnya.`);
}

let saving = false;

const payments = ['menuTransPenjualanObatbatchV2BayarCepat', 'menuTransPenjualanObatbatchV2BayarDetail'];

/**
 * Whether the receipt of a sale that ended by itself may open. Elsewhere what was typed would be gone, or another receipt that
 * nobody has read yet; and the payment of another sale would look as if it was the one that is saved.
 */
function mayOpen({ kind }: News): boolean {
  const name = navigation.getCurrentRoute()?.name ?? '';
  return name === 'menuTransPenjualanObat' || (payments.includes(name) && !sale().cart.length && (kind === 'saved' || !saving));
}

/** Resolves once the cashier has put it away. */
function tellEnd(news: PaidNews): Promise<void> {
  const { payment } = news;
  const [pjid, faktur] = news.kind === 'saved' ? [news.pjid, news.faktur] : [news.code.pjid, news.code.pjnofaktur];
  const saved = { pjid, faktur, paid: payment && paymentTotals(payment) };
  if (news.kind === 'saved' && !news.earlier) return openReceipt(saved);
  if (mayOpen(news)) {
    saySaved(faktur);
    return openReceipt(saved);
  }
  return new Promise((done) => {
    const see = () => {
      showReceipt(saved);
      done();
    };
    systemAlert('', `${payment ? called(payment) : 'Penjualan QRIS'} berhasil disimpan: ${faktur}`, [
      { text: 'Lihat Struk', onPress: see },
      { text: 'OK', onPress: done },
    ]);
  });
}

/** The cashier's way out of what the counter is doing, once there is one, whichever screen began it. */
const wayOut = shared<(() => void) | undefined>(undefined);
export const useWayOut = wayOut.use;

const waiting = shared(false);
/** Whether an earlier sale is being brought to its end, which the cashier has said is bought. */
export const useWaiting = waiting.use;

const tillOf = (session: number): Till => ({
  here: () => session === sessionCount(),
  start: () => sale().date.getTime(),
  cart: () => sale().cart,
  isFree: () => !sale().cart.length && !sale().loadingPJ && navigation.getCurrentRoute()?.name === 'menuTransPenjualanObat',
  clear: () => {
    store.dispatch(penjualanReset());
    void LogGenerateTS(saleStamp());
  },
  beginAnew: () => void store.dispatch(setState({ date: new Date() })),
  putBack: ({ start, sale: { cart, detail, gudang, sales } }) =>
    store.dispatch(restoreSale({ cart, detail, gudang, sales, date: new Date(start) })),
  tell: async (news) => {
    say(news);
    for (const fn of listeners) fn(news);
    if (news.kind !== 'saved' && news.kind !== 'paid') return;
    const putAway = tellEnd(news);
    // nobody has read it when the app closes at once: then it is told again
    await wait(1500);
    // A customer pays a code at any moment, also while nobody looks. Other sales end before the cashier's eyes, and only their
    // request could tell it again, which no server has to know for long.
    if (news.kind === 'paid') await putAway;
  },
  isAnother: (payment, is) => {
    const said = { saved: 'ternyata sudah tersimpan', open: 'mungkin sudah tersimpan', unpaid: 'masih menunggu pembayaran QRIS' }[is];
    return confirmed('Penjualan lain?', `${called(payment)} ${said}. Apakah keranjang ini penjualan yang lain?`, [
      'Tidak, sama',
      'Ya, lain',
    ]);
  },
  isSold: (payment) =>
    confirmed(
      'Jadi beli?',
      `${called(payment)} mungkin sudah tersimpan. Apakah pelanggan jadi membeli?\nJika tidak, periksa Laporan Penjualan Obat, dan hapus penjualan ini di Ravika versi Web bila sudah tersimpan.`,
      ['Tidak jadi', 'Jadi beli'],
    ),
  waitFor: (end) => {
    waiting.set(true);
    return end.finally(() => waiting.set(false));
  },
  // who is in a hurry presses the last button
  isChecked: async (payments) =>
    !(await confirmed(
      elsewhere,
      `${listed(payments)}\nAkun itu sudah keluar dari perangkat ini. Periksa Laporan Penjualan Obat pada tanggal penjualan itu, atau tanyakan kepada yang bisa membukanya, lalu tekan "Sudah diperiksa". Jual lagi di sini hanya yang belum tersimpan.`,
      ['Sudah diperiksa', 'Nanti'],
    )),
  isUnpaid: ({ pjnofaktur }, message = `Kode QRIS faktur ${pjnofaktur} tidak aktif lagi.`) =>
    confirmed('Periksa pembayaran QRIS', `${message}\nApakah pelanggan pasti belum membayar faktur ${pjnofaktur}?`),
  newStamp: () => {
    const ts = saleStamp();
    void LogGenerateTS(ts);
    return ts;
  },
});

/** The cashier and the customer both look at the code meanwhile. */
const timeout = 20_000;

const nodeOf = (appid: string, ReferenceId: string) => getRefKORA(`tra_penjualan/${appid}/${ReferenceId}`);

/** The codes that customers of this phone scan. */
const codes = qrisCodes({
  session: () => readSession('appid', 'reg'),
  deviceId: uniqueId,
  findNodes: async (appid, status) => {
    const session = sessionCount();
    for (let tries = 1; ; tries++) {
      await cloudSignedIn();
      try {
        return (await get(query(getRefKORA(`tra_penjualan/${appid}`), orderByChild('status'), equalTo(status)))).val() ?? {};
      } catch (error) {
        // refused like the listeners below
        if (session !== sessionCount() || tries === 30) throw error;
        await wait(5000);
      }
    }
  },
  onNode: (appid, ReferenceId, fn) => {
    let ended = false;
    let stop = () => {};
    const listen = async () => {
      await cloudSignedIn();
      // a phone that started without a network is refused until its sign-in has come through
      const again = () => void setTimeout(() => void listen(), 5000);
      if (!ended) stop = onValue(nodeOf(appid, ReferenceId), (node) => fn(node.val()), again);
    };
    void listen();
    return () => {
      ended = true;
      stop();
    };
  },
  readNode: (appid, ReferenceId) => inTime(cloudSignedIn().then(async () => (await get(nodeOf(appid, ReferenceId))).val())),
  removeNode: (appid, ReferenceId) => remove(nodeOf(appid, ReferenceId)),
  codeStatus: async (ReferenceId) => {
    const headers = { Authorization: `Basic ${btoa(`${getXenditConfig().secretKey}:`)}` };
    const answer = await getJson<{ status?: string }>(joinUrl(outside.xendit, `qr_codes/${encodeURIComponent(ReferenceId)}`), {
      headers,
      done: 'any',
      timeout,
    });
    if (answer.kind === 'failed') throw answer.error;
    if (!answer.data.status) throw new Error('the answer has no status');
    return answer.data.status;
  },
  post: ({ path, fields }) => postForm(joinUrl(BASE_API_PENJUALAN(), path), fields, { timeout }),
  wait,
  paid: async (code) => current?.counter.paid(code),
});
onSessionChanged(codes.stopWatching);

let current: { session: number; counter: Counter } | undefined;

/** The counter of whoever is signed in, the same one for every screen. */
export async function theCounter(client: ApolloClient): Promise<Counter> {
  const session = sessionCount();
  // the till is emptied before the next code gets into it
  if (current?.session === session) return current.counter;
  const user = await getIdentitas();
  if (current?.session !== session) {
    const made = counter(user, { ...phone(client), offerCancel: wayOut.set }, tillOf(session), codes);
    const pay: Counter['pay'] = async (...payment) => {
      saving = true;
      await made.pay(...payment).finally(() => (saving = false));
    };
    current = { session, counter: { ...made, pay } };
  }
  return current.counter;
}
