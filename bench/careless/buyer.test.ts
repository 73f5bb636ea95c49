import { always, papersOf, stockOf } from '@backoffice/world/facts';
import { itemOf } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';
import { pickDate } from '#/core/device/pickDate';
import { toCurrency } from '#/core/format/money';

import { careless } from './careless';

jest.mock('#/core/device/pickDate', () => ({ pickDate: jest.fn() }));

const suppliers = { 2: 'PT Medika Distribusi', 3: 'PT Sehat Abadi', 4: 'CV Tirta Husada' };
const warehouses = { 1: 'Gudang Utama', 2: 'Etalase Depan' };
const goods = [1, 2, 3];
const search = 'Cari Barcode/Kode/Nama Obat';
const invoices = 'Ketik No. Faktur/Supplier/Jenis';

type Bought = { qty: number; price: number; sell: number };
/** What the paper on his desk says, and what he will sell the goods for. */
type Invoice = { no: string; supid: number; gudid: number; lines: Map<number, Bought> };

careless('a buyer who changes his mind, and colleagues at the same invoices', {
  saves: /mob-pembelian.(create|.*-pending)/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const nameOf = (obatid: number) => itemOf(books, obatid).obatnama;
    let invoice: Invoice;
    let count = 0;
    let numbers: string[] = [];
    /** What becomes of it with his last press, if that is told as done. */
    let pressed: { status: number; invoice?: Invoice } = { status: 0 };
    /** How he has tried to have it booked. */
    let booked: Invoice[] = [];
    let desk: 'menuPembelianObat' | 'menuVerifikasiPembelian' = 'menuPembelianObat';
    /** In how many lists of stored invoices he has looked for it in vain, one after the other. */
    let missed = 0;
    /** The warehouse that he has read on the invoice since he took it up. */
    let seen = 0;
    /** Where a colleague has put the goods, which he only learns when he takes the invoice up again. */
    let moved = 0;
    /** What he has chosen himself since then. */
    let chosen = 0;
    /** And back again: nobody sees that anything has happened. */
    let wasBack = false;
    let begun = new Date();
    let papers = 0;
    let before: Record<number, Record<number, number>> = {};

    const stock = () =>
      Object.fromEntries(
        goods.map((obatid) => [obatid, { 1: stockOf(books, obatid, 1), 2: stockOf(books, obatid, 2) } as Record<number, number>]),
      );
    const stored = () => papersOf(books, ['purchase'], always, ['draft', 'booked']).filter(({ id }) => id > papers);
    const stated = () =>
      JSON.stringify({ wants: { ...invoice, lines: [...invoice.lines] }, stored: stored().map(({ more, log, ...paper }) => paper) });
    const isStored = ({ no, supid, gudid, lines }: Invoice, withPrices: boolean) => {
      const [paper] = stored();
      const sell = (at: number) => Number(paper!.more!.purchase!.lines[at]!.hrgjual1);
      return (
        paper?.no === no &&
        paper.party === supid &&
        [moved || gudid, moved && chosen, wasBack && gudid].includes(paper.gudid) &&
        paper.lines.length === lines.size &&
        paper.lines.every(({ obatid, qty, price }, at) => {
          const line = lines.get(obatid);
          return line?.qty === qty && line.price === price && (!withPrices || line.sell === sell(at));
        })
      );
    };

    network.meanwhile = (name) => {
      // between the app's last look and its save no phone can know
      if (!network.troubled || !/pembelian.(cek|pending|pilih-pending)$/.test(name) || !luck.chance(0.05)) return;
      const paper = stored().find(({ state }) => state === 'draft');
      if (!paper) return;
      const deed = luck.pick(paper.status === 3 ? (['submits', 'deletes', 'moves'] as const) : (['moves', 'raises'] as const));
      note(`a colleague ${deed} ${paper.no}`);
      if (deed === 'raises') {
        // he verifies another invoice of the same goods
        const item = itemOf(books, paper.lines[0]!.obatid);
        const raised = (unit: typeof item.sold) => ({ ...unit, hrgjual: unit.hrgjual.map((price) => price + 500) as typeof unit.hrgjual });
        const units = item.units.map(raised);
        books.items.set(item.obatid, { ...item, units, sold: units[item.units.indexOf(item.sold)]! });
      } else if (deed === 'submits') post(books, { ...paper, status: 4 });
      else if (deed === 'deletes') {
        moved = 0;
        post(books, { ...paper, state: 'void' });
      } else {
        // moved back, it is as the app knows it
        wasBack = moved !== 0;
        moved = 3 - paper.gudid;
        chosen = 0;
        post(books, { ...paper, gudid: moved });
      }
    };

    const line = (): Bought => ({ qty: 1 + luck.upTo(9), price: 1000 + 100 * luck.upTo(50), sell: 20_000 + 100 * luck.upTo(50) });
    const number = () => {
      count += 1;
      numbers.push(`F${count}`);
      return `F${count}`;
    };
    const changeMind = () => {
      const { lines } = invoice;
      const obatid = luck.pick(goods);
      const what = luck.pick(['number', 'supplier', 'warehouse', 'goods', 'prices'] as const);
      if (what === 'number') invoice.no = number();
      else if (what === 'supplier') invoice.supid = 2 + luck.upTo(3);
      else if (what === 'warehouse') invoice.gudid = 1 + luck.upTo(2);
      else if (what === 'goods' && lines.size > 1 && lines.has(obatid)) lines.delete(obatid);
      else lines.set(obatid, line());
      note(`changes his mind about the ${what}: ${JSON.stringify([invoice, ...lines])}`);
    };

    const answered = async () => {
      await phone.pass(500);
      await phone.until(() => !phone.reads('Loading...') && !phone.reads('Mencari'), 400_000);
    };
    const goTo = async (next: typeof desk) => {
      desk = next;
      note(`goes to ${desk}`);
      await phone.open(desk);
      await answered();
    };
    const otherDesk = () => goTo(desk === 'menuPembelianObat' ? 'menuVerifikasiPembelian' : 'menuPembelianObat');

    /** On the list of stored invoices. True when it is in none of them any more, but in the report of what was bought. */
    async function find(): Promise<boolean> {
      // the list begins with today
      if (begun.getDate() !== new Date().getDate()) {
        jest.mocked(pickDate).mockResolvedValue(begun);
        await phone.press(/^Tanggal Awal/);
        await phone.pass(500);
      }
      if (luck.chance(0.3)) await phone.type(invoices, 'F');
      const listed = async () => {
        await phone.until(() => phone.reads(/^Sudah tidak|^Tidak ada data/) || phone.reads('Coba lagi'), 70_000);
        return numbers.find((one) => phone.reads(one));
      };
      let no = await listed();
      if (phone.reads(/^Tidak ada data/)) {
        // a busy server says the same
        await phone.pull();
        await phone.pass(500);
        no = await listed();
      }
      if (await phone.press('Coba lagi')) return false;
      if (no) {
        await phone.press(no);
        await answered();
        // in place of the one in the cart, which a colleague has changed
        await phone.press('YA');
        await answered();
        missed = 0;
        seen = 0;
        invoice.gudid = moved || invoice.gudid;
        moved = 0;
        wasBack = false;
      } else {
        missed += 1;
        if (missed === 3 && stored().some(({ state }) => state === 'booked')) return true;
        await otherDesk();
      }
      return false;
    }

    const reads = ({ no, supid }: Invoice) => phone.reads(`Faktur : ${no} - ${suppliers[supid as keyof typeof suppliers]}`);
    const readsLine = (obatid: number) => {
      const { qty, price } = invoice.lines.get(obatid)!;
      const at = phone.texts.indexOf(nameOf(obatid));
      const [, amount = '', , , lot] = phone.texts.slice(at);
      return at >= 0 && amount.startsWith(`${qty},00 `) && amount.endsWith(` x ${toCurrency(price, 2)}`) && lot !== '-';
    };
    /** Presses it, and answers the question that follows. */
    const press = async (button: string) => {
      await phone.press(button, luck.chance(0.2) ? 2 : 1);
      await answered();
      await phone.press('YA', luck.chance(0.2) ? 2 : 1);
      await answered();
    };

    /** A purchase that is refused stays as it is. */
    const save = async (button: string, status: number) => {
      pressed = { status, invoice: button === 'TOLAK' ? undefined : { ...invoice, lines: new Map(invoice.lines) } };
      if (status === 1) booked.push(pressed.invoice!);
      missed = 0;
      await press(button);
      // he only cares for the first, which the invoice may have from an earlier try
      const holds = phone.reads(/Harga Jual 1 :/) ? 'PAKAI HARGA FAKTUR' : luck.pick(['PAKAI HARGA SEKARANG', 'PAKAI HARGA FAKTUR']);
      // where only the goods' cost raises prices, there is nothing to choose
      if (!(await phone.press(holds, luck.chance(0.2) ? 2 : 1))) await phone.press('PROSES');
      await answered();
    };

    async function fillInvoice() {
      const { no, supid, gudid } = invoice;
      await phone.type('No. Faktur', no);
      for (const [label, name] of [
        ['Supplier', suppliers[supid as keyof typeof suppliers]],
        ['Gudang', warehouses[gudid as keyof typeof warehouses]],
      ] as const) {
        if (phone.reads(`${label} ${name}`)) continue;
        await phone.press(new RegExp(`^${label} `));
        await phone.until(() => phone.reads(`Pilih ${name}`) || phone.reads('Coba lagi'), 70_000);
        if (!(await phone.press(`Pilih ${name}`))) return;
        if (label === 'Gudang' && moved) chosen = gudid;
      }
      await press('SIMPAN');
      seen = gudid;
    }
    async function fillLine() {
      const obatid = goods.find((one) => phone.reads(nameOf(one)))!;
      const { qty, price } = invoice.lines.get(obatid)!;
      await phone.type('Jumlah', String(qty));
      await phone.type('Harga Beli', String(price));
      await phone.type('No. Batch', 'B1');
      jest.mocked(pickDate).mockResolvedValue(new Date('2029-01-31'));
      await phone.press(/^Tanggal Expired/);
      await press('SIMPAN');
    }
    async function enter() {
      const wanted = [...invoice.lines.keys()];
      const there = goods.filter((obatid) => phone.reads(nameOf(obatid)));
      const missing = wanted.find((obatid) => !there.includes(obatid));
      const tooMuch = there.find((obatid) => !wanted.includes(obatid));
      const other = wanted.find((obatid) => !readsLine(obatid));
      if (phone.reads('LANJUTKAN') && missed < 3 && !reads(invoice)) await phone.press('LANJUTKAN');
      else if (!reads(invoice) || seen !== invoice.gudid) await phone.press(/^Faktur : |^Klik untuk mengisi/);
      else if (missing) {
        await phone.type(search, itemOf(books, missing).barcode);
        await answered();
      } else if (tooMuch) await press(`Hapus ${nameOf(tooMuch)}`);
      else if (other) {
        await phone.press(nameOf(other));
        await answered();
      } else if (luck.chance(0.3)) await save('SIMPAN', 3);
      else await save('AJUKAN VERIFIKASI', 4);
    }

    async function verify() {
      if (await phone.press('Klik untuk memilih faktur')) return;
      const fits =
        reads(invoice) && goods.every((obatid) => (invoice.lines.has(obatid) ? readsLine(obatid) : !phone.reads(nameOf(obatid))));
      if (fits && !seen) {
        await phone.press(/^Faktur : /);
        await phone.pass(500);
        seen = phone.reads(warehouses[1]) ? 1 : 2;
        await phone.press('Kembali');
        return phone.pass(500);
      }
      if (!fits || seen !== invoice.gudid) return save('TOLAK', 3);
      for (const [obatid, { sell }] of invoice.lines) {
        await phone.press(`Ubah Harga Jual ${nameOf(obatid)}`);
        await phone.type('Harga Jual 1', String(sell));
        await phone.press(`Ubah Harga Jual ${nameOf(obatid)}`);
      }
      return save('PROSES VERIFIKASI', 1);
    }

    /** He is told that it's done. True when nothing is left to do. */
    async function believe(): Promise<boolean> {
      const { status, invoice: sent } = pressed;
      // another message may have covered this one: then he reads it again
      if (!status) return false;
      pressed = { status: 0 };
      const [paper, second] = stored();
      if (second) wrong('doubled', stated());
      else if (paper?.status !== status || (sent && !isStored(sent, status === 1))) wrong('lost', `${JSON.stringify(sent)} ${stated()}`);
      if (status === 1) booked = [sent!];
      else await goTo(status === 3 ? 'menuPembelianObat' : 'menuVerifikasiPembelian');
      return status === 1;
    }

    /** The next step. True when nothing is left to do. */
    async function goOn(): Promise<boolean> {
      if (phone.reads('OK')) {
        const said = phone.texts.join(' | ');
        note(`reads ${said}`);
        await phone.press('OK');
        await phone.pass(500);
        if (/Pembelian .*berhasil/.test(said)) return believe();
        if (/sudah (diproses|digunakan|pernah digunakan)/.test(said)) {
          missed = 0;
          await otherDesk();
        } else if (!/berhasil|pilih kembali/.test(said)) {
          if (luck.chance(0.3)) changeMind();
          // an outage takes minutes
          await phone.pass(luck.upTo(60_000));
        }
      } else if (phone.reads(invoices)) return find();
      else if (phone.reads(' Detail Pembelian') && phone.reads('SIMPAN')) await fillInvoice();
      else if (phone.reads(/Detail Obat$/)) await fillLine();
      else if (phone.reads('Pembelian Obat')) await enter();
      else if (phone.reads('Verifikasi Pembelian')) await verify();
      else if (!(await phone.press('TIDAK'))) await phone.press('Kembali');
      return false;
    }

    await phone.signIn('budi');
    return {
      begin() {
        invoice = { no: number(), supid: 2 + luck.upTo(3), gudid: 1 + luck.upTo(2), lines: new Map([[luck.pick(goods), line()]]) };
        invoice.lines.set(luck.pick(goods), line());
        numbers = [invoice.no];
        booked = [];
        missed = 3;
        seen = 0;
        moved = 0;
        wasBack = false;
        begun = new Date();
        papers = books.papers.size;
        before = stock();
        note(`has ${stated()}`);
      },
      open: () => goTo(desk),
      async act() {
        for (let steps = 0; steps < 5; steps++) if (await goOn()) return true;
        return false;
      },
      check() {
        const [paper, ...more] = stored();
        if (more.length) return wrong('doubled', stated());
        if (paper?.state !== 'booked') return wrong('lost', stated());
        if (!booked.some((one) => isStored(one, true))) return wrong('misreported', stated());
        for (const { obatid, base } of paper.lines) before[obatid]![paper.gudid]! += base;
        if (JSON.stringify(stock()) !== JSON.stringify(before)) wrong('misreported', `the stock ${stated()}`);
      },
    };
  },
});
