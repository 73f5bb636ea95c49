import AsyncStorage from '@react-native-async-storage/async-storage';

import { realtime } from '@backoffice/cloud/realtime';
import { batchesOf, papersOf } from '@backoffice/world/facts';
import { priceRow } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { openShift, startShift } from '@backoffice/world/shifts';
import { post } from '@backoffice/world/writer';
import { createGraphClient } from '#/core/server/graphClient';
import { readAccounts } from '#/core/session/session';
import { store } from '#/core/store/store';
import type { Kept } from '#/payment/save/payment';
import { groupHeadTotals, newHead } from '#/sale/cart/groups';
import { type NewLine, newLine } from '#/sale/cart/lines';
import { switchAccount } from '#/sign-in/accounts';

import { careless } from './careless';
import { moveClock } from './clock';

const hour = 3_600_000;
const price = 4900;
/** For compounding. */
const fee = 500;
/** The money in a text: "Penjualan Rp 14.700 pukul 08:15" is 14700. */
const amountIn = (text: string) => Number(/Rp ([\d.]+)/.exec(text)?.[1]?.replaceAll('.', ''));
const methods = { TUNAI: 'tunai', KARTU: 'kartu', PIUTANG: 'kredit', QRIS: 'qris' };
const named = /Rp [\d.]+ pukul \d\d:\d\d/g;

type Customer = {
  /** All that the cart was worth, the latest last. No other customer's was. */
  totals: number[];
  /** How often the cart was typed into an empty till. */
  typed: number;
  /** Still at the counter, gone with the goods, gone without. */
  is: 'here' | 'served' | 'gone';
  /** Has handed over money, or scanned a code. */
  gave?: 'money' | 'scan';
  /** What was last read of the sale; `saved`: under this number. */
  told?: 'open' | 'failed';
  /** Whose till must not sell it: another user's has it. */
  notBy?: string;
  /** Was told that what has changed in the cart isn't paid, that what has changed of the payment isn't saved, or that both may be. */
  changed?: 'cart' | 'payment' | 'twice';
  /** The cashier has said that she hasn't paid the code, which she may still have in her app. */
  unpaid?: boolean;
  /** How she pays, and to whom, as it was last confirmed. */
  way?: keyof typeof methods;
  by?: string;
  /** Is wrong unless she hears of it. */
  doubt?: string;
  saved?: string;
  /** She has gone without her goods though her sale may be saved: the cashier has said so, or emptied the till; what was deleted since. */
  declined?: boolean;
  deleted?: string[];
};

