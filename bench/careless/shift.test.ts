import { booksAt } from '@backoffice/world/outlets';
import { openShift } from '@backoffice/world/shifts';

import { careless } from './careless';

careless('a cashier who opens her shift, counts its cash and hands it over', {
  saves: /post(Buka|Tutup)Shift/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const books = booksAt(office.world, '101');
    const open = () => openShift(books, 1);

    let before: ReturnType<typeof open>;
    let count = 0;
    let cash = 0;
    let successor = '';
    /** What she has been told: the cash of the opened shift, or what she has sent of the closed one. */
    let told: string | undefined;
    let sent: string[] = [];
    let counted = false;
    let refused = false;
    const amountIn = (text: string) => Number(/Saldo Awal ([\d.]+)/.exec(text)?.[1]?.replaceAll('.', ''));

    await phone.signIn('budi');
    return {
      begin() {
        before = open();
        cash = 1000 * (1 + luck.upTo(900));
        successor = `Nama ${(count += 1)}`;
        [told, sent, counted, refused] = [undefined, [], false, false];
        phone.isOpen = false;
        note(before ? 'closes the shift' : 'opens a shift');
      },
      open: () => phone.open('menuGantishift'),
      async act() {
        await phone.until(() => !phone.spins && !phone.reads(/^(Loading|Memuat)/), 200_000);
        if (phone.reads(/^(ok|coba lagi)$/i)) {
          const said = phone.texts.join('\n');
          note(`reads ${said}`);
          if (amountIn(said) && /sudah tersimpan/.test(said)) told = String(amountIn(said));
          else if (phone.reads('OK')) refused = true;
          await phone.press(/^(ok|coba lagi)$/i);
        } else if (await phone.press(/^ya$/i)) await phone.pass(500);
        else if (phone.reads('Buka Shift')) {
          // closed before the app was, or before a refusal led away: she can't tell with which of it
          if (before && !network.troubled) return true;
          // a busy server says the same
          if (before) {
            await phone.open('menuGantishift');
            return false;
          }
          refused = false;
          if (luck.chance(0.2)) cash += 1000;
          await phone.type('Saldo Awal', String(cash));
          await phone.press('Simpan', luck.chance(0.2) ? 2 : 1);
        } else if (phone.reads('Tutup Shift') && !before) {
          // she finds it open
          told = String(open()?.shfawal);
          return true;
        } else if (phone.reads('Laporan Tutup Shift') || (counted && phone.reads('Kembali') && !phone.reads('Proses'))) {
          told = sent.at(-1);
          return true;
        } else if (phone.reads('Di Serahkan Kepada') || phone.reads(/^Selisih Saldo/)) {
          counted = true;
          await phone.type('Nama', successor);
          sent.push(`${cash} ${successor}`);
          await phone.press('Proses', luck.chance(0.2) ? 2 : 1);
        } else if (phone.reads('Saldo Kasir')) {
          if (luck.chance(0.2)) cash += 1000;
          sent.push(`${cash}`);
          await phone.type('Saldo Kasir', String(cash));
          await phone.press('Proses', luck.chance(0.2) ? 2 : 1);
        } else if (before || refused) await phone.open('menuGantishift');
        else {
          // the dashboard: the shift is open
          told ??= String(cash);
          return true;
        }
        await phone.pass(500);
        return false;
      },
      check() {
        const now = open();
        if (!before) {
          if (!now) wrong('lost', `told ${told} as opened`);
          else if (String(now.shfawal) !== told) wrong('misreported', `told ${told}, opened with ${now.shfawal}`);
          return;
        }
        const { shftutup, shfakhir, shfuser } = books.shifts.get(before.shfid)!;
        const story = `told ${told}, is ${shfakhir} ${shfuser}`;
        if (!shftutup) wrong('lost', story);
        else if (!(told ? [told] : sent).includes([shfakhir, shfuser].filter(Boolean).join(' '))) wrong('misreported', story);
      },
    };
  },
});
