import { realtime } from '@backoffice/cloud/realtime';
import type { Office, Trouble } from '@backoffice/server/office';
import { items, priceRow, stockOf } from '@backoffice/world/items';

import { postForm } from '#/core/server/post';
import { qrisCodes } from '#/payment/qris/codes';
import { createQris, type QrisCode, type QrisOutcome, type QrisWorld } from '#/payment/qris/createQris';
import { paymentTotals, type Payment, type Unfinished } from '#/payment/save/payment';
import { type SaleOutcome, saveSale } from '#/payment/save/saveSale';
import { resume } from '#/payment/unfinished';
import { newLine } from '#/sale/lines';
import { saleStamp } from '#/sale/saleStamp';
import { intialfakturdetail } from '#/sale/state';
import type { CartLine, MemberPromotion } from '#/sale/types';

import { sales, saleTotal } from './sales';

/** What became of a day's sales. `lost`: confirmed, but not on the server. `doubled`: there more than once. `wrong`: the cashier was told something else. */
export type Day = { sold: number; lost: number; doubled: number; wrong: number; troubles: number; closed: number };

function dice(seed: number) {
  let state = seed;
  const roll = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return { chance: (of: number) => roll() < of, pick: <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)]! };
}

const restarting = { status: 0, errorMessage: 'SQLSTATE[HY000] [2002] Connection refused' };
const troubles: Omit<Trouble, 'match'>[] = [
  { does: 'lost' },
  { does: 'answer-lost' },
  { does: 'late', ms: 3 },
  { does: 'answer', status: 502 },
  { does: 'answer', body: restarting },
];

const never = new Promise<never>(() => {});

/** The phone at the counter: what it keeps outlives the app, everything else ends when the app closes. */
class Phone {
  kept: string | undefined;
  troubles = 0;
  closed = 0;
  /** The phone's clock runs ahead whenever the app waits. */
  time = Date.parse('2026-12-21T08:00:00');
  paid: QrisCode[] = [];
  private watched = new Set<() => void>();
  private closeApp = () => {};

  constructor(
    private readonly office: Office,
    private readonly url: string,
    private readonly luck: ReturnType<typeof dice>,
  ) {}

