import { accounts, usedNumbers } from '@backoffice/wallet/accounts';
import { setBalance } from '@backoffice/world/balance';
import { cash } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import { careless } from './careless';

const wallet = 21;
const banks = ['PT. BANK CENTRAL ASIA TBK.', 'PT. BANK MANDIRI (PERSERO) TBK.'];
const rupiah = (amount: number) => `Rp ${amount.toLocaleString('id-ID')},00`;

careless('an owner who has his wallet paid out, and changes the bank account for it', {
  // any refusal but its own would say that money is on its way
  sure: /penarikanDompiCek/,
  saves: /penarikanDompi(ReqOtp|Create)|bank(ReqOtp|insertV3|updateV3|delete)/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const { world } = office;
    const books = booksAt(world, '101');
    const saldo = () => cash(books).get(wallet)!;
    const move = (amount: number) => {
      setBalance(world, wallet, saldo() + amount);
      note(`the wallet changes by ${amount}`);
    };
    const payouts = () => books.payments.filter(({ akid, paper }) => akid === wallet && books.papers.get(paper)!.kind === 'transfer');
    const mine = () => accounts(world).map(({ banknama, banknorek, bankcabang }) => ({ banknama, banknorek, bankcabang }));

    const account = { banknama: '', banknorek: '', bankcabang: '' };
    let amount = 0;
    const due = { account: true, payout: true };
    let deletes = false;
    let before = 0;
    /** What he typed a code for, and what the receipt says. */
    let tried: string[] = [];
    let receipt: string | undefined;

    const otherAccount = () => {
      due.account = true;
      const banknorek = `13700${10_000 + luck.upTo(90_000)}`;
      Object.assign(account, { banknama: luck.pick(banks), banknorek, bankcabang: luck.pick(['', 'Sleman', 'Bantul']) });
    };
    // no two differ by the fee
    const otherAmount = () => (amount = 55_000 + 3000 * luck.upTo(33));
    const masked = () => `******${account.banknorek.slice(-4)}`;
    network.meanwhile = () => {
      if (luck.chance(0.05)) office.do('paid-out', { username: 'budi' });
      if (network.troubled && luck.chance(0.02)) move(saldo() < 200_000 || luck.chance(0.5) ? 20_000 : -60_000);
    };

    const loaded = () => phone.until(() => !phone.reads(/^Loading/), 200_000);
    const typeCode = async (field: string) => {
      const right = office.do('mailed-code', { username: 'budi' }) as string | undefined;
      await phone.type(field, right && !luck.chance(0.1) ? right : '000000');
      await phone.press('Verifikasi', luck.chance(0.2) ? 2 : 1);
      await loaded();
    };
    const choose = async (label: string, name: string | RegExp) => {
      await phone.press(new RegExp(`^${label} `));
      await phone.until(() => phone.reads(name) || phone.reads('Coba lagi'), 70_000);
      const isThere = await phone.press(name);
      if (!isThere) await phone.press('Tutup');
      await phone.pass(500);
      return isThere;
    };

    async function verifyAccount() {
      if (luck.chance(0.15)) return void (await phone.press('Kembali'));
      await typeCode('Masukkan OTP');
      if (!phone.reads('Pengaturan Bank')) return;
      const isMade = deletes ? !mine().length : JSON.stringify(mine()) === JSON.stringify([account]);
      if (!isMade) wrong('misreported', `told as saved: ${deletes ? 'nothing' : JSON.stringify(account)}, is ${JSON.stringify(mine())}`);
      due.account = deletes;
    }
    async function fillAccount() {
      if (luck.chance(0.2)) otherAccount();
      if (!phone.reads(`Nama Bank ${account.banknama}`) && !(await choose('Nama Bank', account.banknama))) return;
      await phone.type('Cabang Bank', account.bankcabang);
      await phone.type('Nomor Rekening', account.banknorek);
      if (phone.reads(/^Akun Silakan/) && !(await choose('Akun', /^Mandiri/))) return;
      deletes = false;
      await phone.press('Simpan', luck.chance(0.2) ? 2 : 1);
      await phone.until(() => !phone.reads('Simpan'), 70_000);
    }
    async function openAccount() {
      await phone.until(() => phone.reads(/^Ubah /) || phone.reads('Tambah Akun') || phone.reads('Coba lagi'), 70_000);
      if (luck.chance(0.1) && (await phone.press(/^Hapus /))) {
        deletes = true;
        await phone.press('Ya');
      } else if (!(await phone.press('Coba lagi')) && !(await phone.press(/^Ubah /))) await phone.press('Tambah Akun');
    }
    async function fillAmount() {
      if (luck.chance(0.1)) otherAmount();
      // no, it has to go to another account
      if (network.troubled && luck.chance(0.1)) return otherAccount();
      // he has chosen it before, and doesn't look whether it's still the same
      const isChosen = phone.reads(luck.chance(0.5) ? /\*\d{4}$/ : new RegExp(`\\*${account.banknorek.slice(-4)}$`));
      if (!isChosen) {
        await phone.press(/^Tarik saldo dari Dompi ke/);
        await phone.until(() => phone.reads(masked()) || phone.reads('Coba lagi'), 70_000);
        if (!(await phone.press(masked()))) await phone.press('Kembali');
        return;
      }
      await phone.type('Jumlah Penarikan Dana', String(amount * 100));
      // the field takes no more than there is
      if (!phone.reads(`${amount.toLocaleString('id-ID')},00`)) return void otherAmount();
      if (!(await phone.press('Coba lagi'))) await phone.press('Lanjutkan');
    }
    /** After a lost answer he looks whether it is there: the bank may have carried it out by now. */
    async function openPayout() {
      if (tried.length) {
        await phone.until(() => phone.reads(/^(Sudah tidak ada data\.|Tidak ada Data|Coba lagi)$/), 70_000);
        if (await phone.press('Coba lagi')) return;
        // a busy server says the same
        if (phone.reads('Tidak ada Data')) return phone.pull();
        const isThere = payouts().some(({ paper }, index) => index >= before && phone.reads(books.papers.get(paper)!.no));
        if (isThere) return void (due.payout = false);
      }
      await phone.press('Penarikan', 1, 'button');
    }
    async function verifyPayout() {
      // no, rather another amount
      if (tried.length && luck.chance(0.2)) return void ((await phone.press('Kembali')) && (await phone.press('Kembali')) && otherAmount());
      tried.push(`${amount} ${account.banknorek}`);
      await typeCode('Masukkan Kode Verifikasi');
    }

    accounts(world).splice(0);
    await phone.signIn('budi');
    const stated = () =>
      JSON.stringify({ tried, receipt, paid: payouts().slice(before), numbers: [...usedNumbers(world)], accounts: mine() });
    return {
      begin() {
        office.do('paid-out', { username: 'budi' });
        usedNumbers(world).clear();
        move(Math.max(1000, 300_000 - saldo()));
        if (!mine().length || luck.chance(0.5)) otherAccount();
        otherAmount();
        before = payouts().length;
        [tried, receipt, due.payout] = [[], undefined, true];
      },
      open: () => phone.open(due.account ? 'menuBank' : 'menuDompiRiwayat'),
      async act() {
        await loaded();
        if (phone.reads('OK')) {
          note(`reads ${phone.texts.join(' | ')}`);
          // it may mean the last one, whose answer got lost
          if (phone.reads(/^Anda telah melakukan penarikan/)) due.payout = !tried.length;
          if (phone.reads(/^Harap isi nominal|saldo/i)) otherAmount();
          const isGone = phone.reads('Rekening tidak ditemukan');
          await phone.press('OK');
          // he has deleted it himself, and the list came late
          if (isGone && (await phone.press('Kembali'))) await phone.press('Kembali');
        } else if (phone.reads('Rincian Penarikan')) {
          receipt = `${phone.texts.find((text) => text.startsWith('Rp. '))} ${phone.texts[phone.texts.indexOf('No. Rekening') + 1]}`;
          due.payout = false;
          await phone.press('Selesai');
        } else if (!due.account && !due.payout) return true;
        else if (phone.reads('Masukkan OTP')) await verifyAccount();
        else if (phone.reads('Nomor Rekening')) await fillAccount();
        else if (phone.reads('Masukkan Kode Verifikasi')) await verifyPayout();
        else if (phone.reads('Konfirmasi')) {
          await phone.press(phone.reads(rupiah(amount)) ? 'Konfirmasi' : 'Kembali');
        } else if (!due.account && phone.reads('Jumlah Penarikan Dana')) await fillAmount();
        else if (due.account && phone.reads('Pengaturan Bank') && phone.reads('Beranda')) await openAccount();
        else if (!due.account && phone.reads('Periode')) await openPayout();
        else if (phone.reads('Sistem')) {
          if (!due.account) await phone.press(/^Saldo Dompi/);
          else if (!(await phone.press('Pengaturan Bank'))) await phone.press('Sistem');
          await phone.pass(2000);
        } else if (!(await phone.press('Menu'))) await phone.press('Kembali');
        await phone.pass(500);
        return false;
      },
      check() {
        const [paid, ...more] = payouts()
          .slice(before)
          .map((one) => -one.amount);
        if (paid === undefined) return wrong('lost', stated());
        if (more.length) return wrong('doubled', stated());
        const [number] = usedNumbers(world);
        if (!tried.includes(`${paid} ${number}`)) return wrong('misreported', stated());
        if (receipt && receipt !== `Rp. ${(paid - 5000).toLocaleString('id-ID')},00 ${number}`) wrong('misreported', stated());
      },
    };
  },
});
