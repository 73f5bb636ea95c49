import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';

import { realtime } from '@backoffice/cloud/realtime';
import { recordsOf, totalOf, type Visit, visits } from '@backoffice/trainer/visits';
import { setBalance } from '@backoffice/world/balance';
import { cash } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';

import { careless } from './careless';

const [wallet, coins] = [21, 22];
const trainers = { 501: 'Dimas Prakoso', 502: 'Ayu Kartika', 503: 'Bagus Wicaksono' };
const names = Object.values(trainers);

careless('an owner who has a trainer come, and pays him', {
  saves: /tambahOrder|updateOrd|checkout/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const { world } = office;
    const books = booksAt(world, '101');
    const database = realtime(office, 'pela');
    const statusIn = (path: string) => Number(database.get(`${path}/ordstatus`) ?? -1);
    const nameOf = ({ uid_tujuan }: Visit) => trainers[uid_tujuan as keyof typeof trainers];

    let trainer = '';
    let day = 0;
    let before = 0;
    /** Which shares of coins and wallet he has agreed to. */
    let agreed: string[] = [];
    let isNew = true;
    /** The order that he has read of last, unless it was refused. */
    let order: string | undefined;
    const made = () => visits(world).slice(before);
    const fresh = () => made().filter((one) => one.uid_asal === 1);
    const fromElsewhere = () => made().filter((one) => one.uid_asal !== 1);
    /** Another outlet gets the number that this one has been given, or a trainer's whole day. */
    function bookElsewhere(uid_tujuan: number) {
      if (fromElsewhere().length || fresh().some((one) => one.uid_tujuan === uid_tujuan && one.ordstatus !== 2)) return;
      const ordid = visits(world).length + 1;
      const ordno = `KLV${world.today.replaceAll('-', '').slice(2)}${String(ordid).padStart(4, '0')}`;
      const all = { ordtanggal_terima: '2000-01-01 00:00', ordtanggal_selesai: '2999-12-31 00:00' };
      visits(world).push({ ...visits(world)[0]!, ...all, ordid, ordno, uid_asal: 2, uid_tujuan, ordstatus: 1, steps: [] });
      note(`another outlet books ${uid_tujuan} with ${ordno}`);
    }

    /** By order: when the trainer answers on his phone. Some never do. */
    const answers = new Map<string, number>();
    const trainersAnswer = () => {
      for (const visit of fresh()) {
        const { ordno, ordstatus } = visit;
        if (ordstatus !== 0 || statusIn(recordsOf(visit).trainer) !== 0) continue;
        if (!answers.has(ordno)) answers.set(ordno, network.troubled && luck.chance(0.1) ? Infinity : Date.now() + luck.upTo(5000));
        if (Date.now() < answers.get(ordno)!) continue;
        const status = network.troubled && luck.chance(0.2) ? 2 : 5;
        office.do('visit-becomes', { ordno, status });
        note(`${nameOf(visit)} ${status === 5 ? 'accepts' : 'refuses'} ${ordno}`);
      }
    };
    /** Each can be paid, also the one that he no longer sees. */
    const codes = new Set<string>();
    network.meanwhile = (name) => {
      if (network.troubled && name === 'getPartnerInfo' && luck.chance(0.1)) bookElsewhere(504);
      if (network.troubled && name === 'cekJadwalDriver' && luck.chance(0.1)) bookElsewhere(501 + luck.upTo(3));
      for (const { ordqrstring } of fresh()) if (ordqrstring) codes.add(ordqrstring);
      // what a code leaves to the balances is the back office's to keep
      if (fresh().some(({ orddompi, ordtikro }) => orddompi || ordtikro)) return;
      // nor can a phone help against what is paid after it has looked at them
      if (!network.troubled || name !== 'mutFollowerCount' || !luck.chance(0.2)) return;
      const akid = luck.pick([wallet, coins]);
      setBalance(world, akid, Math.floor(cash(books).get(akid)! / 2));
      note('something else is paid');
    };

    const look = () => {
      trainersAnswer();
      const text = phone.texts.join();
      const ordno = /KLV\d+/.exec(text)?.[0];
      if (ordno && fresh().some((one) => one.ordno === ordno)) order = /ditolak/i.test(text) ? undefined : ordno;
    };
    const until = (isSo: () => unknown, patience?: number) => phone.until(() => (look(), isSo()), patience);
    const pass = async (ms: number) => {
      await phone.pass(ms);
      look();
    };
    const loaded = () => until(() => !phone.spins && !phone.reads(/^(Loading|Memuat)/), 200_000);
    const beginAnew = () => phone.open('menuOrderTrainer', { latitude: -7.7926, longitude: 110.3658, alamat: 'Jl. Malioboro' });
    async function fillForm() {
      jest.mocked(DateTimePickerAndroid.open).mockImplementation(({ onValueChange }) => {
        onValueChange?.({} as never, new Date(Date.now() + day * 86_400_000));
      });
      await phone.press(/^Tanggal/);
      if (luck.chance(0.2)) await phone.press(luck.pick(['Tambah Jam', 'Kurangi Jam']));
      await phone.type('No. Telp', '081234567890');
      await phone.type('Alamat', 'Lantai 2');
      if (!(await phone.press('Lanjutkan'))) await phone.press('Ulangi Proses');
      await until(() => phone.reads('Daftar Trainer'), 1500);
    }
    async function book() {
      if (luck.chance(0.1)) return void (await phone.press('Kembali'));
      if (luck.chance(0.2)) trainer = luck.pick(names);
      await until(() => phone.reads(trainer) || phone.reads('Ulangi Proses'), 30_000);
      if (!(await phone.press(new RegExp(`^${trainer}`)))) {
        trainer = luck.pick(names);
        return void (await phone.press('Ulangi Proses'));
      }
      await loaded();
      await phone.press('Ya', luck.chance(0.2) ? 2 : 1);
      await pass(500);
      await loaded();
      if (phone.reads(/sudah memiliki jadwal/)) trainer = luck.pick(names.filter((name) => name !== trainer));
    }
    const amountAt = (label: string) => {
      const at = phone.texts.indexOf(label);
      return at < 0 ? 0 : Number(phone.texts[at + 1]!.replace(/\D/g, ''));
    };
    async function choosePayment() {
      for (const name of ['Tikro', 'Dompi']) if (luck.chance(0.4)) await phone.press(`Gunakan Saldo ${name}`);
      await pass(500);
      agreed.push(`${amountAt('Saldo Tikro Terpakai')} ${amountAt('Saldo Dompi Terpakai')}`);
      if (!(await phone.press('Bayar'))) await phone.press('QRIS');
      await pass(500);
      await loaded();
    }
    /** With another phone, which shows what is to be paid. */
    function payCode() {
      const visit = fresh().find(({ ordqrstring }) => ordqrstring);
      // the screen may wait a minute for the news
      if (!visit) return pass(5000);
      const asked = Number(/5303360540(\d+)5802/.exec(visit.ordqrstring)?.[1]);
      note(`pays ${asked} by QRIS`);
      const { orddompi, ordtikro } = visit;
      if (orddompi > cash(books).get(wallet)! || ordtikro > cash(books).get(coins)!)
        return wrong('misreported', `the code leaves ${orddompi} and ${ordtikro} to balances that don't hold them`);
      office.do('visit-paid', { ordno: visit.ordno });
      const rest = totalOf(visit) - visit.orddompi - visit.ordtikro;
      if (asked !== rest) wrong('misreported', `paid ${asked} by QRIS in place of ${rest}`);
    }
    const standing = (visit: Visit) => [visit.ordstatus, ...Object.values(recordsOf(visit)).map(statusIn)];

    await phone.signIn('budi');
    const stated = () => JSON.stringify({ trainer, agreed, visits: fresh().map((one) => [one.ordno, nameOf(one), standing(one)]) });
    return {
      begin() {
        for (const { ordno, ordstatus } of visits(world)) if (![2, 3].includes(ordstatus)) office.do('visit-becomes', { ordno, status: 3 });
        trainer = luck.pick(names);
        day += 1;
        before = visits(world).length;
        [agreed, isNew, order] = [[], true, undefined];
        codes.clear();
        for (const akid of [wallet, coins]) setBalance(world, akid, luck.pick([0, 50_000, 500_000]));
      },
      open: beginAnew,
      async act() {
        if (isNew) await beginAnew();
        isNew = false;
        if (phone.reads('Verifikasi')) {
          await phone.type('Password', luck.chance(0.1) ? 'salah' : 'rahasia');
          await phone.press('OK');
          await pass(500);
          await loaded();
        } else if (phone.reads(/masih diperiksa/)) await pass(10_000);
        else if ((await phone.press('OK')) || (await phone.press('Lihat'))) await pass(500);
        else if (phone.reads('Detail Order')) {
          if (phone.reads('Kode QRIS')) await payCode();
          else if (phone.reads('Order Diterima')) return true;
          // refused, or an earlier one
          else if (phone.reads(/^Order (Ditolak|Selesai)$/)) await beginAnew();
          else if (phone.reads('Menunggu Konfirmasi')) await until(() => !phone.reads('Menunggu Konfirmasi'), 20_000);
          else if (!(await phone.press('Pembayaran'))) await phone.press('Coba lagi');
          await pass(500);
          await loaded();
        } else if (phone.reads('Total Tagihan')) await choosePayment();
        else if (phone.reads('Bayar dengan QRIS')) {
          await phone.press(luck.chance(0.2) ? 'Kembali' : 'Bayar dengan QRIS');
          await pass(500);
          await loaded();
        } else if (order && phone.reads(/^(Order|Daftar) Trainer$/)) await phone.open('menuLapOrderDetailTrainer', { ordno: order });
        else if (phone.reads('Lanjutkan') || phone.reads('Order Trainer')) await fillForm();
        else if (phone.reads('Daftar Trainer')) await book();
        else if (phone.reads('Laporan Order')) {
          await pass(500);
          // a busy server says the same as one without any orders
          if (phone.reads('Tidak ada data yang ditemukan.')) await phone.pull();
          else if (!(await phone.press(/^KLV/))) await phone.press('Coba lagi');
        } else await until(() => !phone.reads(/^Menunggu jawaban/), 20_000);
        look();
        return false;
      },
      check() {
        const open = fresh().filter(({ ordstatus }) => ordstatus !== 2);
        if (!open.length) return wrong('lost', stated());
        if (open.length > 1) return wrong('doubled', stated());
        if (codes.size > 1) return wrong('doubled', [...codes].join());
        const [visit] = open as [Visit];
        if (fromElsewhere().some((one) => one.uid_tujuan === visit.uid_tujuan))
          return wrong('doubled', `${nameOf(visit)} is elsewhere, ${stated()}`);
        // nobody else could book him
        if (fresh().some((one) => one.ordstatus === 2 && standing(one).includes(0)))
          wrong('misreported', `a trainer still waits, ${stated()}`);
        const papers = [...books.papers.values()].filter(({ key }) => key === `trainer-${visit.ordno}`);
        if (papers.length !== 1) return wrong(papers.length ? 'doubled' : 'lost', `${papers.length} payments, ${stated()}`);
        const paidFrom = (akid: number) => -(books.payments.find((one) => one.paper === papers[0]!.id && one.akid === akid)?.amount ?? 0);
        const shares = `${paidFrom(coins)} ${paidFrom(wallet)}`;
        if (!agreed.includes(shares) || standing(visit).some((status) => status !== 1)) wrong('misreported', `${shares}, ${stated()}`);
      },
    };
  },
});
