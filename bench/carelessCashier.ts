import qs from 'qs';

import { realtime } from '@backoffice/cloud/realtime';
import feature from '@backoffice/payment/feature';
import { BadRequest, type Handler, Reply, type Request as Received } from '@backoffice/server/contract';
import type { Office } from '@backoffice/server/office';
import type { Paper } from '@backoffice/world/books';
import { batchesOf, papersOf, stockOf } from '@backoffice/world/facts';
import { priceRow } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { openShift, startShift } from '@backoffice/world/shifts';
import { post } from '@backoffice/world/writer';
import { getSekarang } from '#/core/format/dates';
import type { Answer } from '#/core/server/answer';
import { ServerError } from '#/core/server/post';
import { qrisCodes } from '#/payment/qris/codes';
import type { QrisCode, QrisWorld } from '#/payment/qris/createQris';
import { counter, type News, type Till } from '#/payment/save/counter';
import { type Kept, type Payment, paymentTotals, type Request } from '#/payment/save/payment';
import { groupHeadTotals, newHead } from '#/sale/cart/groups';
import { newLine } from '#/sale/cart/lines';
import { saleStamp } from '#/sale/saleStamp';
import { intialfakturdetail } from '#/sale/state';
import type { CartLine, MemberPromotion } from '#/sale/types';

import { dice } from './careless/dice';

/**
 * What became of a day's sales. lost: goods and money changed hands, but the server has no sale. doubled: it has several.
 * misreported: the cashier was told something else than what the server has, or nothing. kept: the phone still holds it.
 */
type Day = {
  sold: number;
  lost: number;
  doubled: number;
  misreported: number;
  kept: number;
  steps: Record<string, number>;
  stories: string[][];
};

const never = new Promise<never>(() => {});
const signedOut = new Error('the session is over');
const full = new Error('the phone has no room left');
const routes = feature.routes as Record<string, Handler>;
const people = { '1': 'budi', '2': 'siti' } as const;
type Uid = keyof typeof people;

type Customer = {
  id: number;
  cart: CartLine[];
  version: number;
  /** On the last payment that was confirmed; each has its own. */
  mark: string;
  /** Still at the counter, gone with the goods, gone without. */
  is: 'here' | 'served' | 'gone';
  /** Has handed over cash, or scanned the code. */
  gave?: 'money' | 'scan';
  told?: News['kind'] | 'nothing';
  /** The accounts in which her code was asked for or shown: nobody else knows of it. */
  seenBy: Set<Uid>;
  /** Was told that it is saved. */
  bought?: true;
  story: string[];
};

type Screen = { start: number; of?: Customer; cart: CartLine[] };

const goodsIn = (cart: readonly CartLine[]) => cart.map(({ obatid, pjjumlah }) => `${pjjumlah} of ${obatid}`).join();

/** The cashier's mark on a sale; the seeded ones have none. */
const markOf = ({ more }: Readonly<Paper>) => more?.till?.model.pjfakturpajak ?? '';

/** One day at one phone. */
class Counter {
  private readonly luck: ReturnType<typeof dice>;
  private time = Date.parse('2026-12-21T08:00:00');
  private shifted = 0;
  private readonly storage = new Map<string, string>();
  private readonly customers: Customer[] = [];
  private readonly noted: Record<string, number> = {};
  private troubled = true;
  private outage = 0;
  private onTheWay: { key: string; at: number; arrive: () => void }[] = [];
  private readonly unheard = new Set<string>();
  private misreported = 0;
  private soldOut: number[] = [];
  private marks = 0;
  private cancel?: () => void;
  private payAgain?: () => void;
  private readonly paidByCode = new Set<number>();
  /** What the till has named as left in another account. */
  private left: Payment[] = [];
  /** The sale that was last on the screen before the till was emptied by itself. */
  private cleared?: Screen;

  private get books() {
    return booksAt(this.office.world, '101');
  }

  // what ends with the app
  private life = {};
  private closeApp = () => {};
  private uid: Uid = '1';
  private session = 0;
  private screen: Screen = { start: 0, cart: [] };
  private readonly watched = new Set<() => void>();
  private shown: QrisCode | undefined;
  private actions!: ReturnType<typeof counter>;
  private codes!: ReturnType<typeof qrisCodes>;

  constructor(
    private readonly office: Office,
    seed: number,
    private readonly faults: number,
    private readonly stragglers: boolean,
  ) {
    this.luck = dice(seed);
    office.reset(() => getSekarang(new Date(this.time)));
    startShift(this.books, 2, office.world.now, 0);
  }