  /** Starts the app, does something in it, and gives nothing when the app closed before that ended. */
  async app<T>(run: (world: QrisWorld, codes: ReturnType<typeof qrisCodes>) => Promise<T>): Promise<T | undefined> {
    let open = true;
    this.watched.clear();
    const closing = new Promise<undefined>((done) => {
      this.closeApp = () => {
        open = false;
        this.closed++;
        done(undefined);
      };
    });
    const over = <A>(answer: A) => (open ? answer : never);
    const ask = async <A>(match: string, request: () => Promise<A>): Promise<A> => {
      if (this.luck.chance(0.02)) this.closeApp();
      if (!open) return never;
      if (this.luck.chance(0.3)) {
        this.troubles++;
        this.office.trouble({ match, ...this.luck.pick(troubles) });
      }
      const sent = request();
      // the request is on its way when the app closes
      if (this.luck.chance(0.03)) void sent.then(this.closeApp);
      const answer = await sent;
      await Promise.resolve();
      return over(answer);
    };
    const post = <A>(path: string, fields: object, options?: object) => ask(path, () => postForm<A>(`${this.url}/${path}`, fields, options));
    const database = realtime(this.office);
    const world: QrisWorld = {
      now: () => new Date(this.time),
      wait: async (ms) => {
        this.time += ms;
        await new Promise((done) => setImmediate(done));
        return over(undefined);
      },
      features: async () => (this.luck.chance(0.05) ? [] : [{ cst_id: 82 }]),
      log: async (entry) => {
        const answer = await post<{ status: number }>('main/log-user/create-baru', entry);
        return answer.kind === 'failed' ? { status: 0 } : answer.data;
      },
      upload: async (name, text) => {
        const form = new FormData();
        form.append('json_cart', new Blob([text], { type: 'application/json' }), name);
        const answer = await ask('upload-json', () => fetch(`${this.url}/sales/sys/upload-json`, { method: 'POST', body: form }).catch(() => undefined));
        return answer?.ok ? undefined : 'Gagal upload file';
      },
      post: ({ path, fields }) => post(`sales/${path}`, fields),
      sold: () => {},
      keep: async (_, unfinished) => {
        if (open) this.kept = unfinished ? JSON.stringify(unfinished) : undefined;
        return over(undefined);
      },
      tell: () => {},
      writeNode: async (appid, id, node) => {
        if (open) database.set(`tra_penjualan/${appid}/${id}`, JSON.parse(JSON.stringify(node)));
        return over(undefined);
      },
      deviceId: () => 'phone-1',
    };
    const codes = qrisCodes({
      session: async () => ({ appid: '101', reg: '1' }),
      deviceId: world.deviceId,
      findNodes: async (appid, status) => {
        const nodes = (database.get(`tra_penjualan/${appid}`) ?? {}) as Record<string, { status: string }>;
        return Object.fromEntries(Object.entries(nodes).filter(([, node]) => node.status === status));
      },
      onNode: (appid, id, fn) => {
        const tell = () => open && fn(database.get(`tra_penjualan/${appid}/${id}`) as object | null);
        tell();
        this.watched.add(tell);
        return () => void this.watched.delete(tell);
      },
      removeNode: async (appid, id) => database.remove(`tra_penjualan/${appid}/${id}`),
      codeStatus: async (id) => {
        const headers = { Authorization: `Basic ${btoa('development:')}` };
        return ((await (await fetch(`${this.url}/xendit/qr_codes/${id}`, { headers })).json()) as { status: string }).status;
      },
      post: world.post,
      paid: (code) => void this.paid.push(code),
    });
    return Promise.race([run(world, codes), closing]);
  }

  /** The databases tell the app what the servers have changed. */
  hear(): void {
    for (const tell of [...this.watched]) tell();
  }
}

