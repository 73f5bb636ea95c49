import { isFailUploadFileMsg } from '#/core/server/serverMessages';
import { prepareCart } from '#/sale/prepareCart';
import type { Id } from '#/sale/types';
import { soldEntry } from './activity';
import { askFeatures, GivenUp, logSelling, NotSaved, type WayOut, wayOut } from './gates';
import { envelope, invoiceModel } from './invoice';
import { answered } from './send';
import type { Options, Payment, Request, Unfinished, World } from './payment';

export type SaleOutcome =
  | { kind: 'saved'; pjid: Id; faktur: string }
  /** The cashier has no shift open. */
  | { kind: 'no-shift' }
  /** `unsure`: the server may have it all the same; only sending it again under its `ts` can tell. */
  | { kind: 'failed'; message: string; unsure?: boolean }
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

const hex = () => Math.floor(Math.random() * 16).toString(16);
/** Six random digits: 3fa_0c9 */
const countRandom = () => 'xxx_xxx'.replace(/x/g, hex);

/**
 * Saves a sale that is paid in cash, by card or on credit, whatever the network does: the same request goes out until the
 * server has answered it, and the server knows a sale that it has already seen. Never throws.
 */
export async function saveSale(payment: Payment, world: World, options: Options & { request?: Request } = {}): Promise<SaleOutcome> {
  const outcome = await attempts(payment, world, options).catch((error: Error): SaleOutcome => {
    if (error instanceof GivenUp) return { kind: 'given-up' };
    if (error instanceof NotSaved) return { kind: 'failed', message: error.message };
    console.log('sale not saved:', error.message);
    return { kind: 'failed', message: '[APC0] Proses Gagal ketika submit penjualan.' };
  });
  await world.keep(payment, null).catch((error: Error) => console.log('a saved sale is still kept:', error.message));
  return outcome;
}

async function attempts(payment: Payment, world: World, { request, ...options }: Options & { request?: Request }): Promise<SaleOutcome> {
  const exit = wayOut(world, options);
  try {
    for (let ready = request; ; ready = undefined) {
      ready ??= await prepare(payment, world, exit);
      exit.close();
      const outcome = await send(ready, payment, world);
      if (outcome !== 'cart unreadable') return outcome;
      await exit.again(1000);
    }
  } finally {
    exit.close();
  }
}

/** Everything up to the request itself; from here on the sale may be on the server. */
async function prepare(payment: Payment, world: World, exit: WayOut): Promise<Request> {
  const { identitas, sale, listCustom } = payment;
  await world.keep(payment, { kind: 'sale', payment });
  for (let told = false; ; told = true) {
    const features = await askFeatures(payment, world, exit);
    const date = world.now();
    const cart = JSON.stringify(prepareCart(sale.cart));
    await logSelling(payment, world, date);
    const name = `penjualan_cart_${identitas.appid}_${identitas.uid}_${date.getTime()}_${countRandom()}.json`;
    const trouble = await exit.unlessGivenUp(world.upload(name, cart));
    if (trouble === undefined) {
      const fields = {
        ...envelope(payment, date),
        cart: name,
        model: invoiceModel(payment, date),
        custommap: Object.fromEntries(listCustom.map(({ cst_id }) => [cst_id, identitas.kl_id])),
        batch: 1,
        member: sale.detail.pasmember,
      };
      const version = features.some(({ cst_id }) => Number(cst_id) === 128) ? 'v3-tovra' : 'v3';
      const request = { path: `appenjualanobat-batch/bayarpenjualan-${version}`, fields };
      const unfinished: Unfinished = { kind: 'sale', payment, request };
      await world.keep(payment, unfinished).catch(() => {
        throw new NotSaved('[CH0] Terjadi kesalahan pada proses simpan file');
      });
      return request;
    }
    if (!told) world.tell(trouble);
    await exit.again(1000);
  }
}

async function send(request: Request, payment: Payment, world: World): Promise<SaleOutcome | 'cart unreadable'> {
  const reply = await answered<SaleReply>(request, world);
  if (reply.status === 1) return saved(reply, payment, world);
  if (reply.status === 3) return { kind: 'no-shift' };
  if (reply.status === 0 && isFailUploadFileMsg(reply.message)) return 'cart unreadable';
  return { kind: 'failed', message: `Proses Gagal ketika submit penjualan, \n${reply.message || '[S0]'}`, unsure: reply.status !== 0 };
}

function saved(reply: Partial<SaleReply>, payment: Payment, world: World): SaleOutcome {
  const { pjid = '', faktur = '' } = reply;
  const date = world.now();
  const tellOthers = async () => {
    // the receipt comes first
    await world.wait(0);
    world.sold(payment.sale.cart.flatMap(({ obatid }) => obatid ?? []), payment.identitas);
    await world.log(soldEntry(payment, date, { ...reply, faktur }));
  };
  tellOthers().catch((error: Error) => console.log('activity log:', error.message));
  return { kind: 'saved', pjid, faktur };
}