  private note(what: string, of?: Customer): void {
    const kind = what.split(':')[0]!;
    this.noted[kind] = (this.noted[kind] ?? 0) + 1;
    for (const one of of ? [of] : this.customers.filter(({ story, is }) => is === 'here' || story.length < 60)) one.story.push(what);
  }

  private readonly now = () => new Date(this.time + this.shifted);

  /** Things that happen at any moment. */
  private happen(): void {
    this.time += 20 + this.luck.upTo(200);
    for (const one of this.onTheWay.splice(0)) {
      if (one.at <= this.time) one.arrive();
      else this.onTheWay.push(one);
    }
    if (!this.troubled) return;
    const { luck, faults } = this;
    if (luck.chance(0.012 * faults)) this.close();
    if (luck.chance(0.004 * faults)) this.signIn(luck.pick(['1', '2'] as const));
    if (luck.chance(0.004 * faults)) {
      this.shifted = luck.pick([0, -3_600_000, 3_600_000, -luck.upTo(5000), -86_400_000]);
      this.note('the clock is moved');
    }
    if (luck.chance(0.003 * faults)) this.newShift();
    if (luck.chance(0.003 * faults)) this.sellOut();
    if (luck.chance(0.02 * faults)) this.scan();
    if (this.payAgain && luck.chance(0.005)) {
      const again = this.payAgain;
      this.payAgain = undefined;
      again();
    }
    if (this.cancel && luck.chance(0.1)) {
      this.note('the cashier presses "Batal"');
      this.cancel();
    }
  }

  private newShift(): void {
    const { books } = this;
    const open = openShift(books, Number(this.uid));
    if (!open) return;
    books.shifts.set(open.shfid, { ...open, shftutup: 'elsewhere' });
    startShift(books, open.uid, open.shfbuka, 0);
    this.note('the shift is closed elsewhere, another opened');
  }

  /** Somebody counts an item: so much is there. */
  private counted(obatid: number, base: number): void {
    const { books } = this;
    const lines = batchesOf(books, { obatid, gudid: 1 }).map(({ mshid }, at) => ({
      obatid,
      mshid,
      sodid: 0,
      qty: 0,
      price: 0,
      total: 0,
      base: at ? 0 : base,
    }));
    post(books, { kind: 'count', state: 'booked', no: '', at: this.office.world.now, uid: 1, total: 0, lines });
  }

  private sellOut(): void {
    if (this.soldOut.length) {
      for (const obatid of this.soldOut.splice(0)) this.counted(obatid, 300);
      return this.note('the stock is back');
    }
    for (const { obatid } of this.shelf()) {
      this.counted(obatid, 0);
      this.soldOut.push(obatid);
    }
    this.note('everything is sold out elsewhere');
  }

  /** A customer who looks at a code pays it, whether the app runs or not. Nobody shows her one whose sale is unfinished elsewhere. */
  private scan(): void {
    const of = this.customers.find((one) => one.is === 'here' && !one.gave && one.told === 'waiting' && !this.elsewhere(one));
    if (!of) return;
    try {
      const ReferenceId = this.codeOf(of);
      // what is paid before the phone has reached the database is beyond what it can know
      if (!ReferenceId || !realtime(this.office).get(`tra_penjualan/101/${ReferenceId}`)) return;
      this.office.do('pay-qris', { ReferenceId });
    } catch {
      return;
    }
    of.gave = 'scan';
    this.note('the customer scans the code', of);
    for (const tell of [...this.watched]) tell();
  }

  /** Whose codes have been on the screen. */
  private readonly codesShown = new Map<string, Customer>();
  private readonly codeOf = (of: Customer) => [...this.codesShown].findLast(([, one]) => one === of)?.[0];

  /** What the phone holds, whoever's it is. */
  private readonly kept = () => [...this.storage.values()].flatMap((text) => JSON.parse(text) as Kept[]);

  private readonly recordOf = ({ ReferenceId }: QrisCode) => this.kept().find(({ code }) => code?.ReferenceId === ReferenceId);

  private customerOfCode(code: QrisCode): Customer {
    const node = realtime(this.office).get(`tra_penjualan/101/${code.ReferenceId}`) as { model: { pjfakturpajak: string } } | null;
    const mark = node?.model.pjfakturpajak ?? this.recordOf(code)!.payment.fakturdetail.pjfakturpajak;
    return this.customers[Number(mark.split('.')[0])]!;
  }

