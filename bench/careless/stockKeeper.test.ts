import { settingsOf } from '@backoffice/sale/settings';
import { batchesOf, left } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { careless } from './careless';

const store = { obatid: 1, gudid: 3 };
const barcode = '8991234000001';

careless('a stock keeper who counts beside sales and a colleague', {
  saves: /stokOpnamebatchv2/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const paper = { state: 'booked', at: office.world.now, uid: 1, gudid: store.gudid, total: 0 } as const;
    const batches = () => batchesOf(books, store);
    const book = () => new Map(batches().map((batch) => [batch.nobatch, left(batch)]));

    // a warehouse with three batches; what lies there isn't what the books say
    for (const warehouse of books.warehouses.values()) books.warehouses.set(warehouse.gudid, { ...warehouse, guddefault: 0 });
    books.warehouses.set(store.gudid, { gudid: store.gudid, gudkode: 'GD03', gudnama: 'Lemari Baru', guddefault: 1 });
    const batch = { obatid: 1, sodid: 10, qty: 200, base: 200, price: 0, total: 0, cost: 400 };
    post(books, {
      ...paper,
      kind: 'opening',
      no: 'AWAL',
      lines: ['LAMA', 'BARU'].map((nobatch) => ({ ...batch, nobatch, expired: '2028-01-01' })),
    });
    const shelf = book();
    // the fields begin with a zero
    if (luck.chance(0.5)) settingsOf(office.world, '101').features.push(118);
    /** What he has typed since the item was found. */
    const typed = new Set<string>();

    /** Whether anybody else has changed the stock since this count began. */
    let touched: 'sold' | 'counted' | false = false;
    let sold = 0;
    const sell = () => {
      touched = 'sold';
      sold += 1;
      const before = book();
      post(books, { ...paper, kind: 'sale', no: 'PJ', lines: [{ obatid: 1, sodid: 10, qty: 1, base: 1, price: 500, total: 500 }] });
      for (const [name, stock] of book()) shelf.set(name, shelf.get(name)! - (before.get(name)! - stock));
      note('one tablet is sold');
    };
    const countBesides = () => {
      touched = 'counted';
      const counted = batches().map(({ mshid, nobatch }) => ({
        obatid: 1,
        mshid,
        sodid: 0,
        qty: 0,
        price: 0,
        total: 0,
        base: shelf.get(nobatch)!,
      }));
      post(books, { ...paper, kind: 'count', no: '', lines: counted });
      note('a colleague counts, too');
    };
    // the server books differences: of a count in the second between its check and its saving no phone can know
    let checked = false;
    // whoever sells just what was missing makes the stock as if its count had arrived, or just what was found as if it hadn't; and a sale
    // beside another count can bring it back to what it was
    let found = '';
    const misses = () =>
      [...book()]
        .map(([name, stock]) => stock - shelf.get(name)!)
        .filter(Boolean)
        .join();
    network.meanwhile = (name) => {
      if (network.troubled && luck.chance(0.03) && touched !== 'counted' && ![misses(), -found].map(Number).includes(sold + 1)) sell();
      if (network.troubled && !checked && luck.chance(0.01) && touched !== 'sold') countBesides();
      checked = name === 'utilitasGroupbatchv2' || (checked && !/stokOpname|Groupbatch/.test(name));
    };

    await phone.signIn('budi');
    const agrees = () => [...book()].every(([name, stock]) => stock === shelf.get(name));
    const stated = () => `books ${JSON.stringify([...book()])}, shelf ${JSON.stringify([...shelf])}`;
    return {
      begin() {
        touched = false;
        sold = 0;
        for (const [name, stock] of shelf) shelf.set(name, Math.max(0, stock + luck.upTo(9) - 5));
        found = misses();
      },
      open: () => phone.open('menuStokopnamebatch'),
      async act() {
        // the first count after a start asks for the warehouse
        if (phone.reads('Cari Nama Gudang') && (await phone.press('Lemari Baru'))) return false;
        // what the last count was told has been read
        if ((await phone.press('OK')) || (await phone.press('Ok'))) return false;
        if (!phone.reads(/^Stok Nyata/)) {
          typed.clear();
          await phone.type('Ketik Barcode / Nama Obat', barcode);
          await phone.until(() => phone.reads(/^Stok Nyata/) || phone.reads('Coba lagi'), 70_000);
          await phone.press('Coba lagi');
          return false;
        }
        for (const [name, found] of shelf) {
          const field = `Stok Nyata ${name} Tablet`;
          // what still stands there he doesn't count again
          const stands = /^\d/.test(phone.texts[phone.texts.indexOf(field) + 1] ?? '');
          if (typed.has(name) && stands) continue;
          typed.add(name);
          for (const unit of ['Box', 'Strip']) await phone.type(`Stok Nyata ${name} ${unit}`, '0');
          await phone.type(field, String(found));
        }
        await phone.press('Proses', luck.chance(0.2) ? 2 : 1);
        await phone.until(() => !phone.reads('Loading') && (phone.reads('OK') || phone.reads('Ok')));
        note(`reads ${phone.texts.slice(-3).join(' | ')}, ${stated()}`);
        if (!touched && phone.reads(/^Stok obat berubah/)) wrong('misreported', "his own count is told as somebody else's");
        return phone.reads(/tersimpan$|berhasil disimpan/);
      },
      check: () => {
        if (!agrees()) wrong('lost', stated());
      },
    };
  },
});
