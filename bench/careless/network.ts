import { type FieldNode, Kind, parse, type SelectionSetNode } from 'graphql';

import { Reply } from '@backoffice/server/contract';
import { graphNames, type Office } from '@backoffice/server/office';
import { backOfficeOrigin } from '#/core/device/origin';

import { trueTime } from './clock';
import type { Luck } from './dice';

export type Wire = {
  /** Which requests store something: they meet trouble most often. By GraphQL field, or by method and path. */
  saves: RegExp;
  /** Which of them the server itself knows again: they may also arrive twice, or long after the phone has given up. */
  known?: RegExp;
  /** Which requests are never refused by a server that is busy: the app takes each refusal for an answer. */
  sure?: RegExp;
};

/** How a server refuses that is busy, or whose database starts again, or which can't read its own files. */
const refusals = [
  { status: 0, message: 'Sedang sibuk' },
  { status: 0, errorMessage: 'SQLSTATE[HY000] [2002] Connection refused' },
  { status: 0, message: '(kode:01) Gagal membaca data' },
];
/** Answers that tell nothing. */
const odd = [{ status: 7 }, { status: 1 }];

const pause = (ms: number) => new Promise<void>((done) => setTimeout(done, ms));
const unreachable = () => new TypeError('Network request failed');
const json = { 'content-type': 'application/json' };

/** What goes out in place of a request that failed on the way. */
const pages = {
  empty: new Reply(200, ''),
  page: new Reply(200, '<html>Masuk ke WiFi</html>'),
  error: new Reply(502, '<html>Bad Gateway</html>'),
};

/** A phone's network and the servers behind it. They lose, delay, double and cut what goes through them. */
export class Network {
  troubled = true;
  /** Runs before each request is carried out: what others do meanwhile. */
  meanwhile: (name: string) => void = () => {};
  /** The app has ended: it hears nothing more, and sends nothing. What is under way arrives. */
  gone = false;
  private outage = 0;
  private onTheWay: (() => Promise<unknown>)[] = [];
  /** What the server knows again, and when the last one of its kind was refused. */
  private readonly refused = new Map<string, number>();
  private readonly unheard = new Set<string>();

  constructor(
    private readonly office: Office,
    private readonly luck: Luck,
    private readonly note: (what: string) => void,
    private readonly wire: Wire,
  ) {}

  /** Stands in place of the phone's own. */
  readonly fetch = async (url: RequestInfo | URL, { signal, ...init }: RequestInit = {}): Promise<Response> => {
    if (this.gone) throw unreachable();
    // a signal that somebody listens to is kept for ever
    const over = new AbortController();
    const reply = await Promise.race([this.exchange(String(url), init), givenUp(signal, over.signal)]).finally(() => over.abort());
    if (this.gone) throw unreachable();
    return new Response(text(reply), { status: reply.status, headers: { ...json, ...reply.headers } });
  };

  private async exchange(url: string, init: RequestInit): Promise<Reply> {
    // packed as a phone does it: files, forms, texts
    const packed = new Request('http://x', { ...init, method: 'POST', body: init.body ?? '' });
    const raw = Buffer.from(await packed.arrayBuffer());
    const headers = Object.fromEntries([...packed.headers, ['host', new URL(backOfficeOrigin()).host]]);
    const request = { method: init.method ?? 'GET', url: url.replace(backOfficeOrigin(), ''), headers };
    const asked = request.url === '/graphql' ? (JSON.parse(raw.toString()) as { query: string }) : undefined;
    const name = asked ? graphNames(asked).join(' ') : `${request.method} ${request.url}`;
    await pause(20 + this.luck.upTo(150));
    await this.arrive();
    this.meanwhile(name);
    if (process.env.TRACE) this.note(`  ${name.slice(0, 100)}`);
    const refuse = (said = refusals) => new Reply(200, asked ? { data: refusedFields(asked.query) } : this.luck.pick(said));
    const reply = await this.disturbed(name.replace(/\?.*/, ''), () => this.office.carryOut(request, raw), refuse);
    if (this.wire.known?.test(name) && /"status":[03]\b/.test(text(reply))) this.refused.set(name, trueTime());
    // the phone still waits for a slow one, and a newer one may overtake it
    await pause(20 + this.luck.upTo(this.troubled && this.luck.chance(0.04) ? 50_000 : 150));
    if (process.env.TRACE) this.note(`  ${name.slice(0, 60)}: ${reply.status} ${String(text(reply)).slice(0, 150)}`);
    return reply;
  }