  private close(): void {
    this.note('the app closes');
    this.closeApp();
  }

  private signIn(uid: Uid): void {
    this.note(`signed out, signed in: ${people[uid]}`);
    this.uid = uid;
    this.session += 1;
    this.codes.stopWatching();
    this.shown = undefined;
    this.screen = { start: this.now().getTime(), cart: [] };
    this.left = [];
    this.forgetCleared();
    this.openTill();
  }

  /** What only the till's memory knew of a cart is gone with it. */
  private forgetCleared(): void {
    const known = this.kept().some(({ payment, changed }) => changed && payment.start === this.cleared?.start);
    if (!known) this.cleared = undefined;
  }

  private closed = true;

  /** What the server does with a request. */
  private carryOut(route: string, fields: object, more: Partial<Received> = {}): Answer<never> {
    const body = qs.parse(qs.stringify(fields), { depth: 20, arrayLimit: 10000, parameterLimit: 100000 });
    try {
      const reply = routes[route]!({
        body,
        world: this.office.world,
        office: this.office,
        headers: {},
        params: {},
        files: [],
        ...more,
      } as never) as { status: number; message?: string };
      if (reply instanceof Reply) return { kind: 'failed', error: new ServerError(reply.status, reply.body) };
      return reply.status === 1
        ? { kind: 'done', data: reply as never }
        : { kind: 'refused', status: reply.status, message: reply.message ?? '', data: reply as never };
    } catch (error) {
      if (!(error instanceof BadRequest)) throw error;
      this.note(this.late ? 'a late request is refused' : `REFUSED AS WRONG: ${error.message.slice(0, 90)}`);
      return { kind: 'failed', error: new ServerError(400, { status: 0, message: error.message }) };
    }
  }

  private readonly gateway = (external_id: string) => ({
    headers: { authorization: `Basic ${Buffer.from('development:').toString('base64')}` },
    params: { external_id },
  });

  private canBePaid(ReferenceId?: string): boolean {
    if (!ReferenceId) return false;
    const { data } = this.carryOut('GET xendit/qr_codes/:external_id', {}, this.gateway(ReferenceId)) as unknown as {
      data: { status: string };
    };
    return data.status === 'ACTIVE';
  }

  private late = false;

  /** Nobody hears the answer any more. */
  private arriveLate(name: string, carryOut: () => void): void {
    this.note(`${name}: the late request arrives`);
    this.late = true;
    carryOut();
    this.late = false;
  }

  /** A request over a network and through servers that fail in every way. */
  private request(name: string, key: string, carryOut: () => Answer<never>): Answer<never> {
    const answer = this.disturbed(name, key, carryOut);
    // a try that arrives after a later one was refused is beyond what a phone can know
    if (answer.kind === 'refused' && !this.stragglers) this.onTheWay = this.onTheWay.filter((one) => one.key !== key);
    return answer;
  }

  private disturbed(name: string, key: string, carryOut: () => Answer<never>): Answer<never> {
    const { luck } = this;
    const refused = (data: object) =>
      ({ kind: 'refused', status: 0, message: '', data: { status: 0, ...data } }) as unknown as Answer<never>;
    const lost = (error = new Error('Network request failed')) => {
      this.unheard.add(key);
      return { kind: 'failed', error } as const;
    };
    if (!this.troubled) return carryOut();
    if (this.time < this.outage) {
      if (luck.chance(0.1)) carryOut();
      this.note(`${name}: an error during an outage`);
      return lost(new ServerError(502, '<html>Bad Gateway</html>'));
    }
    if (this.unheard.delete(key) && luck.chance(0.1 * this.faults)) {
      this.note(`${name}: refused after a lost answer`);
      return refused({ message: 'Penjualan sedang diproses' });
    }
    if (!luck.chance(0.25 * this.faults)) return carryOut();
    // a cancellation is refused by status 0 alone
    const odd = name === 'batal-qris' ? 'empty' : 'status 7';
    const trouble = luck.pick([
      'lost',
      'answer lost',
      'late',
      'half',
      'no number',
      'empty',
      'page',
      'outage',
      'restarting',
      'unreadable',
      odd,
    ] as const);
    const arrives = luck.chance(0.5);
    this.note(
      `${name}: ${trouble}${['half', 'empty', 'page', 'status 7'].includes(trouble) ? (arrives ? ', carried out' : ', not carried out') : ''}`,
    );
    switch (trouble) {
      case 'lost':
        return lost();
      case 'answer lost':
        carryOut();
        return lost();
      case 'late':
        this.onTheWay.push({ key, at: this.time + luck.upTo(400_000), arrive: () => this.arriveLate(name, carryOut) });
        this.time += 180_000;
        return lost(new Error('no answer within 180000 ms'));
      case 'no number': {
        const answer = carryOut();
        if (answer.kind !== 'done') return answer;
        this.unheard.add(key);
        return { kind: 'done', data: { status: 1 } as never };
      }
      case 'outage':
        this.outage = this.time + luck.upTo(150_000);
        return lost(new ServerError(500, ''));
      case 'restarting':
        return refused({ errorMessage: 'SQLSTATE[HY000] [2002] Connection refused' });
      case 'unreadable':
        return refused({ message: '(kode:01) Gagal membaca data' });
      default:
        if (arrives) carryOut();
        this.unheard.add(key);
        if (trouble === 'status 7') return { kind: 'refused', status: 7, message: '', data: { status: 7 } as never };
        return lost(new ServerError(200, { half: '{"status":1,"pj', empty: '', page: '<html>Masuk ke WiFi</html>' }[trouble]));
    }
  }

