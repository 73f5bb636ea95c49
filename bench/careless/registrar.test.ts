import { booksAt } from '@backoffice/world/outlets';
import type { RouteName } from '#/core/navigation/types';
import { store } from '#/core/store/store';

import { careless } from './careless';

type Kind = { screen: RouteName; /** Leads to the form. */ way: string[]; rows: () => string[]; fill?: () => Promise<unknown> };

careless('a clerk who adds customers, doctors, suppliers and warehouses', {
  // whoever closes the app begins anew without looking
  closes: 0,
  saves: /regrm|cekCustomrm|RegV2|ap(supplier|gudang).create/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const kinds: Kind[] = [
      {
        screen: 'menuTransPenjualanObat',
        way: ['Pilih Pelanggan', 'Tambah'],
        rows: () => [...books.customers.values()].map(({ pasnama }) => pasnama),
        fill: async () => {
          await phone.type('No. WA', '081234567890');
          await phone.type('Umur', '30');
          await phone.press('Perempuan');
        },
      },
      {
        screen: 'menuTransPenjualanObat',
        way: ['Pilih Dokter', 'Tambah'],
        rows: () => [...books.doctors.values()].map(({ doknama }) => doknama),
      },
      {
        screen: 'menuPembelianCariSupplier',
        way: ['Tambah Supplier'],
        rows: () => [...books.suppliers.values()].map(({ supnama }) => supnama),
      },
      {
        screen: 'menuPembelianCariGudang',
        way: ['Tambah Gudang'],
        rows: () => [...books.warehouses.values()].map(({ gudnama }) => gudnama),
      },
    ];
    let count = 0;
    let kind: Kind;
    let before: string[];
    let names: string[];
    let told: string | undefined;
    // customers may share their names
    const another = () => names.push(kind.fill && luck.chance(0.3) ? luck.pick(before) : `Nama ${(count += 1)}`);

    await phone.signIn('budi');
    return {
      begin() {
        kind = luck.pick(kinds);
        before = kind.rows();
        names = [];
        another();
        told = undefined;
        phone.isOpen = false;
        note([kind.screen, ...kind.way].join(', '));
      },
      async open() {
        // the till has long been open
        network.troubled = false;
        await phone.open(kind.screen);
        await phone.pass(5000);
        for (const step of kind.way) await phone.press(step);
        network.troubled = true;
      },
      async act() {
        await phone.until(() => !phone.spins && !phone.reads(/^(Loading|Memuat)/), 200_000);
        if (phone.reads('OK')) {
          const said = phone.texts.join('\n');
          note(`reads ${said}`);
          told =
            names.find((name) => said.includes(`"${name}" sudah tersimpan`)) ?? (said.includes('berhasil ditambah') ? names.at(-1) : told);
          await phone.press('OK');
          // none was proposed, and somebody else has none, too
          await phone.pass(500);
          if (/^Kode .*sudah digunakan/m.test(said)) await phone.type('Kode', `K${(count += 1)}`);
        } else if (await phone.press(/^(Ya|Iya)$/i)) await phone.pass(500);
        else if (phone.reads('SIMPAN')) {
          if (luck.chance(0.2)) another();
          await phone.type('Nama', names.at(-1)!);
          await kind.fill?.();
          await phone.press('SIMPAN', luck.chance(0.2) ? 2 : 1);
        } else {
          // the till names whom it sells to
          told ??= names.find((name) => phone.reads(name));
          if (told) return true;
          note(`reads ${phone.texts.join(' | ')}`);
        }
        await phone.pass(500);
        return false;
      },
      check() {
        const known = [...before];
        const fresh = kind.rows().filter((name) => !known.includes(name) || !known.splice(known.indexOf(name), 1).length);
        const story = `told ${told}, there is ${fresh.join(' and ') || 'nothing new'}`;
        if (fresh.length > 1) wrong('doubled', story);
        else if (fresh[0] !== told) wrong(fresh.length ? 'misreported' : 'lost', story);
        else if (kind.fill) {
          const { pasid } = store.getState().transaksipenjualanReducer.detail;
          if (Number(pasid) !== [...books.customers.keys()].at(-1)) wrong('misreported', `the sale has a namesake, ${story}`);
        }
      },
    };
  },
});