careless('a cashier', {
  saves: /bayarpenjualan|batal-qris|upload-json/,
  known: /bayarpenjualan/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const item = [...books.items.values()].find(({ obatkode }) => obatkode === 'PCT500')!;
    const { obatid } = item;
    const strip = () => priceRow(books, 1, item);
    const paper = { state: 'booked', at: office.world.now, uid: 1, gudid: 1, total: 0 } as const;
    const line = { obatid, sodid: 10, qty: 90_000, base: 90_000, price: 0, total: 0, cost: 400, nobatch: 'BARU', expired: '2029-01-01' };
    post(books, { ...paper, kind: 'opening', no: 'AWAL', lines: [line] });
    startShift(books, 2, office.world.now, 0);
    const before = papersOf(books, ['sale']).length;

    let user = 'budi';
    const customers: Customer[] = [];
    let now: Customer;
    /** Whose cart is in the till. */
    let cart: Customer | undefined;
    /** What that is worth, as long as the app must know it. */
    let worth: number | undefined;
    let chosen: Customer['way'];
    let strips = 0;
    let codeShown = false;
    let soldOut = false;
    let looks = -1;

    const whose = (total: number) => customers.find(({ totals }) => totals.includes(total));
    const sales = () => papersOf(books, ['sale']).slice(before);
    const salesTo = ({ totals, deleted = [] }: Customer) =>
      sales().filter(({ no, total }) => totals.includes(total) && !deleted.includes(no));
    /** What the question says: she looks whether it is in the report. */
    const deleteSales = (of: Customer) => {
      for (const { no } of salesTo(of)) {
        if (no === of.saved) continue;
        of.deleted!.push(no);
        note(`deletes ${no}`);
      }
    };
    const decline = async () => {
      await phone.press('Tidak jadi');
      cart!.deleted = [];
      deleteSales(cart!);
    };
    const stripsOf = (total: number) => Math.floor(total / price);
    /** So many strips; with the fee they are in two units of a powder. */
    const goodsFor = (total: number) => {
      const [quantity, stgtuslah] = [stripsOf(total), total % price];
      const line: NewLine = { level: 1, settings: { stgtuslah, stgemba: 0 }, units: [] };
      if (!stgtuslah) return [newLine(strip(), { ...line, quantity })];
      const head = { ...newHead([], 'racikan'), obatnama: 'Puyer', pjjumlah: '2' };
      return groupHeadTotals([head, newLine(strip(), { ...line, head, quantity: quantity / 2 })]);
    };
    const fill = (another: boolean) => {
      // each customer still to come needs a total of her own, of at most 100.000
      if (!now.totals.length || (another && strips < 10 + customers.length))
        now.totals.push(++strips * price + (luck.chance(0.3) ? fee : 0));
      const total = now.totals.at(-1)!;
      note(`the cart is worth ${total}`);
      store.dispatch({ type: 'PJ_SET_STATE', payload: { cart: goodsFor(total) } });
    };
    /** Whoever looks at a code may pay it at any moment, or has it in her app and pays it `late`. */
    const scan = (late = false) => {
      const codes = Object.entries((realtime(office).get('tra_penjualan/101') ?? {}) as Record<string, { status: string; pjid: number }>);
      const [ReferenceId, node] = codes.findLast(([, { status }]) => status.startsWith('Belum')) ?? [];
      const total = node && books.papers.get(Number(node.pjid))!.total;
      const of = total && whose(total);
      // nobody pays an old bill once another one may be saved
      if (!late && now.told === 'open' && total !== now.totals.at(-1)) return;
      if (of !== now || now.is !== 'here' || now.saved || now.gave === 'scan') return;
      try {
        office.do('pay-qris', { ReferenceId });
      } catch {
        return;
      }
      now.gave = 'scan';
      note('the customer scans the code');
    };
    const changeShift = () => {
      const open = openShift(books, user === 'budi' ? 1 : 2);
      if (!open) return;
      books.shifts.set(open.shfid, { ...open, shftutup: 'elsewhere' });
      const another = luck.chance(0.5);
      if (another) startShift(books, open.uid, open.shfbuka, 0);
      note(`the shift is closed elsewhere${another ? ', another opened' : ''}`);
    };
    const sellOut = (out: boolean) => {
      if (soldOut === out) return;
      soldOut = out;
      const counted = { obatid, sodid: 0, qty: 0, price: 0, total: 0, base: out ? 0 : 9000 };
      post(books, { ...paper, kind: 'count', no: '', lines: batchesOf(books, line).map(({ mshid }) => ({ ...counted, mshid })) });
      note(out ? 'everything is sold out elsewhere' : 'the stock is back');
    };
    const openTill = () => {
      worth = undefined;
      if (cart?.is === 'gone' && !cart.deleted) cart.declined = false;
      return phone.open('menuTransPenjualanObat');
    };
    const other = () => (user === 'budi' ? 'siti' : 'budi');
    /** The other user of this phone, who may be the only one by now. */
    const signIn = async () => {
      user = other();
      const alone = luck.chance(0.3);
      note(`${user} signs in${alone ? ', and nobody else is' : ''}`);
      await phone.signIn(user, ...(alone ? [] : [other()]));
      await openTill();
    };
    /** The same, in the running app, whatever it still does for the first one. */
    const takeOver = async () => {
      let isOver: boolean | undefined;
      const change = async () => {
        const { list } = await readAccounts();
        const position = list.findIndex(({ datalogin }) => datalogin.username === other());
        isOver = await switchAccount(await createGraphClient(), position);
      };
      // the phone may still be writing
      void change();
      await phone.until(() => isOver !== undefined, 70_000);
      if (isOver) user = other();
      note(`${user} has the phone`);
    };
    const atHome = async () => {
      worth = undefined;
      if (luck.chance(0.3)) return openTill();
      if (network.troubled && luck.chance(0.4)) await takeOver();
      await phone.press('Menu cepat');
      await phone.press('Penjualan Obat');
      await phone.pass(1000);
    };
    const goHome = async () => {
      worth = undefined;
      await phone.press('Kembali');
      return phone.press('Keluar');
    };
    network.meanwhile = (name) => {
      const { troubled } = network;
      if (!troubled || luck.chance(soldOut ? 0.05 : 0.002)) sellOut(troubled && !soldOut);
      if (!troubled) return;
      phone.hasRoom(!luck.chance(0.01));
      if (luck.chance(/bayarpenjualan|upload/.test(name) ? 0.02 : 0.002)) changeShift();
      // at the worst moment: the sale has just been told
      if (/^Struk/.test(name) && luck.chance(0.05)) phone.close();
      if (codeShown && luck.chance(0.05)) scan();
      if (now.unpaid && luck.chance(0.5)) scan(true);
      if (luck.chance(0.004)) {
        note("the phone's clock is moved");
        moveClock(luck.pick([0, hour, -hour, -luck.upTo(5000), -24 * hour]));
      }
    };
    const leave = (is: 'served' | 'gone') => {
      now.is = is;
      note(is === 'served' ? 'the customer leaves with the goods' : 'the customer leaves without anything');
    };

    /** What stands there of saved sales, held against the server's. */
    const readSaved = (text: string) => {
      const [, changed] = /(Perubahan keranjang|Perubahan pembayaran|Pembayaran lain)/.exec(text) ?? [];
      const partly = changed && whose(amountIn(text));
      if (partly) partly.changed = changed === 'Pembayaran lain' ? 'twice' : changed === 'Perubahan keranjang' ? 'cart' : 'payment';
      // she looks in the report, and keeps one of them
      if (partly && partly.changed === 'twice') partly.deleted ??= [];
      const number = phone.reads('Terbilang') ? /PJ\d+/ : /(?<=disimpan: |^Penjualan )PJ\d+/m;
      const no = number.exec(text)?.[0];
      const total = sales().find((sale) => sale.no === no)?.total ?? 0;
      const [, printed] = /^Total\n([\d,]+)/m.exec(text) ?? [];
      if (printed && Number(printed.replaceAll(',', '')) !== total) wrong('misreported', `the receipt of ${no} says ${printed}`);
      const of = no && whose(total);
      if (!no || (of && of.saved === no)) return;
      if (of && of.saved && of.unpaid) return;
      if (!of || of.saved) return wrong(of ? 'doubled' : 'lost', `told ${no} as saved`);
      of.saved = no;
      if (worth && of === cart && of.typed === 1 && of.changed !== 'twice' && (worth !== total) !== (of.changed === 'cart'))
        wrong('misreported', `${no} of ${total}: the cart was worth ${worth}, told ${of.changed ? 'as changed' : 'nothing'}`);
      const paidBy = sales().find((sale) => sale.no === no)!.more!.till!.model.pjjenis;
      if (worth && of === cart && of.typed === 1 && of.way && methods[of.way] !== paidBy && !of.changed && !of.unpaid)
        of.doubt = `${no} is paid by ${paidBy}, and ${of.way} was confirmed last`;
      if (of.is === 'gone' && (of.declined || of.told !== 'open')) wrong('misreported', `${no} is saved, which was told as not saved`);
    };
    /** Reads a message, and puts it away. */
    const readMessage = async (text: string) => {
      const of = whose(amountIn(text)) ?? cart;
      if (of && /mungkin sudah tersimpan/.test(text)) of.told = 'open';
      const isRefused = /belum tersimpan|Proses Gagal ketika submit|Gagal menyimpan penjualan/.test(text);
      // of the try before, whose screen she has left
      const isLate = of?.told === 'open';
      // the other user may have tried before
      if (of && of.by === user && (isRefused || (!isLate && /Shift sudah berganti/.test(text)))) {
        of.told = 'failed';
        of.way = undefined;
        const named = amountIn(text);
        const stored = salesTo(of).find(({ total }) => !named || total === named);
        // the phone can't know yet that a code is paid which the cashier has called unpaid
        if (stored && !of.saved && !of.unpaid) wrong('misreported', `${stored.no} is told as not saved`);
      }
      if (!(await phone.press('Lihat Struk'))) await phone.press('OK');
      // an outage isn't over at once
      if (of?.told === 'failed') await phone.pass(luck.upTo(20_000));
    };

    /** She sells again what isn't in the report while its customer is still there; the others' she leaves to whoever has begun them. */
    const lookUp = async (text: string) => {
      await network.arrive();
      const left = (text.match(named) ?? []).map((sale) => whose(amountIn(sale))!);
      if (left.some((of) => !salesTo(of).length && (of !== now || of.is !== 'here' || of.gave === 'scan'))) return phone.press('Nanti');
      for (const of of left) {
        of.saved ??= salesTo(of)[0]?.no;
        Object.assign(of, { told: undefined, way: undefined });
      }
      return phone.press('Sudah diperiksa');
    };

    const atTill = async (text: string) => {
      worth = Number(/^Bayar ([\d.]+)/m.exec(text)![1]!.replaceAll('.', ''));
      cart = whose(worth);
      const { saved, is, gave, told, notBy } = cart!;
      if (saved && cart!.typed === 1) wrong('misreported', 'a paid sale came back');
      // what a customer has taken along she sells first
      if (network.troubled && is !== 'served' && luck.chance(0.05)) return goHome();
      if (network.troubled && cart === now && is === 'here') {
        if (told === 'open' && luck.chance(0.4)) return leave(gave === 'scan' || luck.chance(0.5) ? 'served' : 'gone');
        if (told === 'failed' && gave !== 'scan' && luck.chance(0.1)) return leave('gone');
        if (luck.chance(told ? 0.3 : 0.1)) {
          fill(true);
          worth = now.totals.at(-1);
        }
      }
      // "begin anew": the same sale is typed again
      const anew = told === 'open' && (is === 'served' || (network.troubled && luck.chance(0.2)));
      const done = saved || is === 'gone' || gave === 'scan' || notBy === user;
      // unless the app closes now, or she has typed it once more, she is asked and hears no more of it
      if (is === 'gone' && (cart!.typed === 1 || told === 'failed')) cart!.declined = true;
      if (done || anew) worth = undefined;
      // nobody can pay yet
      else if (phone.reads(/^(Memuat pengaturan|Pengaturan penjualan belum)/)) return phone.pass(2000);
      await phone.press(!done && !anew ? /^Bayar \d/ : luck.chance(0.3) ? /^Hapus / : 'Batalkan penjualan');
    };
    const atEmptyTill = async () => {
      if (looks >= 0) {
        await phone.pass(3000);
        if (!phone.reads('Keranjang belanja anda kosong')) return;
        looks += 1;
        return signIn();
      }
      // she has read that it is saved, though the app closed on its receipt
      if (now.changed) now.saved ??= salesTo(now)[0]?.no;
      if (now.saved) return;
      // who has paid by her phone waits for the news, or leaves
      if (now.gave === 'scan' && luck.chance(0.2)) return leave('served');
      if (now.gave === 'scan' || !phone.reads(/^Gudang: ./)) return void (await phone.pass(10_000));
      if (now.told === 'open' && luck.chance(0.3)) return leave('served');
      now.typed += 1;
      fill(luck.chance(0.1));
    };
    const pay = async () => {
      if (!cart || cart.saved || cart.gave === 'scan') return phone.press('Kembali');
      if (cart.told && network.troubled && luck.chance(0.2)) return phone.press('Kembali');
      // whoever has left with the goods has left the money, too
      const cash = cart.is === 'served' || !network.troubled;
      if (phone.reads('NON TUNAI')) {
        // the other ways begin with it, too
        chosen = 'TUNAI';
        if (!cash && luck.chance(0.4)) return phone.press('NON TUNAI');
        await phone.press('100.000');
        return phone.press(chosen);
      }
      const way = cash ? 'TUNAI' : luck.pick(['KARTU', 'PIUTANG', 'QRIS', 'QRIS', 'QRIS'] as const);
      // QRIS isn't offered before its settings are there
      if (await phone.press(way)) chosen = way;
      await phone.press(chosen === 'KARTU' ? /^BCA/ : '100.000');
      return phone.press('Bayar');
    };

    const look = async () => {
      const { texts } = phone;
      const text = texts.join('\n');
      note(`reads ${texts.join(' | ').slice(0, 900)}`);
      codeShown = phone.reads(/^Silakan Scan/);
      readSaved(text);
      if (phone.reads('Menu cepat')) return atHome();
      if (phone.reads('Terbilang')) return phone.press('Batal');
      if (phone.reads('Ya, lain')) return phone.press(whose(amountIn(text)) === cart ? 'Tidak, sama' : 'Ya, lain');
      if (phone.reads('Jadi beli?')) return cart?.is === 'gone' ? decline() : phone.press('Jadi beli');
      if (phone.reads('Periksa pembayaran QRIS')) {
        if (cart?.gave === 'scan') return phone.press('Batal');
        if (cart) cart.unpaid = true;
        return phone.press('Ya');
      }
      if (phone.reads('Sudah diperiksa')) return lookUp(text);
      if (
        phone.reads('Belum selesai di akun lain') &&
        now.is === 'here' &&
        text.match(named)?.some((sale) => whose(amountIn(sale)) === now)
      ) {
        if (now.gave !== 'money' || !luck.chance(0.3)) return signIn();
        now.notBy = user;
        return leave('served');
      }
      if (phone.reads('OK')) return readMessage(text);
      // the receipt may take longer than the news
      const busy = () => phone.reads('Memuat') && !phone.reads(/PJ.* sudah tersimpan/);
      if (busy()) {
        if (network.troubled && luck.chance(0.1)) return phone.hurry(busy);
        const offered = phone.reads('Batal');
        if (offered && network.troubled && luck.chance(0.5)) return phone.press('Batal');
        return phone.until(() => !busy() || (!offered && phone.reads('Batal')));
      }
      if (phone.reads('Pergantian Shift')) {
        startShift(books, user === 'budi' ? 1 : 2, office.world.now, 0);
        return phone.press('Batal');
      }
      if (codeShown) {
        // the other user hears of it
        if (looks > 0) looks = 0;
        if (luck.chance(0.6)) scan();
        // its receipt has opened
        if (now.gave === 'scan' && (await phone.until(() => !phone.reads(/^Silakan Scan/), 60_000))) return;
        return (await phone.press('Tutup')) || phone.press('Batal');
      }
      if (phone.reads(/PJ.* sudah tersimpan/)) return (await phone.press('Reload')) || phone.pass(10_000);
      if (phone.reads('Ya')) {
        // what was told of an earlier try no longer counts
        if (phone.reads('Pembayaran QRIS') && cart) cart.told = undefined;
        if (phone.reads('Konfirmasi Penjualan') && cart) Object.assign(cart, { gave: 'money', told: undefined });
        const pays = phone.reads(/^(Pembayaran QRIS|Konfirmasi Penjualan)$/);
        if ((await phone.press('Ya', luck.chance(0.1) ? 2 : 1)) && pays && cart) Object.assign(cart, { way: chosen, by: user });
        if (!network.troubled || !luck.chance(0.05)) return;
        await phone.leaveScreen();
        // whoever leaves that fast may not have asked for a code
        if (cart?.way === 'QRIS') cart.way = undefined;
        return;
      }
      if (phone.reads('Keluar Menu Penjualan')) return phone.press('Batal');
      if (phone.reads('Keranjang belanja anda kosong')) return atEmptyTill();
      if (phone.reads(/pengaturan penjualan/)) return phone.pass(10_000);
      if (phone.reads(/^Bayar \d/)) return atTill(text);
      if (phone.reads('NON TUNAI') || phone.reads('Pilih Jenis Pembayaran')) return pay();
      return phone.press('Kembali');
    };

    await phone.signIn(user, other());
    return {
      begin() {
        now = { totals: [], typed: 0, is: 'here' };
        customers.push(now);
      },
      evening() {
        note('the evening');
        looks = 0;
        moveClock(0);
      },
      open: () => (luck.chance(0.1) ? signIn() : openTill()),
      async act() {
        await look();
        return looks < 0 ? now.saved !== undefined || now.is !== 'here' : looks === 3;
      },
      async check() {
        // whoever still has a code pays it
        try {
          for (;;) note(`a code can still be paid: ${office.do('pay-qris', {})}`);
        } catch {}
        for (const of of customers) {
          // what was late
          if (of.deleted) deleteSales(of);
          const { totals, is, saved } = of;
          const stored = salesTo(of);
          const story = `${totals.join()}: ${is}, told ${saved}, stored ${stored.map(({ no }) => no).join()}`;
          if (stored.length > 1) wrong('doubled', story);
          else if (!stored.length && is !== 'gone') wrong('lost', story);
          else if (stored[0]?.no !== saved) wrong('misreported', story);
          else if (of.doubt && !of.changed) wrong('misreported', of.doubt);
          for (const { no, total, lines } of stored) {
            const sold = lines.reduce((sum, { base }) => sum + base, 0) / strip().sodhasilkonversi!;
            if (sold !== stripsOf(total)) wrong('misreported', `${no} of ${total} took ${sold} strips`);
          }
        }
        const lists = await AsyncStorage.multiGet((await AsyncStorage.getAllKeys()).filter((key) => key.startsWith('pembayaran_')));
        const kept = lists.flatMap(([, list]) => JSON.parse(list!) as Kept[]).filter(({ code }) => !code);
        if (kept.length)
          wrong(
            'misreported',
            `the phone still keeps ${JSON.stringify(kept.map(({ payment, ...one }) => [payment.ts, Object.keys(one)]))}`,
          );
      },
    };
  },
});