  /** Starts the app with nothing in its memory. */
  private start(): Promise<undefined> {
    this.life = {};
    this.closed = false;
    this.watched.clear();
    this.shown = undefined;
    this.cancel = undefined;
    this.screen = { start: this.now().getTime(), cart: [] };
    this.session += 1;
    this.left = [];
    this.forgetCleared();
    this.codes = this.watchCodes();
    const closing = new Promise<undefined>((done) => {
      this.closeApp = () => {
        this.life = {};
        this.closed = true;
        done(undefined);
      };
    });
    this.openTill();
    return closing;
  }

  private closing: Promise<undefined> = Promise.resolve(undefined);

  /** Does something in the app; gives up when the app closes. */
  private async app(run: () => Promise<unknown>): Promise<void> {
    if (this.closed) this.closing = this.start();
    const ended = run().catch((error: Error) => {
      // the screens log it, and the cashier tries again
      if (error !== signedOut && error !== full) throw error;
    });
    await Promise.race([ended, this.closing]);
  }

  /** What the app does one after the other, until it closes or this session is over. */
  private steps(session?: number) {
    const { life } = this;
    const goesOn = async () => {
      this.happen();
      await undefined;
      if (life !== this.life) await never;
      if (session !== undefined && session !== this.session) throw signedOut;
    };
    return async <T>(run: () => T): Promise<T> => {
      await goesOn();
      const result = run();
      // the app may close before anybody learns of it
      await goesOn();
      return result;
    };
  }

  private posts(step: ReturnType<Counter['steps']>): QrisWorld['post'] {
    const post = (request: Request) =>
      step(() => {
        const name = request.path.split('/')[1]!;
        const fields = request.fields as { ts?: string; id?: string };
        return this.request(name, `${name}${fields.ts ?? fields.id}`, () => this.carryOut(`POST sales/${request.path}`, request.fields));
      });
    return post as QrisWorld['post'];
  }

  /** Whoever is signed in, the app has one list of watched codes. */
  private watchCodes() {
    const { life, luck } = this;
    const database = realtime(this.office);
    const step = this.steps();
    return qrisCodes({
      session: async () => ({ appid: '101', reg: '1' }),
      deviceId: () => 'phone-1',
      findNodes: (appid, status) =>
        step(() =>
          Object.fromEntries(
            Object.entries((database.get(`tra_penjualan/${appid}`) ?? {}) as Record<string, { status: string }>).filter(
              ([, node]) => node.status === status,
            ),
          ),
        ),
      onNode: (appid, id, fn) => {
        const tell = () => life === this.life && fn(database.get(`tra_penjualan/${appid}/${id}`) as object | null);
        tell();
        this.watched.add(tell);
        return () => void this.watched.delete(tell);
      },
      readNode: (appid, id) => step(() => database.get(`tra_penjualan/${appid}/${id}`) as { status: string } | null),
      removeNode: (appid, id) => step(() => database.remove(`tra_penjualan/${appid}/${id}`)),
      codeStatus: (external_id) =>
        step(() => {
          if (this.troubled && luck.chance(0.2 * this.faults)) throw new Error('Network request failed');
          const answer = this.carryOut('GET xendit/qr_codes/:external_id', {}, this.gateway(external_id));
          // the gateway's answer has no status 1
          return (answer as unknown as { data: { status: string } }).data.status;
        }),
      post: this.posts(step),
      wait: (ms) => step(() => void (this.time += ms)),
      paid: (code) => this.actions.paid(code),
    });
  }

