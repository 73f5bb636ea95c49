import { empty } from '#/core/format/text';
import { isFailUploadFileMsg } from '#/core/server/serverMessages';
import { askFeatures, GivenUp, logSelling, NotSaved, putDown, type WayOut, wayOut } from '#/payment/save/gates';
import { envelope, invoiceModel, paidByQris } from '#/payment/save/invoice';
import type { Kept, Payment, Request, World } from '#/payment/save/payment';
import { asking } from '#/payment/save/send';
import { isHead } from '#/sale/cart/lines';
import { prepareCart } from '#/sale/cart/prepareCart';
import type { CartLine, Id } from '#/sale/types';

/** A code that waits to be scanned: the sale is on the server, unpaid. */
export type QrisCode = { ReferenceId: string; pjid: Id; pjnofaktur: string; qr_string: string };

export type QrisOutcome =
  | { kind: 'waiting'; code: QrisCode }
  /** There is no code. The server may hold the sale, unpaid. */
  | { kind: 'failed'; message: string }
  | { kind: 'no-shift' | 'given-up' };

class NoShift extends Error {}

type Saved = { pjid: Id; faktur: string };
type SaveReply = Partial<Saved> & { status: number; message?: string; errorMessage?: string };
export type CodeReply = {
  status: number;
  qris?: { qr_string: string; external_id: string } | null;
  message?: string;
  errorMessage?: string;
};

/** What creating a code needs beside what saving a sale does. */
export type QrisWorld = World & {
  /** Writes the node in which the server marks the payment; resolves once the database has it. */
  writeNode: (appid: string, ReferenceId: string, node: object) => Promise<void>;
  deviceId: () => string;
};

const coded = (code: string, message = '') => `Kode: [${code}]\n${message || 'Error saat qris payment penjualan'}`;

/** What a node's status says until the server changes it. */
export const waitingStatus = (deviceId: string) => `Belum Di Scan -- ${deviceId}`;

/** The items whose stock the sale changes. */
export const soldItems = (cart: readonly CartLine[]): Id[] => cart.flatMap((line) => (isHead(line) ? [] : (line.obatid ?? [])));

/**
 * Saves a sale that waits for its QRIS payment and gets its code. Each step is repeated by itself until it is answered, so
 * that one payment never leaves two sales behind. The phone keeps how far it came. Never throws.
 */
export async function createQris(
  payment: Payment,
  world: QrisWorld,
  before: Pick<Kept, 'request' | 'saved' | 'qris'> = {},
): Promise<QrisOutcome> {
  const exit = wayOut(world);
  const run = async (): Promise<QrisOutcome> => {
    const request = before.request ?? (await prepare(payment, world, exit));
    const saved = before.saved ?? (await saveUnpaid(request, world, before.request !== undefined, exit));
    const kept: Kept = { kind: 'qris', payment, request, saved };
    // without it nobody could cancel the sale
    await putDown(kept, world, false);
    const dataQris = before.qris ?? (await askCode(saved, payment, world, exit));
    const code = { ReferenceId: dataQris.external_id, pjid: saved.pjid, pjnofaktur: saved.faktur, qr_string: dataQris.qr_string };
    // an app that closes now shows this very code later: another one could be paid as well
    await putDown({ ...kept, code, qris: dataQris }, world);
    const node = { ...request.fields, status: waitingStatus(world.deviceId()), dataQris, pjid: code.pjid, pjnofaktur: code.pjnofaktur };
    await writeNode(code, node, payment, world);
    return { kind: 'waiting', code };
  };
  try {
    return await run();
  } catch (error) {
    if (error instanceof GivenUp) return { kind: 'given-up' };
    if (error instanceof NoShift) return { kind: 'no-shift' };
    if (error instanceof NotSaved) return { kind: 'failed', message: error.message };
    console.log('no QRIS payment:', (error as Error).message);
    return { kind: 'failed', message: coded('QR15') };
  } finally {
    exit.close();
  }
}

async function prepare(given: Payment, world: World, exit: WayOut): Promise<Request> {
  const payment = paidByQris(given);
  await askFeatures(payment, world, exit);
  const date = world.now();
  await logSelling(payment, world, exit, date);
  const { app_jenis, a, reg, identitaswa, time, shfid, device, ts } = envelope(payment, date);
  const fields = {
    app_jenis,
    a,
    reg,
    identitaswa,
    cart: prepareCart(payment.sale.cart),
    model: invoiceModel(payment, date),
    time,
    shfid,
    device,
    ts,
  };
  const request = { path: 'appenjualanobat-batch/bayarpenjualan-qris-v3', fields };
  await putDown({ kind: 'qris', payment: given, request }, world);
  return request;
}

/** An unpaid sale does no harm: the cashier may leave it at any time. */
async function saveUnpaid(request: Request, world: World, unheard: boolean, exit: WayOut): Promise<Saved> {
  const { ask } = asking<SaveReply>({ world, complete: ({ pjid, faktur }) => !empty(pjid) && !empty(faktur), unheard, restarting: 0 });
  const { status, pjid = '', faktur = '', message } = (await ask(request, exit.unlessGivenUp, exit.again)) ?? {};
  if (status === 3) throw new NoShift();
  if (status !== 1) throw new NotSaved(message ? coded('QR10', message) : coded('QR11'));
  return { pjid, faktur };
}

async function askCode({ pjid }: Saved, { identitas }: Payment, world: World, exit: WayOut) {
  const fields = {
    a: identitas.appid,
    reg: identitas.reg,
    id: pjid,
    user: identitas.username,
    note: 'Penjualan Obat Mobile',
    device: 'mobile',
  };
  const { ask } = asking<CodeReply>({ world, complete: () => true, restarting: 0 });
  for (;;) {
    const { status, qris, message } = (await ask({ path: 'appenjualanobat-batch/qris-v3', fields }, exit.unlessGivenUp, exit.again)) ?? {};
    if (status === 1 && qris?.external_id && qris.qr_string) return qris;
    if (status === 1) throw new NotSaved(coded('QR12', message));
    if (!isFailUploadFileMsg(message)) throw new NotSaved(coded('QR14'));
    await exit.again(1000);
  }
}

/**
 * The customer sees the code after a while even when the database can't be reached. The node is written as soon as it can be:
 * without it nobody learns of the payment.
 */
async function writeNode({ ReferenceId }: QrisCode, node: object, { identitas }: Payment, world: QrisWorld): Promise<void> {
  const isIts = ({ code }: Kept) => code?.ReferenceId === ReferenceId;
  const written = async () => {
    do {
      try {
        await world.writeNode(identitas.appid, ReferenceId, node);
        break;
      } catch (error) {
        console.log('QRIS node:', (error as Error).message);
        await world.wait(5000);
      }
    } while ((await world.kept(identitas)).some((one) => isIts(one) && !one.unwanted));
    // codes that nobody pays are kept for a week: without their request they take half the room
    await world.kept(identitas, (all) => all.map((one) => (isIts(one) ? { ...one, request: undefined, qris: undefined } : one)));
  };
  await Promise.race([written(), world.wait(15_000)]);
}
