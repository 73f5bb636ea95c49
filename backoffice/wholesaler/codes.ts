import { randomInt } from 'node:crypto';

import { type Feature, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';

import { goOn, orderOf } from './orders';

/** The latest code for each order; only that one counts. */
const codes = part<Map<string, string>>(() => new Map());

const no = (message: string) => ({ status: 0, message });

/** An order goes to the wholesaler once the outlet's pharmacist has confirmed it with a code. */
export const confirming = {
  routes: {
    'POST kelvo/kelvo-pbf-pesan-obat/request-otp-kelvo': ({ body, world }) => {
      need(body, { a: 'filled', popid: 'filled' });
      if (orderOf(world, body.a, body.popid).status !== 11) return no('Status pesanan sudah berubah.');
      codes(world).set(body.popid, String(randomInt(100_000, 1_000_000)));
      return { status: 1, message: 'Kode OTP telah dikirim.' };
    },
    'POST kelvo/kelvo-pbf-pesan-obat/submit-verifikasi-otp': ({ body, world }) => {
      need(body, { a: 'filled', popid: 'filled', otp: 'filled' });
      const { status, uid } = orderOf(world, body.a, body.popid);
      if (status === 11 && codes(world).get(body.popid) !== body.otp) return no('Kode OTP salah.');
      return goOn(world, body.popid, 1, uid);
    },
  },
  door: {
    /** What the pharmacist reads on his phone: order-code { a: '101', no: 'PO-1' } */
    'order-code': ({ a, no: number }, { world }) => codes(world).get(String(orderOf(world, a, number).id)),
  },
} satisfies Feature;
