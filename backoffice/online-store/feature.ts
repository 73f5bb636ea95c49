import { realtime } from '@backoffice/cloud/realtime';
import { type Feature, need } from '@backoffice/server/contract';

const incoming = (a: string, key: string) => `tra_penjualan_pasro/${a}/${key}`;

export default {
  routes: {
    'POST main/mob-orderpasro/info': ({ body: { a, faktur }, body, office }) => {
      need(body, { a: 'filled', faktur: 'filled' });
      const waits = realtime(office).get(incoming(a, faktur));
      return waits ? { status: 1, data: { appid: a, pjnofaktur: faktur, isHomecare: false, itemObat: [] } } : { status: 2 };
    },
  },
  door: {
    /** A patient orders in the online store: incoming-order { a: '101', key: 'PSR-0001' } */
    'incoming-order': ({ a, key, ...fields }, { office }) => realtime(office).set(incoming(a, key), { tgl: Date.now(), ...fields }),
    /** Somebody has answered it, on whatever phone. */
    'answered-order': ({ a, key }, { office }) => realtime(office).remove(incoming(a, key)),
  },
} satisfies Feature;