  private openTill(): void {
    const { life, session, uid, luck, office } = this;
    const user = { appid: '101', uid };
    const step = this.steps(session);
    const world: QrisWorld = {
      now: this.now,
      wait: (ms) => step(() => void (this.time += ms)),
      features: () => step(() => (luck.chance(0.05) ? [] : [{ cst_id: 82 }])),
      log: () => step(() => ({ status: this.troubled && luck.chance(0.03 * this.faults) ? 0 : 1 })),
      upload: (name, text) =>
        step(() => {
          const file = { field: 'json_cart', name, type: 'application/json', data: Buffer.from(text) };
          const answer = this.request('upload', name, () => this.carryOut('POST sales/sys/upload-json', {}, { files: [file] }));
          return answer.kind === 'done' ? undefined : 'Gagal upload file';
        }),
      post: this.posts(step),
      sold: () => {},
      kept: (of, change) =>
        step(() => {
          const at = `${of.appid}/${of.uid}`;
          const before = this.storage.get(at) ?? '[]';
          const now = JSON.parse(before) as Kept[];
          const text = JSON.stringify(change?.(now) ?? now);
          if (text !== before && this.troubled && luck.chance(0.01 * this.faults)) {
            this.note(full.message);
            throw full;
          }
          this.storage.set(at, text);
          return JSON.parse(text) as Kept[];
        }),
      others: (of) =>
        step(() => [...this.storage].flatMap(([at, text]) => (at === `${of.appid}/${of.uid}` ? [] : (JSON.parse(text) as Kept[])))),
      later: (_ms, run) => {
        if (luck.chance(0.1)) run();
        return () => {};
      },
      tell: () => () => {},
      offerCancel: (cancel) => {
        this.cancel = cancel;
      },
      writeNode: (appid, id, node) =>
        step(() => {
          if (this.troubled && luck.chance(0.1 * this.faults)) throw new Error('PERMISSION_DENIED');
          realtime(office).set(`tra_penjualan/${appid}/${id}`, JSON.parse(JSON.stringify(node)));
        }),
      deviceId: () => 'phone-1',
    };
    const till: Till = {
      here: () => life === this.life && session === this.session,
      start: () => this.screen.start,
      cart: () => this.screen.cart,
      clear: () => {
        this.cleared = this.screen;
        this.screen = { start: this.now().getTime(), cart: [] };
      },
      beginAnew: () => {
        this.screen = { start: this.now().getTime(), cart: [] };
      },
      putBack: (payment) => {
        if (this.screen.cart.length) this.wrong('a sale was put over another one', this.customerOf(payment));
        if (this.paidByCode.has(payment.start)) this.wrong('a paid sale came back', this.customerOf(payment));
        this.screen = { start: payment.start, cart: payment.sale.cart, of: this.customerOf(payment) };
        this.cleared = undefined;
      },
      tell: (news) => step(() => this.hear(news)),
      isAnother: async (payment) => this.customerOf(payment) !== this.screen.of,
      isUnpaid: async ({ ReferenceId }) => this.codesShown.get(ReferenceId)?.gave !== 'scan',
      newStamp: () => saleStamp(this.now()),
    };
    this.actions = counter(user, world, till, this.codes);
  }

  private readonly customerOf = ({ fakturdetail }: Payment) => this.customers[Number(fakturdetail.pjfakturpajak.split('.')[0])]!;

  private seeCode(code: QrisCode): void {
    const of = this.customerOfCode(code);
    of.seenBy.add(this.uid);
    this.note(`told: a code waits ${code.pjnofaktur}`, of);
    this.codesShown.set(code.ReferenceId, of);
    this.shown = code;
    if (!of.bought) of.told = 'waiting';
  }

