import type { Answer } from '#/core/server/answer';
import type { QrisWorld } from '#/payment/qris/createQris';
import type { Kept, Payment, Request } from '#/payment/save/payment';
import { line } from '#/sale/cart/fixtures';
import { intialfakturdetail } from '#/sale/state';

export type Reply = { status?: number; [field: string]: unknown };

export const payment = (fields: Partial<Payment> = {}): Payment => ({
  ts: '2026-12-21 09:05:03.1230',
  start: 1,
  identitas: {
    appid: '101',
    app_jenis: '1',
    kl_id: '11',
    kl_nama: 'Apotek',
    reg: '1',
    nama_lengkap: 'Budi Santoso',
    uid: '1',
    username: 'budi',
    domain: 'sehat',
  },
  sale: {
    cart: [line({ hrgjual1: '10050' })],
    detail: { pasid: '', pasnama: '', pasmember: false, dokid: '', doknama: '', pjresep: 'R-7' },
    gudang: { gudid: 1, gudnama: 'Gudang Utama' },
    sales: { user_id: null },
    shift: { shfid: 32 },
    stgmembership: { stgmemberdiskonstatus: '2' },
  } as unknown as Payment['sale'],
  fakturdetail: { ...intialfakturdetail(), pjtunai: '20000', pjdiskon: '12.35', pjpajak: '11.00' },
  promotion: { pjpromo: 0, pjnominalpromo: 0, pjdiskonpromo: 0 },
  listCustom: [{ cst_id: 82 }],
  step: 100,
  ...fields,
});

/** A world that answers posts from a list, the last answer for ever, and whose clock runs instead of waiting. It keeps one payment. */
export function world(replies: (Reply | Error)[], changes: Partial<QrisWorld> = {}) {
  const posts: (Request & { at: number })[] = [];
  const logs: (string | undefined)[] = [];
  const uploads: string[] = [];
  let kept: Kept[] = [{ kind: 'sale', payment: payment() }];
  let time = Date.parse('2026-12-21T09:05:03');
  const start = time;
  const answer = (): Answer<unknown> => {
    const reply = replies.length > 1 ? replies.shift()! : replies[0]!;
    if (reply instanceof Error) return { kind: 'failed', error: reply };
    return reply.status === 1 ? { kind: 'done', data: reply } : { kind: 'refused', status: reply.status, message: '', data: reply };
  };
  const made: QrisWorld = {
    now: () => new Date(time),
    wait: async (ms) => void (time += ms),
    features: async () => [{ cst_id: 82 }],
    log: async ({ keterangan }) => ({ status: logs.push(keterangan) && 1 }),
    upload: async (name) => void uploads.push(name),
    post: async (request) => {
      posts.push({ ...request, at: (time - start) / 1000 });
      return answer() as never;
    },
    sold: () => {},
    kept: async (_user, change) => (kept = change ? change(kept) : kept),
    others: async () => [],
    hasAccount: async () => true,
    later: () => () => {},
    offerCancel: () => {},
    tell: () => () => {},
    writeNode: async () => {},
    deviceId: () => 'phone-1',
    ...changes,
  };
  return { world: made, posts, logs, uploads };
}
