import { batchesOf, papersOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { openShift, startShift } from '@backoffice/world/shifts';
import { post } from '@backoffice/world/writer';
import { readAmount } from '#/core/format/numbers';
import { store } from '#/core/store/store';
import { constrctInRacikanCart } from '#/sale/cart/keys';
import { isHead, isInMixture, isMixtureHead } from '#/sale/cart/lines';
import type { CartLine } from '#/sale/types';

import { careless } from './careless';

type Sold = { obatid: unknown; sodid: unknown; qty: number };
/** What a customer gets, in whatever order it was put together. */
const goods = (lines: readonly Sold[]) =>
  lines
    .map(({ obatid, sodid, qty }) => `${Number(qty.toFixed(3))} x ${String(obatid)}/${String(sodid)}`)
    .sort()
    .join(', ');

/** A mixture's parts are there for each unit of it. */
const inCart = (cart: readonly CartLine[]): Sold[] =>
  cart
    .filter((line) => !isHead(line))
    .map((line) => {
      const head =
        isInMixture(line) && cart.find((one) => isMixtureHead(one) && constrctInRacikanCart(one) === constrctInRacikanCart(line));
      return { obatid: line.obatid, sodid: line.sodid, qty: readAmount(line.pjjumlah) * (head ? readAmount(head.pjjumlah) : 1) };
    });

const templates = ['Puyer Batuk Pilek Anak', 'Puyer Demam', 'Kapsul Radang', 'Paket Obat Perjalanan'];

careless('a pharmacist who makes mixtures and prescriptions', {
  saves: /bayarpenjualan|batal-qris|upload-json/,
  known: /bayarpenjualan/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const paper = { state: 'booked', at: office.world.now, uid: 1, gudid: 1, total: 0 } as const;
    const parts = ['PCT500', 'VITC500', 'AMX500', 'ANTDOEN'].map((code) =>
      [...books.items.values()].find(({ obatkode }) => obatkode === code)!,
    );
    const refill = (obatid: number) =>
      post(books, {
        ...paper,
        kind: 'opening',
        no: 'AWAL',
        lines: [
          {
            obatid,
            sodid: 10,
            qty: 90_000,
            base: 90_000,
            price: 0,
            total: 0,
            cost: 400,
            nobatch: `B${books.papers.size}`,
            expired: '2029-01-01',
          },
        ],
      });
    parts.forEach(({ obatid }) => refill(obatid));

    /** Which part is sold out. */
    let out: number | undefined;
    const sellOut = (obatid: number | undefined) => {
      if (out === obatid) return;
      if (out) refill(out);
      out = obatid;
      if (obatid === undefined) return note('the part is back');
      const counted = { obatid, sodid: 0, qty: 0, price: 0, total: 0, base: 0 };
      post(books, {
        ...paper,
        kind: 'count',
        no: '',
        lines: batchesOf(books, { obatid, gudid: 1 }).map(({ mshid }) => ({ ...counted, mshid })),
      });
      note(`${obatid} is sold out elsewhere`);
    };
    network.meanwhile = () => {
      if (!network.troubled) return sellOut(undefined);
      if (luck.chance(out ? 0.05 : 0.01)) sellOut(out ? undefined : luck.pick(parts).obatid);
      phone.hasRoom(!luck.chance(0.005));
    };

    let before = 0;
    const sales = () => papersOf(books, ['sale']).slice(before);
    /** What was confirmed, and what the till said that it comes to. */
    let confirmed: string[] = [];
    let worth = '';
    let saved: string | undefined;
    let changed = false;
    let fixed = 0;
    /** What was last to be paid. It may leave the till, and comes back as it was then, or when it was written down. */
    let held: string | undefined;
    const cart = () => store.getState().transaksipenjualanReducer.cart;

    const read = (text: string): void => {
      if (/Perubahan (keranjang|pembayaran)/.test(text)) changed = true;
      const number = phone.reads('Terbilang') ? /PJ\d+/ : /(?<=disimpan: |^Penjualan )PJ\d+/m;
      const no = number.exec(text)?.[0];
      if (!no) return;
      const sale = sales().find((one) => one.no === no);
      // of the customer before
      if (!sale && papersOf(books, ['sale']).some((one) => one.no === no)) return;
      if (!sale) return wrong('lost', `told ${no} as saved`);
      const [, printed] = /^Total\n([\d,]+)/m.exec(text) ?? [];
      if (printed && Number(printed.replaceAll(',', '')) !== sale.total) wrong('misreported', `the receipt of ${no} says ${printed}`);
      if (saved && saved !== no) wrong('doubled', `told ${no} and ${saved}`);
      saved = no;
    };
    const inMixture = async () => {
      const named = phone.texts.filter((text) => /^Hapus /.test(text));
      // a part more, less or none of it
      if (named.length > 1 && fixed < 3 && luck.chance(0.4)) {
        fixed += 1;
        const part = luck.pick(named).slice(6);
        return phone.press(`${luck.pick(['Tambah', 'Kurangi', 'Hapus'])} ${part}`);
      }
      return (await phone.press(/^Simpan /)) || phone.press('Kembali');
    };
    const act = async () => {
      const text = phone.texts.join('\n');
      note(`reads ${phone.texts.join(' | ').slice(0, 700)}`);
      read(text);
      if (phone.reads('Menu cepat')) return phone.open('menuTransPenjualanObat');
      if (phone.reads('Terbilang')) return phone.press('Batal');
      if (phone.reads('Ya, lain')) return phone.press('Tidak, sama');
      if (phone.reads('Jadi beli?')) return phone.press('Jadi beli');
      // nobody scans a code here
      if (phone.reads('Periksa pembayaran QRIS')) return phone.press('Ya');
      if (phone.reads('OK')) {
        return (await phone.press('Lihat Struk')) || phone.press('OK');
      }
      if (phone.reads(/^Silakan Scan/)) {
        if (network.troubled && luck.chance(0.3)) phone.close();
        return (await phone.press('Tutup')) || phone.press('Batal');
      }
      const busy = () => phone.reads('Memuat') && !phone.reads(/PJ.* sudah tersimpan/);
      if (busy()) {
        const offered = phone.reads('Batal');
        if (offered && network.troubled && luck.chance(0.5)) return phone.press('Batal');
        return phone.until(() => !busy() || (!offered && phone.reads('Batal')));
      }
      if (phone.reads('Pergantian Shift')) {
        if (!openShift(books, 1)) startShift(books, 1, office.world.now, 0);
        return phone.press('Batal');
      }
      if (phone.reads(/PJ.* sudah tersimpan/)) return (await phone.press('Reload')) || phone.pass(10_000);
      if (phone.reads('Keluar Menu Penjualan')) return phone.press('Batal');
      if (phone.reads('Ya')) {
        if (phone.reads(/^(Pembayaran QRIS|Konfirmasi Penjualan)$/)) {
          held = `${worth}: ${goods(inCart(cart()))}`;
          confirmed.push(held);
        }
        return phone.press('Ya', luck.chance(0.1) ? 2 : 1);
      }
      if (phone.reads(/^Simpan \d/)) return inMixture();
      if (phone.reads('Gagal menginisialisai domain!')) return phone.press('Kembali');
      if (phone.reads('Cari Kode / Nama / Kategori Racikan')) {
        // one of it is there already
        if (phone.reads(/^Kurangi /)) await phone.press(/^Buka /);
        else if (await phone.press(/^Tambah (Puyer|Kapsul|Paket)/))
          return phone.until(() => phone.reads('OK') || !phone.reads('Cari Kode / Nama / Kategori Racikan'), 60_000);
        else await phone.type('Cari Kode / Nama / Kategori Racikan', luck.pick(templates));
        return phone.pass(1000);
      }
      if (phone.reads('Keranjang racikan')) return phone.press('Cari');
      if (phone.reads('Keranjang resep')) return phone.press('Racikan');
      if (phone.reads('Keranjang belanja anda kosong')) {
        if (saved) return false;
        if (!phone.reads(/^Gudang: ./)) return phone.pass(5000);
        [fixed, held] = [0, undefined];
        return phone.press(luck.chance(0.7) ? 'Racikan' : 'Resep');
      }
      if (phone.reads(/engaturan penjualan/)) return phone.pass(5000);
      if (phone.reads(/^Bayar \d/)) {
        if (saved) wrong('misreported', 'a paid sale came back');
        worth = /^Bayar ([\d.]+)/m.exec(text)![1]!.replaceAll('.', '');
        const is = `${worth}: ${goods(inCart(cart()))}`;
        if (held && !confirmed.includes(is)) wrong('misreported', `${held} came back as ${is}`);
        held = undefined;
        const heads = phone.texts.filter((one) => /^Ubah /.test(one));
        const wish = network.troubled ? luck.upTo(100) : 99;
        if (wish < 8) return phone.press('Racikan');
        if (wish < 20 && heads.length) {
          fixed = 0;
          return phone.press(luck.pick(heads));
        }
        if (wish < 24) return phone.press('Batalkan penjualan');
        // a part is missing
        if (!network.troubled && cart().length > 40) return phone.press('Batalkan penjualan');
        return phone.press(/^Bayar \d/);
      }
      if (phone.reads('NON TUNAI') && network.troubled && luck.chance(0.4)) return phone.press('NON TUNAI');
      if (phone.reads('Pilih Jenis Pembayaran')) {
        const way = network.troubled ? 'QRIS' : 'TUNAI';
        if ((await phone.press(way)) && way === 'TUNAI') await phone.press('100.000');
        return phone.press('Bayar');
      }
      if (phone.reads('NON TUNAI')) {
        await phone.press('100.000');
        return phone.press('TUNAI');
      }
      return phone.press('Kembali');
    };

    await phone.signIn('budi');
    return {
      begin() {
        before = papersOf(books, ['sale']).length;
        [confirmed, worth, saved, changed, held] = [[], '', undefined, false, undefined];
      },
      open: () => phone.open('menuTransPenjualanObat'),
      async act() {
        await act();
        return saved !== undefined && phone.reads('Keranjang belanja anda kosong');
      },
      check() {
        const stored = sales();
        const [sale] = stored;
        const story = `told ${saved}, stored ${stored.map(({ no }) => no).join()}, confirmed ${confirmed.join(' | ')}`;
        if (!sale) return wrong('lost', story);
        if (stored.length > 1) return wrong('doubled', story);
        if (sale.no !== saved) return wrong('misreported', story);
        const is = `${sale.total}: ${goods(sale.lines)}`;
        if (!confirmed.includes(is) || (confirmed.at(-1) !== is && !changed)) wrong('misreported', `is ${is}, ${story}`);
      },
    };
  },
});