  /** What the cashier reads, held against what the server has. */
  private hear(news: News): void {
    if (news.kind === 'waiting') return this.seeCode(news.code);
    if (news.kind === 'elsewhere') {
      this.left = news.payments;
      return;
    }
    const pjid = Number(news.kind === 'saved' ? news.pjid : news.kind === 'paid' ? news.code.pjid : 0);
    const stored = pjid ? this.books.papers.get(pjid) : undefined;
    const mark = news.payment?.fakturdetail.pjfakturpajak ?? markOf(stored!);
    const of = this.customers[Number(mark.split('.')[0])]!;
    of.told = news.kind;
    this.note(`told: ${news.kind} ${mark}${'message' in news ? ` (${news.message.replace(/\s+/g, ' ').slice(-45)})` : ''}`, of);
    if (news.kind === 'paid') this.shown = undefined;
    if (news.kind !== 'saved' && news.kind !== 'paid') return;
    const right =
      stored?.state === 'booked' &&
      markOf(stored) === mark &&
      (!news.payment || Math.abs(stored.total - paymentTotals(news.payment).total) < 3);
    if (!right) this.wrong(`invoice ${pjid} is ${stored && markOf(stored)}`, of);
    if (news.payment && this.cleared?.of === of && this.cleared.start === news.payment.start) {
      const same = goodsIn(this.cleared.cart) === goodsIn(news.payment.sale.cart);
      if (news.changed === same) this.wrong(`the changes since ${mark} are ${same ? 'invented' : 'not told'}`, of);
    }
    of.bought = true;
    if (news.kind === 'paid' && news.payment) this.paidByCode.add(news.payment.start);
    if (news.kind === 'saved' && this.canBePaid(this.codeOf(of))) this.note('saved, while a code for it can still be paid', of);
    if (of.is === 'here') of.is = 'served';
  }

  private wrong(what: string, of: Customer): void {
    this.misreported += 1;
    of.story.push(`MISREPORTED: ${what}`);
  }

  private readonly shelf = () => [...this.books.items.values()].slice(0, 12);

  private newCart(): CartLine[] {
    const { books } = this;
    const mixture = this.luck.chance(0.2) && { ...newHead([], 'racikan'), obatnama: 'Puyer', pjjumlah: '2.00' };
    const lines = this.shelf()
      .slice(this.luck.upTo(8))
      .slice(0, 1 + this.luck.upTo(3))
      .map((item) => {
        if (!this.soldOut.length && stockOf(books, item.obatid, 1) < 200) this.counted(item.obatid, 1000);
        return newLine(priceRow(books, 1, item), {
          level: 1,
          settings: { stgtuslah: 0, stgemba: 0 },
          units: [],
          quantity: 1 + this.luck.upTo(2),
          head: mixture || null,
        });
      });
    return mixture ? groupHeadTotals([mixture, ...lines]) : lines;
  }

  private paying = { start: 0, ts: '' };

  /** A payment screen keeps its time stamp from one try to the next, except after a code; it may also be left and opened again. */
  private stampOnScreen(pjjenis: string): string {
    const { start } = this.screen;
    if (this.paying.start !== start || this.luck.chance(0.3)) this.paying = { start, ts: saleStamp(this.now()) };
    const { ts } = this.paying;
    if (pjjenis === 'qris') this.paying = { start: 0, ts: '' };
    return ts;
  }

  private payment(of: Customer, pjjenis: 'tunai' | 'kartu' | 'kredit' | 'qris'): Payment {
    const { uid } = this;
    const shift = openShift(this.books, Number(uid))!;
    const identitas = {
      appid: '101',
      app_jenis: '1',
      kl_id: '11',
      kl_nama: 'Apotek Sehat Sentosa',
      reg: '1',
      nama_lengkap: people[uid],
      uid,
      username: people[uid],
      domain: 'sehat',
    };
    const detail = {
      pjresep: '',
      dokid: '',
      doknama: '',
      pasid: '',
      pasnama: '',
      pasmember: false,
    } as unknown as Payment['sale']['detail'];
    return {
      ts: this.stampOnScreen(pjjenis),
      start: this.screen.start,
      identitas,
      sale: {
        cart: this.screen.cart,
        detail,
        gudang: { gudiddefault: 1, gudid: 1, gudnama: 'Gudang Utama', gudlist: [] },
        sales: { user_id: null, nama_lengkap: null, saleslist: [] },
        shift: { shfid: shift.shfid, shfkode: shift.shfkode },
        stgmembership: {} as MemberPromotion,
      },
      fakturdetail: {
        ...intialfakturdetail(),
        pjjenis,
        pjfakturpajak: of.mark,
        ...(pjjenis === 'kartu' ? { pjkartu: '100000000', bankid: '11' } : pjjenis === 'tunai' ? { pjtunai: '100000000' } : {}),
      },
      promotion: { pjpromo: 0, pjnominalpromo: 0, pjdiskonpromo: 0 },
      listCustom: [{ cst_id: 82 }],
      step: 0,
    };
  }