  /** What was late has arrived: before each request, and before a user looks elsewhere whether it has. */
  async arrive(): Promise<void> {
    for (const arrives of this.onTheWay.splice(0)) await arrives();
  }

  private async disturbed(name: string, carryOut: () => Promise<Reply>, refuse: (said?: typeof refusals) => Reply): Promise<Reply> {
    const { luck, wire, unheard } = this;
    const stores = wire.saves.test(name);
    const known = wire.known?.test(name);
    if (!this.troubled) return carryOut();
    if (trueTime() < this.outage) {
      this.note(`${name}: an error during an outage`);
      return pages.error;
    }
    const sure = wire.sure?.test(name);
    // what it knows again may still be at work
    if (unheard.delete(name) && !sure && luck.chance(known ? 0.3 : 0.1)) {
      this.note(`${name}: refused after a lost answer`);
      return refuse();
    }
    if (!luck.chance(stores ? 0.3 : 0.04)) return carryOut();
    const trouble = luck.pick([
      'lost',
      'answer lost',
      'late',
      'half',
      'empty',
      'page',
      'error',
      'outage',
      'refused',
      'twice',
      'odd',
    ] as const);
    // an upload that is done has an empty answer, too
    const arrives = luck.chance(0.5) || (trouble === 'empty' && name.startsWith('PUT'));
    const cut = trouble === 'half' || trouble === 'empty' || trouble === 'page' || trouble === 'error';
    this.note(`${name}: ${trouble}${cut ? (arrives ? ', carried out' : ', not carried out') : ''}`);
    // who refuses a sale that he has, and twice, says at least that he can't look at it
    if (trouble === 'refused') return sure ? carryOut() : refuse(known ? refusals.slice(1) : refusals);
    if (trouble === 'twice') {
      if (known) await carryOut();
      return carryOut();
    }
    // other requests couldn't be sent again to find out
    if (trouble === 'odd' && !(known && isRest(name))) return carryOut();
    unheard.add(name);
    if (trouble === 'half' && !isRest(name) && luck.chance(0.5)) {
      if (arrives) await carryOut();
      const data = Object.fromEntries(name.split(' ').map((field) => [field, null]));
      return new Reply(200, { errors: [{ message: 'connect ETIMEDOUT' }], data });
    }
    switch (trouble) {
      case 'lost':
        throw unreachable();
      case 'answer lost':
        await carryOut();
        throw unreachable();
      case 'late':
        // what the server doesn't know again arrives before anything that is sent later, and nothing arrives after a later try was
        // refused: no phone could help against the rest
        if (known) {
          const sent = trueTime();
          setTimeout(() => (this.refused.get(name) ?? 0) < sent && void carryOut(), luck.upTo(400_000));
        } else this.onTheWay.push(carryOut);
        return new Promise(() => {});
      case 'outage':
        this.outage = trueTime() + luck.upTo(150_000);
        return pages.error;
      case 'half': {
        const whole = arrives && text(await carryOut());
        return new Reply(200, String(whole || '{"status":1}').slice(0, -4));
      }
      case 'odd':
        if (arrives) await carryOut();
        return new Reply(200, luck.pick(odd));
      default:
        if (arrives) await carryOut();
        return pages[trouble];
    }
  }
}

/** In the form of the server's other answers: what a refusal leaves empty is there, too. */
function refusedFields(query: string): object {
  const inside = (node: { selectionSet?: SelectionSetNode }) =>
    (node.selectionSet?.selections ?? []).flatMap((field) => (field.kind === Kind.FIELD ? [field] : []));
  const said: Record<string, unknown> = refusals[0]!;
  const answer = (field: FieldNode) => Object.fromEntries(inside(field).map(({ name }) => [name.value, said[name.value] ?? null]));
  const roots = parse(query).definitions.flatMap((one) => (one.kind === Kind.OPERATION_DEFINITION ? inside(one) : []));
  return Object.fromEntries(roots.map((field) => [field.name.value, answer(field)]));
}

const isRest = (name: string) => name.includes(' /');
const text = ({ body }: Reply) => (typeof body === 'string' || Buffer.isBuffer(body) ? (body as string) : JSON.stringify(body));

const givenUp = (signal: AbortSignal | null | undefined, over: AbortSignal) =>
  new Promise<never>((_, failed) => {
    const giveUp = () => failed(Object.assign(new Error('Aborted'), { name: 'AbortError' }));
    if (signal?.aborted) giveUp();
    signal?.addEventListener('abort', giveUp, { signal: over });
  });
