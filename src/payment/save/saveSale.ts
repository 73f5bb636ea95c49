import { countRandom, empty } from '#/core/format/text';
import { hasFeature } from '#/core/server/featureNames';
import { isFailUploadFileMsg } from '#/core/server/serverMessages';
import { prepareCart } from '#/sale/cart/prepareCart';
import type { Id } from '#/sale/types';

import { soldEntry } from './activity';
import { askFeatures, GivenUp, goesOn, logSelling, NotSaved, putDown, type WayOut, wayOut } from './gates';
import { envelope, invoiceModel } from './invoice';
import type { Payment, Request, World } from './payment';
import { asking } from './send';

export type SaleOutcome =
  | { kind: 'saved'; pjid: Id; faktur: string }
  /** The cashier has no shift open. */
  | { kind: 'no-shift' }
  /** The server doesn't have it. */
  | { kind: 'failed'; message: string }
  /** Nobody knows whether the server has it: only the kept request can tell. */
  | { kind: 'open' }
  | { kind: 'given-up' };

type SaleReply = {
  status: number;
  pjid: Id;
  faktur: string;
  namapasien?: string | null;
  namadokter?: string | null;
  message?: string;
  errorMessage?: string;
};

/**
 * Saves a sale that is paid in cash, by card or on credit, whatever the network does: the same request goes out until the
 * server has answered it, and the server knows a sale that it has already seen. The payment stays on the phone until the
 * caller has told its outcome, and may be left for later at any time. With `request` it was sent before. `patience` says how
 * many useless answers end it. Never throws.
 */
export async function saveSale(payment: Payment, world: World, request?: Request, patience?: number): Promise<SaleOutcome> {
  const exit = wayOut(world);
  const { ask, state } = asking<SaleReply>({ world, complete: ({ pjid }) => !empty(pjid), unheard: request !== undefined, patience });
  /** Before the next try: the cashier may have said that nobody buys it. */
  const again = (ms: number) => exit.again(ms).then(() => goesOn(payment, world));
  const attempts = async (): Promise<SaleOutcome> => {
    for (let ready = request; ; ready = undefined) {
      ready ??= await prepare(payment, world, exit);
      if (!request) exit.sent();
      const reply = await ask(ready, exit.unlessGivenUp, again);
      if (!reply) return { kind: 'open' };
      if (reply.status === 1) return saved(reply, payment, world);
      if (reply.status === 3) return { kind: 'no-shift' };
      if (!isFailUploadFileMsg(reply.message))
        return { kind: 'failed', message: `Proses Gagal ketika submit penjualan, \n${reply.message || '[S0]'}` };
      await exit.again(1000);
    }
  };
  try {
    return await attempts();
  } catch (error) {
    if (state.unheard || state.sending) return { kind: 'open' };
    if (error instanceof GivenUp) return { kind: 'given-up' };
    if (error instanceof NotSaved) return { kind: 'failed', message: error.message };
    console.log('sale not saved:', (error as Error).message);
    return { kind: 'failed', message: '[APC0] Proses Gagal ketika submit penjualan.' };
  } finally {
    exit.close();
  }
}

/** Everything up to the request itself; from here on the sale may be on the server. */
async function prepare(payment: Payment, world: World, exit: WayOut): Promise<Request> {
  const { identitas, sale, listCustom } = payment;
  for (let takeBack: (() => void) | undefined; ;) {
    const features = await askFeatures(payment, world, exit);
    const date = world.now();
    const cart = JSON.stringify(prepareCart(sale.cart));
    await logSelling(payment, world, exit, date);
    const name = `penjualan_cart_${identitas.appid}_${identitas.uid}_${date.getTime()}_${countRandom()}.json`;
    const trouble = await exit.unlessGivenUp(world.upload(name, cart));
    if (trouble === undefined) {
      // beside its receipt it would say that the sale isn't saved
      takeBack?.();
      const fields = {
        ...envelope(payment, date),
        cart: name,
        model: invoiceModel(payment, date),
        custommap: Object.fromEntries(listCustom.map(({ cst_id }) => [cst_id, identitas.kl_id])),
        batch: 1,
        member: sale.detail.pasmember,
      };
      const version = hasFeature(features, 'savesApart') ? 'v3-tovra' : 'v3';
      const request = { path: `appenjualanobat-batch/bayarpenjualan-${version}`, fields };
      await putDown({ kind: 'sale', payment, request }, world).catch((error: Error) => {
        throw error instanceof GivenUp ? error : new NotSaved('[CH0] Terjadi kesalahan pada proses simpan file');
      });
      return request;
    }
    takeBack ??= world.tell(trouble);
    await exit.again(1000);
  }
}

function saved(reply: Partial<SaleReply>, payment: Payment, world: World): SaleOutcome {
  const { pjid = '', faktur = '' } = reply;
  const date = world.now();
  const tellOthers = async () => {
    // the receipt comes first
    await world.wait(0);
    world.sold(
      payment.sale.cart.flatMap(({ obatid }) => obatid ?? []),
      payment.identitas,
    );
    await world.log(soldEntry(payment, date, { ...reply, faktur }));
  };
  tellOthers().catch((error: Error) => console.log('activity log:', error.message));
  return { kind: 'saved', pjid, faktur };
}