  private async emptyTill(of: Customer): Promise<void> {
    this.note('the till is emptied', of);
    if (this.luck.chance(0.3)) {
      // line by line
      this.screen = { start: this.screen.start, cart: [] };
      return this.app(() => this.actions.bringBack());
    }
    await this.app(() => this.actions.giveUpSale());
    this.cleared = undefined;
  }

  private typeIn(of: Customer): void {
    this.screen = { start: this.screen.start, cart: of.cart, of };
    this.note('the cart is filled', of);
  }

  /** The cashier looks at the till and does something, not always the wisest. */
  private async act(): Promise<void> {
    const { luck, screen } = this;
    const calm = !this.troubled;
    const present = this.customers.find(({ is }) => is === 'here');
    const of = screen.of;

    if (!of) {
      // a payment without an end: whoever types its cart again does so in the same account, where the till knows of it
      const elsewhere = present && this.elsewhere(present);
      const scanned = present !== undefined && this.hasScanned(present);
      if (present && (elsewhere || scanned || ['nothing', 'open', 'waiting'].includes(present.told ?? ''))) {
        const paid = scanned || (present.gave === 'money' && (elsewhere || present.told === 'open'));
        if (paid && (calm || scanned || luck.chance(0.4))) this.leave(present, 'served');
        else if (elsewhere) this.signIn(elsewhere);
        else this.typeIn(present);
        return;
      }
      if (present) return this.typeIn(present);
      return;
    }
    if (of.is === 'gone' || (of.is === 'served' && (of.bought || of.gave === 'scan'))) {
      return this.emptyTill(of);
    }
    // the till names what another account of this phone has unfinished
    const elsewhere = this.elsewhere(of);
    if (elsewhere) return this.signIn(elsewhere);
    if (of.is === 'here' && !calm) {
      if (luck.chance(0.15)) {
        of.cart = this.newCart();
        of.version += 1;
        screen.cart = of.cart;
        this.note('the cart is changed', of);
      }
      if (of.told === 'open' && luck.chance(0.2)) {
        // paid and gone; the next customer waits
        this.leave(of, 'served');
        return this.emptyTill(of);
      }
      if (of.told === 'open' && luck.chance(0.2)) {
        // "begin anew": the same sale is typed again
        return this.emptyTill(of);
      }
      if (of.told === 'failed' && luck.chance(0.05)) {
        this.leave(of, 'gone');
        return;
      }
      if (luck.chance(0.03)) return this.close();
      if (luck.chance(0.03)) return this.signIn(luck.pick(['1', '2'] as const));
    }
    if (this.hasScanned(of)) {
      // she has paid; the news will come
      if (of.is === 'here') this.leave(of, 'served');
      return;
    }
    // whoever has left with the goods has left the money, too
    const way = of.is === 'served' || calm ? 'tunai' : luck.pick(['tunai', 'tunai', 'kartu', 'kredit', 'qris', 'qris'] as const);
    of.gave = way === 'qris' ? undefined : 'money';
    of.mark = `${of.id}.${of.version}.${++this.marks}`;
    this.note(`"Ya": ${way} ${of.mark}`, of);
    of.told = 'nothing';
    const kind = way === 'qris' ? 'qris' : 'sale';
    if (way === 'qris') of.seenBy.add(this.uid);
    const payment = this.payment(of, way);
    this.payAgain = () => {
      this.note('"Ya" on another payment screen, too', of);
      void this.app(() => this.actions.pay(kind, { ...payment, ts: saleStamp(this.now()) }));
    };
    await this.app(() => this.actions.pay(kind, payment));
    this.payAgain = undefined;
  }

  /** The other account in which a payment of this customer is unfinished, as the till has told. */
  private readonly elsewhere = (of: Customer) => this.left.find((one) => this.customerOf(one) === of)?.identitas.uid as Uid | undefined;

  /** As far as this account knows. */
  private readonly hasScanned = (of: Customer) => of.gave === 'scan' && of.seenBy.has(this.uid);

  private leave(of: Customer, is: 'served' | 'gone'): void {
    of.is = is;
    this.note(is === 'served' ? 'the customer leaves with the goods' : 'the customer leaves without anything', of);
  }

