import { orderOf } from '@backoffice/wholesaler/orders';
import { always, openOf, papersOf, stocks } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { getStatusCaptionPbf } from '#/core/format/orderStatus';
import { rupiah } from '#/core/orders/OrderParts';

import { careless } from './careless';

careless('a wholesaler and his customer, who hand each other one phone', {
  saves: /otp|changeStatusKirimPBF/,
  async trade({ office, phone, network, luck, note, wrong }) {
    const { world } = office;
    const [buyer, seller] = [booksAt(world, '101'), booksAt(world, '103')];
    let holder: 'buyer' | 'seller' = 'buyer';
    let orders = 0;
    let no = '';
    let codes: string[] = [];
    /** He has read that his code was right. */
    let isConfirmed = false;
    let stock = new Map<number, number>();

    const order = (number = no) => orderOf(world, '103', number);
    const place = (number: string) => {
      const items = { 1: 1 + luck.upTo(3), 3: 1 + luck.upTo(3) };
      office.do('wholesale-order', { a: '101', no: number, items, shipping: 5000, prepaid: luck.chance(0.5) });
    };
    const becomes = (who: string, ...statuses: number[]) => {
      for (const status of statuses) office.do('order-becomes', { no, status });
      note(`${who} wants ${no} to become ${statuses.join()}, it is ${order().status}`);
    };

    // one waits for its code, one is on its way: whoever opens them has tapped the wrong row
    const others = ['LAIN-1', 'LAIN-2'];
    others.forEach(place);
    for (const status of [1, 10, 6]) office.do('order-becomes', { no: 'LAIN-2', status });

    network.meanwhile = () => {
      if (network.troubled && luck.chance(0.03)) becomes('somebody else', order().status === 6 ? 7 : luck.pick([1, 5, 10]));
    };

    /** His own mistakes end with all others. */
    const slips = () => network.troubled && luck.chance(0.1);
    const loaded = () => phone.until(() => !phone.reads(/^Memuat|^Loading/), 90_000);
    const start = () => phone.open(holder === 'buyer' ? 'menuLaporanPesananPbf' : 'menuAntarPBF');
    async function handOver() {
      holder = holder === 'buyer' ? 'seller' : 'buyer';
      const name = holder === 'buyer' ? 'budi' : luck.pick(['hendra', 'dewi']);
      note(`${name} takes the phone`);
      await phone.signIn(name);
      await start();
    }

    async function find() {
      if (holder === 'seller') becomes('the wholesaler', 10, 6);
      const tapped = slips() ? luck.pick(others) : no;
      await phone.type(/^Cari No/, tapped);
      await loaded();
      if (phone.reads('Data tidak ditemukan')) await handOver();
      else await phone.press(tapped);
    }

    /** The pharmacist reads out what he got; sometimes that isn't the latest. */
    async function confirm() {
      const code = office.do('order-code', { a: '101', no }) as string | undefined;
      if (code) codes.push(code);
      if (!code || slips()) await phone.press('Kirim Ulang OTP');
      else {
        await phone.type('Masukkan OTP', slips() ? luck.pick(codes) : code);
        await phone.press('Verifikasi', luck.chance(0.2) ? 2 : 1);
      }
      await loaded();
      // is it confirmed by now?
      if (!code || luck.chance(0.2)) await phone.press('Kembali');
    }

    /** True once the customer reads how it ended. */
    async function follow(): Promise<boolean> {
      note(`reads ${phone.texts.find((text) => text.startsWith('Status '))}`);
      const waits = () => phone.reads(no) && phone.reads('Status Verifikasi OTP');
      // the order is being read again
      if (isConfirmed) await phone.until(() => !waits(), 90_000);
      if (isConfirmed && waits()) wrong('misreported', 'still waits for the code');
      if (phone.reads('Status Verifikasi OTP')) {
        await phone.press('Verifikasi OTP');
        await phone.press('Iya');
      } else if (phone.reads(/^Status Pesanan (Sudah Dikirim|Dibatalkan)/)) return true;
      else await handOver();
      return false;
    }

    async function deliver() {
      const status = phone.texts.find((text) => text.startsWith('Status '));
      if (status && status !== 'Status Pesanan Sedang Dikirim') wrong('misreported', `can be delivered: ${status}`);
      await phone.press('Pesanan Sudah Dikirim', luck.chance(0.2) ? 2 : 1);
      const isIt = await phone.until(() => phone.reads(new RegExp(`pesanan ${no} menjadi`)), 1000);
      await phone.press(isIt && !slips() ? 'Iya' : 'Tidak');
      await loaded();
      if (phone.reads('Status sudah berubah.') && order().status === 6) wrong('misreported', 'told as changed, and still on its way');
    }

    await phone.signIn('budi');
    return {
      begin() {
        orders += 1;
        no = `PO-${orders}`;
        [codes, isConfirmed] = [[], false];
        place(no);
        stock = stocks(buyer);
      },
      open: start,
      async act() {
        // a list has more rows than he needs
        if (!phone.reads(/^Cari No/)) await loaded();
        const said = phone.texts.join(' | ');
        if (phone.reads('OK')) note(`reads ${said}`);
        const steps = order().log!.map(({ status }) => status);
        isConfirmed ||= /Berhasil melakukan/.test(said);
        if (isConfirmed && !steps.includes(1)) wrong('lost', 'the code');
        if (/Berhasil mengubah/.test(said) && !steps.includes(7)) wrong('lost', 'the delivery');
        if ((await phone.press('OK')) || (await phone.press('Coba lagi'))) {
          if (/sudah berubah|OTP salah/.test(said)) await phone.press('Kembali');
        } else if (phone.reads(/^Cari No/)) await find();
        else if (phone.reads('Masukkan OTP')) await confirm();
        else if (!phone.reads(no) && luck.chance(0.7)) await phone.press('Kembali');
        else if (holder === 'seller') await deliver();
        else return (await follow()) && phone.reads(no);
        return false;
      },
      check() {
        const { status, log, total, lines } = order();
        const bills = papersOf(buyer, ['purchase'], always, ['draft', 'held', 'booked', 'void']).filter((paper) => paper.no === no);
        const stated = JSON.stringify({ order: order(), bills });
        if (bills.length > 1 || new Set(log!.map((step) => step.status)).size < log!.length) return wrong('doubled', stated);
        const [bill] = bills;
        const isDelivered = status === 7;
        const now = stocks(buyer);
        const agrees = {
          status: phone.reads(`Status ${getStatusCaptionPbf(status!)}`),
          total: phone.reads(rupiah(total)),
          bill: isDelivered ? bill?.total === total && openOf(buyer, bill) === openOf(seller, order()) : !bill,
          goods: lines.every(({ obatid, base }) => now.get(obatid)! - stock.get(obatid)! === (isDelivered ? base : 0)),
          others: others.every((number, at) => order(number).status === [11, 6][at]),
        };
        if (Object.values(agrees).includes(false)) wrong('misreported', JSON.stringify(agrees) + stated);
      },
    };
  },
});
