import { realtime } from '@backoffice/cloud/realtime';
import { changeFromOutside, recordsOf, type Visit, visits } from '@backoffice/trainer/visits';

import { careless } from './careless';

/** What he does with a visit, by how it stands; and how it then has to stand. */
const wishes = [
  { from: 6, to: 3, button: 'Terima Selesai', says: 'Order Selesai' },
  { from: 1, to: 8, button: 'Batalkan Order', says: 'Pengajuan Pembatalan Dari Apotek / Klinik' },
  { from: 7, to: 4, button: 'Terima Pengajuan Pembatalan', says: 'Order Dibatalkan' },
  { from: 7, to: 1, button: 'Tolak Pengajuan Pembatalan', says: 'Order Diterima' },
  { from: 1, to: 3, button: 'Tambah Jam', says: 'Order Selesai' },
] as const;
type Wish = (typeof wishes)[number];

careless('an owner whose trainer has come, or wants to go', {
  saves: /traRequest|traApprove|extendOrder|updateOrder(Acc|Reject)/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const { world } = office;
    const database = realtime(office, 'pela');
    const recorded = (visit: Visit) => Object.values(recordsOf(visit)).map((path) => Number(database.get(`${path}/ordstatus`) ?? -1));

    let visit: Visit;
    let wish: Wish;
    let before = 0;
    /** The trainer goes on with the further hours as soon as he hears of them. */
    network.meanwhile = () => {
      for (const one of visits(world).slice(before)) {
        if (one.ordstatus !== 0 || recorded(one)[0] !== 0) continue;
        changeFromOutside(office, one, 5);
        note(`the trainer accepts ${one.ordno}`);
      }
    };
    const loaded = () => phone.until(() => !phone.spins && !phone.reads(/^(Loading|Memuat)/), 200_000);
    const moreHours = () => wish.button === 'Tambah Jam';
    const further = () => visits(world).slice(before);
    const isDone = () => {
      const [ordno, says] = moreHours() ? [further()[0]?.ordno, 'Menunggu Pembayaran'] : [visit.ordno, wish.says];
      return phone.reads('Detail Order') && phone.reads(says) && ordno !== undefined && phone.reads(ordno);
    };

    async function change() {
      const changed = wishes.filter(({ from, button }) => from === 7 && button !== wish.button);
      if (wish.from === 7 && luck.chance(0.2)) wish = luck.pick(changed);
      if (!(await phone.press(wish.button, luck.chance(0.2) ? 2 : 1))) return void (await phone.press('Coba lagi'));
      await phone.pass(500);
      if (wish.to === 8) {
        await phone.type('Alasan', 'Jadwal berubah');
        await phone.press('Kirim');
      } else if (moreHours()) {
        await phone.press('Tambah');
        await phone.press('Ya');
      } else await phone.press(/^(OK|IYA)$/);
      await phone.pass(1000);
      await loaded();
    }

    await phone.signIn('budi');
    return {
      begin() {
        for (const one of visits(world)) if (one.ordstatus !== 3) changeFromOutside(office, one, 3);
        const id = visits(world).length + 1;
        visit = {
          ...visits(world)[0]!,
          ordid: id,
          ordno: `KLV270101${String(id).padStart(4, '0')}`,
          uid_tujuan: 501 + luck.upTo(3),
          steps: [],
        };
        visits(world).push(visit);
        before = visits(world).length;
        wish = luck.pick(wishes);
        changeFromOutside(office, visit, wish.from);
        // the records may still say that he has accepted
        if (luck.chance(0.5)) for (const path of Object.values(recordsOf(visit))) database.update(path, { ordstatus: '5' });
        phone.isOpen = false;
        note(`${visit.ordno}: ${wish.button}`);
      },
      open: () => phone.open('menuLapOrderDetailTrainer', { ordno: visit.ordno }),
      async act() {
        await loaded();
        if (await phone.press('OK')) return false;
        if (isDone()) return true;
        if (phone.reads('Detail Order')) {
          // the report has the order of the further hours
          if (!phone.reads('Order Selesai')) await change();
          else if (!(await phone.until(isDone, 20_000))) await phone.press('Kembali');
        } else if (!(await phone.press(new RegExp((further()[0] ?? visit).ordno))) && !(await phone.press('Coba lagi'))) {
          await phone.press('Semua');
          await phone.pull();
          if (luck.chance(0.2)) await phone.open('menuLapOrderDetailTrainer', { ordno: visit.ordno });
        }
        await phone.pass(500);
        return false;
      },
      async check() {
        const all = [visit, ...further()];
        // what follows the back office may take a moment
        network.troubled = false;
        await phone.until(() => all.every((one) => recorded(one).every((status) => status === one.ordstatus)), 200_000);
        const stated = JSON.stringify({ wish: wish.button, visits: all.map((one) => [one.ordno, one.ordstatus, ...recorded(one)]) });
        if (further().length > (moreHours() ? 1 : 0)) wrong('doubled', stated);
        if (visit.ordstatus !== wish.to) wrong('lost', stated);
        else if (all.some((one) => recorded(one).some((status) => status !== one.ordstatus))) wrong('misreported', stated);
      },
    };
  },
});
