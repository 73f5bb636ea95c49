import type { Answer } from '#/core/server/answer';
import { isRebootDbMsg } from '#/core/server/serverMessages';
import { type QrisCode, waitingStatus } from '#/payment/qris/createQris';
import type { Request } from '#/payment/save/payment';
import type { Id } from '#/sale/types';

type Node = { status?: string; pjid?: Id; pjnofaktur?: string; dataQris?: { qr_string?: string } };

/** What watching codes needs of the world. */
type CodeWorld = {
  session: () => Promise<{ appid: string; reg: string }>;
  deviceId: () => string;
  /** The tenant's waiting sales with this status, by their codes' references. */
  findNodes: (appid: string, status: string) => Promise<Record<string, Node>>;
  /** Runs `fn` with the node as it is, and at each change; with null once it is gone. Gives the end of it. */
  onNode: (appid: string, ReferenceId: string, fn: (node: Node | null) => void) => () => void;
  readNode: (appid: string, ReferenceId: string) => Promise<Node | null>;
  removeNode: (appid: string, ReferenceId: string) => Promise<void>;
  /** What the payment gateway says of a code. Rejects when it can't be asked, or says nothing. */
  codeStatus: (ReferenceId: string) => Promise<string>;
  post: <T>(request: Request) => Promise<Answer<T>>;
  wait: (ms: number) => Promise<void>;
  /** The customer has paid. Resolves once the cashier knows; the code is then forgotten. */
  paid: (code: QrisCode) => Promise<void>;
};

/** What came of taking a code back. */
export type Cancelled =
  | { kind: 'cancelled' }
  /** It can't be paid any more; whether it was, nobody says. */
  | { kind: 'inactive' }
  /** `paid`: its receipt is about to open. */
  | { kind: 'refused'; message: string; paid?: boolean }
  | { kind: 'unknown' };

