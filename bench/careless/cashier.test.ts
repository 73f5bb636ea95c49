import { realtime } from '@backoffice/cloud/realtime';
import { papersOf } from '@backoffice/world/facts';
import { priceRow } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { openShift, startShift } from '@backoffice/world/shifts';
import { post } from '@backoffice/world/writer';
import { store } from '#/core/store/store';
import { newLine } from '#/sale/cart/lines';

import { careless } from './careless';

const price = 4900;
/** The money in a text: "Penjualan Rp 14.700 pukul 08:15" is 14700. */
const amountIn = (text = '') => Number(/Rp ([\d.]+)/.exec(text)?.[1]?.replaceAll('.', ''));
const named = /Rp [\d.]+ pukul \d\d:\d\d/g;

careless('a cashier', {
  saves: /bayarpenjualan|batal-qris|upload-json/,
  known: /bayarpenjualan/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const item = [...books.items.values()].find(({ obatkode }) => obatkode === 'PCT500')!;
    const line = {
      obatid: item.obatid,
      sodid: 10,
      qty: 90_000,
      base: 90_000,
      price: 0,
      total: 0,
      cost: 400,
      nobatch: 'BARU',
      expired: '2029-01-01',
    };
    post(books, { state: 'booked', at: office.world.now, uid: 1, gudid: 1, total: 0, kind: 'opening', no: 'AWAL', lines: [line] });
    startShift(books, 2, office.world.now, 0);

    let user = 'budi';
    /** Every total that this customer's cart has had: no other one has the same. */
    let totals: number[] = [];
    let strips = 0;
    let before = 0;
    let began = '';
    let scanned = false;
    let told: number | undefined;

    const sales = () => papersOf(books, ['sale']).slice(before);
    const fill = (another: boolean) => {
      if (another) strips = (strips % 20) + 1;
      totals.push(strips * price);
      note(`the cart is worth ${strips * price}`);
      const cart = [newLine(priceRow(books, 1, item), { level: 1, settings: { stgtuslah: 0, stgemba: 0 }, units: [], quantity: strips })];
      store.dispatch({ type: 'PJ_SET_STATE', payload: { cart } });
    };
    const scan = () => {
      const codes = Object.entries((realtime(office).get('tra_penjualan/101') ?? {}) as Record<string, { status: string }>);
      const [ReferenceId] = codes.findLast(([, { status }]) => status !== 'PAID') ?? [];
      if (!ReferenceId || scanned) return;
      try {
        office.do('pay-qris', { ReferenceId });
      } catch {
        return;
      }
      scanned = true;
      note('the customer scans the code');
    };
    const changeShift = () => {
      const open = openShift(books, user === 'budi' ? 1 : 2);
      if (!open) return;
      books.shifts.set(open.shfid, { ...open, shftutup: 'elsewhere' });
      startShift(books, open.uid, open.shfbuka, 0);
      note('the shift is closed elsewhere, another opened');
    };
    /** The other user of this phone. */
    const signIn = async () => {
      user = user === 'budi' ? 'siti' : 'budi';
      note(`${user} signs in`);
      await phone.signIn(user);
      await phone.open('menuTransPenjualanObat');
    };
    network.meanwhile = () => {
      if (network.troubled && luck.chance(0.002)) changeShift();
    };
    await phone.signIn(user);

    return {
      begin() {
        totals = [];
        scanned = false;
        told = undefined;
        before = papersOf(books, ['sale']).length;
        began = office.world.now.slice(11, 16);
      },
      open: () => (luck.chance(0.1) ? signIn() : phone.open('menuTransPenjualanObat')),
      async act() {
        const { texts } = phone;
        note(`reads ${texts.join(' | ').slice(0, 400)}`);
        const said = texts.join().match(named) ?? [];
        /** Whether it says something of this customer's sale. */
        const mine = said.some((sale) => totals.includes(amountIn(sale)) && sale.slice(-5) >= began);
        if (phone.reads('Menu cepat')) {
          await phone.open('menuTransPenjualanObat');
          return false;
        }
        if (phone.reads('Terbilang')) {
          const total = Number(texts[texts.indexOf('Total') + 1]?.replaceAll(',', ''));
          if (totals.includes(total)) told = total;
          await phone.press('Batal');
          return told !== undefined;
        }
        if (phone.reads('Ya, lain')) return !(await phone.press(mine ? 'Tidak, sama' : 'Ya, lain'));
        if (phone.reads('Periksa pembayaran QRIS')) return !(await phone.press(scanned ? 'Batal' : 'Ya'));
        if (phone.reads('Belum selesai di akun lain') && mine) {
          await signIn();
          return false;
        }
        if (phone.reads('Lihat Struk')) return !(await phone.press('Lihat Struk'));
        if (phone.reads('OK')) return !(await phone.press('OK'));
        if (phone.reads('Memuat') && !phone.reads(/sudah tersimpan/)) {
          if (luck.chance(0.1)) await phone.press('Batal');
          else await phone.until(() => !phone.reads('Memuat'));
        } else if (phone.reads('Pergantian Shift')) {
          startShift(books, user === 'budi' ? 1 : 2, office.world.now, 0);
          await phone.press('Batal');
        } else if (phone.reads(/^Silakan Scan/)) {
          if (luck.chance(0.5)) scan();
          if (scanned) await phone.until(() => !phone.reads(/^Silakan Scan/), 60_000);
          else if (!(await phone.press('Tutup'))) await phone.press('Batal');
        } else if (phone.reads(/PJ.* sudah tersimpan/)) {
          told = totals.find((total) => total === amountIn(texts.find((text) => /sudah tersimpan/.test(text))));
          if (told === undefined && !(await phone.press('Reload'))) await phone.pass(10_000);
          return told !== undefined;
        } else if (phone.reads('Konfirmasi Penjualan') || phone.reads('Ya') || phone.reads('Pembayaran QRIS')) {
          await phone.press('Ya', luck.chance(0.1) ? 2 : 1);
        } else if (phone.reads('Keluar Menu Penjualan')) {
          await phone.press('Batal');
        } else if (phone.reads('Keranjang belanja anda kosong')) {
          // who has paid by her phone waits for the news
          if (scanned || !phone.reads(/^Gudang: ./)) await phone.pass(10_000);
          else fill(!totals.length || luck.chance(0.1));
        } else if (phone.reads(/^Bayar \d/) && !totals.length) {
          // the last customer's, who has bought already
          await phone.press('Batalkan penjualan');
        } else if (phone.reads(/^Bayar \d/)) {
          if (network.troubled && luck.chance(0.1)) fill(true);
          await phone.press(/^Bayar \d/);
        } else if (phone.reads('Pembayaran') && !totals.length) {
          await phone.press('Kembali');
        } else if (phone.reads('NON TUNAI')) {
          await phone.press(luck.chance(0.3) ? 'NON TUNAI' : '100.000');
          await phone.press('TUNAI');
        } else if (phone.reads('Pilih Jenis Pembayaran')) {
          if (!(await phone.press('QRIS'))) await phone.press('100.000');
          await phone.press('Bayar');
        } else await phone.press('Kembali');
        return false;
      },
      check() {
        const mine = sales().filter(({ total }) => totals.includes(total));
        const stored = `told ${told}, stored ${mine.map(({ total }) => total).join()}`;
        if (mine.length > 1) wrong('doubled', stored);
        else if (!mine.length) wrong('lost', stored);
        else if (mine[0]!.total !== told) wrong('misreported', stored);
      },
    };
  },
});