  /** A code is on the screen: somebody pays it, cancels it, or closes the window. */
  private async atCode(code: QrisCode): Promise<void> {
    if (this.luck.chance(0.5)) this.scan();
    if (this.shown !== code) return;
    await this.app(async () => {
      const cancelled = await this.actions.takeBack(code);
      const of = this.codesShown.get(code.ReferenceId)!;
      this.note(`the code is taken back: ${cancelled.kind}`, of);
      if (cancelled.kind === 'cancelled') {
        if (of.told === 'waiting') of.told = undefined;
        const taken = this.recordOf(code)?.payment.ts;
        this.left = this.left.filter(({ ts }) => ts !== taken);
      }
      this.shown = undefined;
    });
  }

  async day(count: number): Promise<Day> {
    let last = -1;
    for (let idle = 0, acts = 0; idle < 40; acts++) {
      if (acts > 300 * count + 1000) {
        this.wrong('the day never ends', this.customers.at(-1)!);
        break;
      }
      if (this.customers.length < count && !this.customers.some(({ is }) => is === 'here')) {
        this.customers.push({
          id: this.customers.length,
          cart: this.newCart(),
          version: 0,
          mark: '',
          is: 'here',
          seenBy: new Set(),
          story: [],
        });
      }
      if (this.closed) this.closing = this.start();
      if (this.session !== last) {
        const opened = this.session;
        // the till may be left and opened again at once
        if (this.luck.chance(0.1)) void this.app(() => this.actions.goOn());
        await this.app(async () => {
          await this.actions.goOn();
          await this.actions.findCode();
        });
        if (this.closed || opened !== this.session) continue;
        last = opened;
      }
      await this.app(() => this.actions.bringBack());
      if (this.closed || last !== this.session) continue;
      if (this.shown) await this.atCode(this.shown);
      else await this.act();
      if (this.customers.length < count || this.customers.some(({ is }) => is === 'here')) continue;
      // the evening: the network is back, and everybody looks at the till once more
      if (this.troubled) {
        this.troubled = false;
        this.time += 1_000_000;
        if (this.soldOut.length) this.sellOut();
      }
      idle += 1;
      if (idle % 5 === 0) this.signIn(this.uid === '1' ? '2' : '1');
    }
    return this.count();
  }

  private count(): Day {
    const stored = new Map<number, number>();
    for (const paper of papersOf(this.books, ['sale'])) {
      if (!markOf(paper)) continue;
      const id = Number(markOf(paper).split('.')[0]);
      stored.set(id, (stored.get(id) ?? 0) + 1);
    }
    const kept = this.kept().filter(({ code }) => !code);
    const day: Day = {
      sold: this.customers.length,
      lost: 0,
      doubled: 0,
      misreported: this.misreported,
      kept: kept.length,
      steps: this.noted,
      stories: [],
    };
    for (const [ReferenceId, of] of this.codesShown) {
      if (of.bought && this.canBePaid(ReferenceId)) this.wrong(`code ${ReferenceId} can still be paid`, of);
    }
    day.misreported = this.misreported;
    for (const of of this.customers) {
      const has = stored.get(of.id) ?? 0;
      const verdict =
        has > 1 ? 'doubled' : of.is === 'served' && !has ? 'lost' : (has === 1) !== Boolean(of.bought) ? 'misreported' : undefined;
      if (verdict) day[verdict] += 1;
      if (verdict) of.story.push(`${verdict.toUpperCase()}: ${has} on the server, ${of.is}, told ${of.told}`);
      if (verdict || of.story.some((line) => /^(MISREPORTED|REFUSED)/.test(line))) day.stories.push(of.story);
    }
    for (const one of kept)
      day.stories.push([
        `KEPT: ${JSON.stringify({ ...one, payment: one.payment.fakturdetail.pjfakturpajak, request: Boolean(one.request) })}`,
        ...this.customerOf(one.payment).story,
      ]);
    return day;
  }
}

type Run = {
  count: number;
  seed: number;
  /** How much goes wrong; 1 disturbs every fourth request. */
  faults?: number;
  /** A request may also arrive after the server has refused a later try of it. */
  stragglers?: boolean;
};

/** Sells all day over networks and servers that fail in every way, on a phone whose cashier does what comes to her mind. */
export async function carelessDay(office: Office, { count, seed, faults = 1, stragglers = false }: Run): Promise<Day> {
  return new Counter(office, seed, faults, stragglers).day(count);
}