/** Codes are watched here, not by a screen: a payment that arrives after its screen was left is finished all the same. */
export function qrisCodes(world: CodeWorld) {
  const watches = new Map<string, () => void>();
  /** Paid, and the cashier is being told: the till may open again meanwhile. */
  const telling = new Set<string>();

  const end = (ReferenceId: string) => {
    watches.get(ReferenceId)?.();
    watches.delete(ReferenceId);
  };
  const remove = (appid: string, ReferenceId: string) =>
    void world.removeNode(appid, ReferenceId).catch((error: Error) => console.log('QRIS node not removed:', error.message));

  /** Waits for the payment of a code and finishes it, once. */
  async function watchPayment(code: QrisCode): Promise<void> {
    const { appid } = await world.session();
    const { ReferenceId } = code;
    if (watches.has(ReferenceId) || telling.has(ReferenceId)) return;
    let before: string | undefined;
    let ended = false;
    watches.set(ReferenceId, () => (ended = true));
    /** Anybody can write to a node, so the gateway has to confirm it: a code that can still be paid hasn't been. */
    const confirm = async () => {
      const ask = () => world.codeStatus(ReferenceId).catch(() => undefined);
      let status = await ask();
      // the gateway may know of a payment some seconds later than the database
      for (let active = 0; !ended && (!status || (status === 'ACTIVE' && active++ < 6)); status = await ask()) await world.wait(5000);
      if (ended || status === 'ACTIVE') return;
      end(ReferenceId);
      telling.add(ReferenceId);
      // told first: an app that closes now finds the paid node again
      await world.paid(code).finally(() => telling.delete(ReferenceId));
      remove(appid, ReferenceId);
    };
    const stop = world.onNode(appid, ReferenceId, (node) => {
      if (ended) return;
      // one that is gone was dealt with elsewhere; one that has never been there may still be written
      if (!node) return before === undefined ? undefined : end(ReferenceId);
      const now = JSON.stringify(node);
      const changed = before === undefined ? node.status !== waitingStatus(world.deviceId()) : now !== before;
      before = now;
      if (changed) confirm().catch((error: Error) => console.log('QRIS payment not told:', error.message));
    });
    if (ended) return stop();
    watches.set(ReferenceId, () => {
      ended = true;
      stop();
    });
  }

  /** Whether the server has marked a payment. Anybody could do that: it counts for a code that is no longer active. */
  const isMarked = async (ReferenceId: string): Promise<boolean> => {
    const node = await world.readNode((await world.session()).appid, ReferenceId);
    // one that is gone was dealt with
    return node !== null && node.status !== waitingStatus(world.deviceId());
  };

  const cancelling = new Set<Id>();

  /** Takes an unpaid sale back, with its code when it has one. Unless that is certain it is watched on. */
  async function cancelQris({ ReferenceId, pjid }: Pick<QrisCode, 'pjid'> & Partial<QrisCode>): Promise<Cancelled> {
    try {
      // after a lost answer the code may be inactive because of that very request: only the server can tell then
      if (ReferenceId && !cancelling.has(pjid) && (await world.codeStatus(ReferenceId)) !== 'ACTIVE') {
        const paid = await isMarked(ReferenceId).catch(() => false);
        return paid ? { kind: 'refused', message: 'Faktur QRIS sudah dibayar, tidak bisa dibatalkan.', paid } : { kind: 'inactive' };
      }
      const { appid, reg } = await world.session();
      cancelling.add(pjid);
      const cancel = () =>
        world.post<{ status: number; message?: string; errorMessage?: string }>({
          path: 'appenjualanobat-batch/batal-qris',
          fields: { a: appid, reg, id: pjid },
        });
      let answer = await cancel();
      for (let tries = 1; tries < 3 && answer.kind === 'failed'; tries++) answer = await cancel();
      if (answer.kind === 'failed') throw answer.error;
      if (isRebootDbMsg(answer.data.errorMessage)) return { kind: 'unknown' };
      const status = Number(answer.data.status);
      // what is no clear yes counts once nobody can pay the code any more
      if (status !== 0 && status !== 1 && ReferenceId && (await world.codeStatus(ReferenceId)) === 'ACTIVE') return { kind: 'unknown' };
      cancelling.delete(pjid);
      if (status === 0) {
        const paid = ReferenceId !== undefined && (await isMarked(ReferenceId).catch(() => false));
        return { kind: 'refused', message: answer.data.message ?? '', paid };
      }
      if (ReferenceId) {
        end(ReferenceId);
        remove(appid, ReferenceId);
      }
      return { kind: 'cancelled' };
    } catch (error) {
      console.log('QRIS not cancelled:', (error as Error).message);
      return { kind: 'unknown' };
    }
  }

  /** Whether the database knows a code. One that can't be asked is taken to. */
  const isKnown = async ({ ReferenceId }: QrisCode): Promise<boolean> =>
    (await world.readNode((await world.session()).appid, ReferenceId).catch(() => undefined)) !== null;

  /** Whether a customer has paid a code, or still can. Unless it is certain that not, she may have. */
  async function mayBePaid({ ReferenceId }: QrisCode): Promise<boolean> {
    try {
      return (await world.codeStatus(ReferenceId)) === 'ACTIVE' || (await isMarked(ReferenceId));
    } catch {
      return true;
    }
  }

  /**
   * A code that this phone left waiting, the latest one that can still be paid. All of them are watched: one that has run
   * out doesn't hold up the till, and should it have been paid its receipt opens when the server says so. Nobody is to pay an
   * unwanted one.
   */
  async function findWaitingQris(unwanted: readonly string[]): Promise<QrisCode | undefined> {
    const { appid } = await world.session();
    const nodes = Object.entries(await world.findNodes(appid, waitingStatus(world.deviceId()))).sort(([one], [other]) =>
      one < other ? 1 : -1,
    );
    const codes = nodes.flatMap(([ReferenceId, { pjid, pjnofaktur, dataQris }]) =>
      pjid && pjnofaktur ? { ReferenceId, pjid, pjnofaktur, qr_string: dataQris?.qr_string ?? '' } : [],
    );
    for (const code of codes) await watchPayment(code);
    for (const code of codes.filter(({ ReferenceId }) => !unwanted.includes(ReferenceId))) {
      // a gateway that can't be asked is no reason to hide a code that a customer may be scanning
      const status = await world.codeStatus(code.ReferenceId).catch(() => 'ACTIVE');
      if (status === 'ACTIVE' && watches.has(code.ReferenceId)) return code;
    }
    return undefined;
  }

  /** The session is over. Whoever opens the till next watches the codes anew. */
  const stopWatching = () => {
    [...watches.keys()].forEach(end);
    telling.clear();
    cancelling.clear();
  };

  return { watchPayment, cancelQris, isKnown, mayBePaid, findWaitingQris, stopWatching };
}