/** Sells all day over a network that fails at every turn, on an app that closes now and then, and counts what the server has at the end. */
export async function badDay(office: Office, url: string, { count, seed }: { count: number; seed: number }): Promise<Day> {
  const luck = dice(seed);
  const phone = new Phone(office, url, luck);
  const { world } = office;
  const opening = sales(world).length;
  const reported = new Map<number, number>();
  let wrong = 0;

  const payment = (cart: CartLine[], pjjenis: 'tunai' | 'qris'): Payment => {
    const identitas = { appid: '101', app_jenis: '1', kl_id: '11', kl_nama: 'Apotek Sehat Sentosa', reg: '1', nama_lengkap: 'Budi Santoso', uid: '1', username: 'budi', domain: 'sehat' };
    const detail = { pjresep: '', dokid: '', doknama: '', pasid: '', pasnama: '', pasmember: false } as unknown as Payment['sale']['detail'];
    const gudang = { gudiddefault: 1, gudid: 1, gudnama: 'Gudang Utama', gudlist: [] };
    return {
      ts: saleStamp(new Date(++phone.time)),
      identitas,
      sale: { cart, detail, gudang, sales: { user_id: null, nama_lengkap: null, saleslist: [] }, shift: { shfid: 32, shfkode: 'SHF-032' }, stgmembership: {} as MemberPromotion },
      fakturdetail: { ...intialfakturdetail(), pjjenis, pjtunai: '100000000' },
      promotion: { pjpromo: 0, pjnominalpromo: 0, pjdiskonpromo: 0 },
      listCustom: [{ cst_id: 82 }],
      step: 0,
    };
  };

  /** Presses "Ya", opens the app again when it closed, and tries anew after each failure, until the cashier is told that it's done. */
  async function settle(of: Payment): Promise<number | QrisCode> {
    const qris = of.fakturdetail.pjjenis === 'qris';
    let next = of;
    for (let presses = 0; ; presses++) {
      let outcome: SaleOutcome | QrisOutcome | undefined = await phone.app<SaleOutcome | QrisOutcome>((app) => (qris ? createQris(next, app) : saveSale(next, app)));
      while (!outcome && phone.kept) {
        const unfinished = JSON.parse(phone.kept) as Unfinished;
        outcome = await phone.app((app) => resume(unfinished, app));
      }
      // closed between the last answer and the receipt: the till is empty, as after any sale
      if (!outcome) return -1;
      if (outcome.kind === 'saved') return Number(outcome.pjid);
      if (outcome.kind === 'waiting') return outcome.code;
      if (presses > 50) throw new Error(`never saved: ${JSON.stringify(outcome)}`);
      if (outcome.kind === 'failed' && 'stored' in outcome && outcome.stored) next = { ...next, ts: saleStamp(new Date(++phone.time)) };
    }
  }

  /** The customer pays the code, or changes their mind and pays cash; the app may close while the code is on the screen. */
  async function scan(code: QrisCode, cart: CartLine[]): Promise<number> {
    let reopened = luck.chance(0.4);
    if (reopened && luck.chance(0.3)) {
      office.do('pay-qris', { ReferenceId: code.ReferenceId });
      if (await phone.app((_, codes) => codes.findWaitingQris())) wrong++;
      return Number(code.pjid);
    }
    for (; ; reopened = true) {
      const done = await phone.app(async (_, codes) => {
        const shown = reopened ? await codes.findWaitingQris() : code;
        // the app closed while the code was being cancelled
        if (!shown) return 'cancelled';
        await codes.watchPayment(code, cart);
        if (luck.chance(0.3)) {
          // a code that can't be cancelled any more is closed by the cashier
          if (!(await codes.cancelQris(code))) return 'cancelled';
          if ((await codes.findWaitingQris())?.ReferenceId !== code.ReferenceId) return 'cancelled';
        }
        phone.paid = [];
        office.do('pay-qris', { ReferenceId: code.ReferenceId });
        phone.hear();
        phone.hear();
        if (phone.paid.length !== 1) wrong++;
        return 'paid';
      });
      if (done === 'paid') return Number(code.pjid);
      if (done === 'cancelled') return (await settle(payment(cart, 'tunai'))) as number;
    }
  }

  const shelf = items(world).filter((item) => item.obatjenis !== 'JASA');
  let unseen = 0;
  for (let sold = 0; sold < count; sold++) {
    const cart = [1, 2, 3].slice(0, luck.pick([1, 2, 3])).flatMap(() => {
      const item = luck.pick(shelf);
      const quantity = luck.pick([1, 2]);
      if (stockOf(world, '101', 1, item.obatid) < quantity * item.sold.sodhasilkonversi * 2) return [];
      return newLine(priceRow(world, '101', 1, item), { level: 1, settings: { stgtuslah: 0, stgemba: 0 }, units: [], quantity });
    });
    if (!cart.length) {
      sold--;
      continue;
    }
    const way = luck.chance(0.25) ? 'qris' : 'tunai';
    const of = payment(cart, way);
    const settled = await settle(of);
    const pjid = typeof settled === 'number' ? settled : await scan(settled, cart);
    if (pjid < 0) unseen++;
    else {
      if (reported.has(pjid)) wrong++;
      reported.set(pjid, paymentTotals(of).total);
    }
  }

  office.calm();
  const stored = sales(world).slice(opening);
  const known = stored.filter(({ header }) => reported.has(header.pjid));
  wrong += known.filter((sale) => Math.abs(saleTotal(sale) - reported.get(sale.header.pjid)!) > 3).length;
  return {
    sold: count,
    lost: reported.size - known.length + Math.max(0, unseen - (stored.length - known.length)),
    doubled: Math.max(0, stored.length - known.length - unseen),
    wrong,
    troubles: phone.troubles,
    closed: phone.closed,
  };
}
