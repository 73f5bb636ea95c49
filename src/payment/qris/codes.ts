import type { Answer } from '#/core/server/answer';
import { type QrisCode, waitingStatus } from '#/payment/qris/createQris';
import type { Request } from '#/payment/save/payment';
import type { CartLine, Id } from '#/sale/types';

type Node = { status?: string; pjid?: Id; pjnofaktur?: string; dataQris?: { qr_string?: string } };

/** What watching codes needs of the world. */
type CodeWorld = {
  session: () => Promise<{ appid: string; reg: string }>;
  deviceId: () => string;
  /** The tenant's waiting sales with this status, by their codes' references. */
  findNodes: (appid: string, status: string) => Promise<Record<string, Node>>;
  /** Runs `fn` with the node as it is, and at each change; with null once it is gone. Gives the end of it. */
  onNode: (appid: string, ReferenceId: string, fn: (node: Node | null) => void) => () => void;
  removeNode: (appid: string, ReferenceId: string) => Promise<void>;
  /** What the payment gateway says of a code. Rejects when it can't be asked. */
  codeStatus: (ReferenceId: string) => Promise<string | undefined>;
  post: <T>(request: Request) => Promise<Answer<T>>;
  /** The customer has paid. `cart` is what the code was for, when this app has made it. */
  paid: (code: QrisCode, cart: readonly CartLine[] | undefined, appid: string) => void;
};

const cancelFailed = 'Terjadi kesalahan saat Batal Pembayaran QRIS';

/** Codes are watched here, not by a screen: a payment that arrives after its screen was left is finished all the same. */
export function qrisCodes(world: CodeWorld) {
  const watches = new Map<string, () => void>();

  const end = (ReferenceId: string) => {
    watches.get(ReferenceId)?.();
    watches.delete(ReferenceId);
  };
  const remove = (appid: string, ReferenceId: string) =>
    void world.removeNode(appid, ReferenceId).catch((error: Error) => console.log('QRIS node not removed:', error.message));

  /** Waits for the payment of a code and finishes it, once. */
  async function watchPayment(code: QrisCode, cart?: readonly CartLine[]): Promise<void> {
    const { appid } = await world.session();
    const { ReferenceId } = code;
    if (watches.has(ReferenceId)) return;
    let before: string | undefined;
    let ended = false;
    watches.set(ReferenceId, () => (ended = true));
    const stop = world.onNode(appid, ReferenceId, (node) => {
      if (ended) return;
      const now = JSON.stringify(node);
      const changed = before === undefined ? node?.status !== waitingStatus(world.deviceId()) : now !== before;
      before = now;
      if (!node || changed) end(ReferenceId);
      // a node that is gone was dealt with elsewhere
      if (!node || !changed) return;
      remove(appid, ReferenceId);
      world.paid(code, cart, appid);
    });
    if (ended) return stop();
    watches.set(ReferenceId, () => {
      ended = true;
      stop();
    });
  }

  /** Takes an unpaid code back. Gives what to tell the cashier when that can't be done; the code is then watched on. */
  async function cancelQris({ ReferenceId, pjid }: QrisCode): Promise<string | undefined> {
    try {
      if ((await world.codeStatus(ReferenceId)) !== 'ACTIVE') return 'Faktur QRIS sudah dibayar, tidak bisa dibatalkan.';
      const { appid, reg } = await world.session();
      const cancel = () => world.post<{ status: number; message?: string }>({ path: 'appenjualanobat-batch/batal-qris', fields: { a: appid, reg, id: pjid } });
      let answer = await cancel();
      // whoever asks the gateway again after a lost answer is told that the code has been paid
      for (let tries = 1; tries < 3 && answer.kind === 'failed'; tries++) answer = await cancel();
      if (answer.kind === 'failed') throw answer.error;
      if (Number(answer.data.status) === 0) return answer.data.message || cancelFailed;
      end(ReferenceId);
      remove(appid, ReferenceId);
      return undefined;
    } catch (error) {
      console.log('QRIS not cancelled:', (error as Error).message);
      return cancelFailed;
    }
  }

  /**
   * A code that this phone left waiting, the latest one that can still be paid. All of them are watched: one that has run
   * out doesn't hold up the till, and should it have been paid its receipt opens when the server says so.
   */
  async function findWaitingQris(): Promise<QrisCode | undefined> {
    const { appid } = await world.session();
    const nodes = Object.entries(await world.findNodes(appid, waitingStatus(world.deviceId()))).sort(([one], [other]) => (one < other ? 1 : -1));
    const codes = nodes.flatMap(([ReferenceId, { pjid, pjnofaktur, dataQris }]) =>
      pjid && pjnofaktur ? { ReferenceId, pjid, pjnofaktur, qr_string: dataQris?.qr_string ?? '' } : [],
    );
    for (const code of codes) await watchPayment(code);
    for (const code of codes) {
      // a gateway that can't be asked is no reason to hide a code that a customer may be scanning
      const status = await world.codeStatus(code.ReferenceId).catch(() => 'ACTIVE');
      if (status === 'ACTIVE' && watches.has(code.ReferenceId)) return code;
    }
    return undefined;
  }

  return { watchPayment, cancelQris, findWaitingQris };
}
