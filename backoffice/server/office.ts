import http from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { buffer } from 'node:stream/consumers';
import {
  type ASTVisitor,
  execute,
  GraphQLError,
  type GraphQLSchema,
  isInputType,
  Kind,
  parse,
  specifiedRules,
  validate,
  type ValidationContext,
} from 'graphql';
import qs from 'qs';
import sirv from 'sirv';

import { BadRequest, type Feature, type GraphCall, type Handler, Reply, type Request } from './contract';
import { passOn, passOnSocket } from './passOn';
import { featureFolders, readSchema } from './schema';
import { checkTokens } from './tokens';
import { World } from './world';

/** One request as it arrived, for tests to look at. `name` is the GraphQL field, or method and path. */
type Received = { name: string; body: unknown; headers: http.IncomingHttpHeaders; at: number };

/** What happens to the next requests whose name contains `match`. */
type Trouble = {
  match: string;
  /**
   * lost: the request never arrives, which shows after `ms`. answer-lost: it is carried out, the answer never arrives.
   * hang: neither carried out nor answered. late: answered after `ms`, or once `until` has come.
   * answer: `status` and `body` instead of being carried out.
   */
  does: 'lost' | 'answer-lost' | 'hang' | 'late' | 'answer';
  ms?: number;
  until?: Promise<void>;
  status?: number;
  body?: unknown;
  headers?: Record<string, string>;
  /** How many requests it hits; 1 unless told. */
  times?: number;
};

type Route = { method: string; pattern: RegExp; handler: Handler };

/** Connections that stay open (realtime databases, chat) take over here. */
export type Upgrade = (request: http.IncomingMessage, socket: import('node:stream').Duplex, head: Buffer) => void;

/** Who takes what comes under `path`: upgrades, and plain requests where the protocol begins with some. */
type Line = { path: string; upgrade: Upgrade; request?: http.RequestListener };

export class Office {
  world = new World();
  received: Received[] = [];
  readonly upgrades: Line[] = [];
  /** Run when the world starts over. */
  readonly onReset: (() => void)[] = [];
  private troubles: (Trouble & { times: number })[] = [];
  private readonly features: Feature[];
  private readonly sockets = new Set<import('node:stream').Duplex>();
  private readonly routes: Route[] = [];
  private readonly schema: GraphQLSchema = readSchema();
  private readonly files?: http.RequestListener;
  private readonly server = http.createServer((request, response) => void this.serve(request, response));

  /** `web` is the folder of the built app, served at the root; `bundler` the port of one that builds it while it is worked on. */
  constructor(private readonly options: { web?: string; bundler?: number; quiet?: boolean } = {}) {
    const { web, bundler } = options;
    if (web) this.files = sirv(web, { single: true, dev: true, etag: true, setHeaders: keepHashed });
    if (bundler) this.files = passOn(bundler);
    // eslint-disable-next-line @typescript-eslint/no-require-imports
    this.features = featureFolders().map((folder) => require(path.join(folder, 'feature.ts')).default as Feature);
    for (const feature of this.features) {
      for (const [name, handler] of Object.entries(feature.routes ?? {})) this.addRoute(name, handler);
      feature.start?.(this);
    }
    this.server.on('upgrade', (request, socket, head) => {
      const pathname = new URL(request.url ?? '/', 'http://x').pathname;
      const upgrade = this.upgrades.find((one) => pathname.startsWith(one.path))?.upgrade ?? (bundler && passOnSocket(bundler));
      if (!upgrade) return socket.destroy();
      this.sockets.add(socket);
      socket.on('close', () => this.sockets.delete(socket));
      return upgrade(request, socket, head);
    });
  }

  addRoute(name: string, handler: Handler): void {
    const [method = 'GET', route = ''] = name.split(' ');
    const pattern = route
      .replaceAll('.', '\\.')
      .replace(/:(\w+)/g, '(?<$1>[^/]+)')
      .replace('*', '(?<rest>.*)');
    this.routes.push({ method, handler, pattern: new RegExp(`^/${pattern}$`) });
  }

  async start(port = 0): Promise<string> {
    await new Promise<void>((done, failed) => this.server.once('error', failed).listen(port, done));
    return `http://localhost:${(this.server.address() as AddressInfo).port}`;
  }

  async stop(): Promise<void> {
    this.reset();
    for (const socket of this.sockets) socket.destroy();
    this.server.closeAllConnections();
    await new Promise((done) => this.server.close(done));
  }

  /** Start over: a new world, nothing received, no trouble. A test may set the day: '2026-12-01', or bring a clock. */
  reset(day?: string | (() => string)): void {
    this.world = new World(day);
    this.received = [];
    this.troubles = [];
    for (const run of this.onReset) run();
  }

  trouble(trouble: Trouble): void {
    this.troubles.push({ times: 1, ...trouble });
  }

  /** No more trouble. */
  calm(): void {
    this.troubles = [];
  }

  /** Makes something happen that the app can't cause itself: a customer pays, an administrator disables a user. */
  do(name: string, args: object = {}): unknown {
    const action = this.features.map((feature) => feature.door?.[name]).find(Boolean);
    if (!action) throw new Error(`nothing here is called "${name}"`);
    return action(args, { world: this.world, office: this });
  }

  /** The bodies of the requests whose name contains `name`. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  bodies(name: string): any[] {
    return this.received.filter((one) => one.name.includes(name)).map((one) => one.body);
  }

  private async serve(incoming: http.IncomingMessage, response: http.ServerResponse): Promise<void> {
    const url = new URL(incoming.url ?? '/', 'http://x');
    // a browser asks again by itself when a connection that served before is cut: no test would see a lost request
    response.setHeader('connection', 'close');
    const line = this.upgrades.find((one) => one.request && url.pathname.startsWith(one.path));
    if (line) return line.request!(incoming, response);
    try {
      const request = await readRequest(incoming, await buffer(incoming), this);
      const reply = url.pathname.startsWith('/door/') ? this.openDoor(request) : await this.troubled(request, () => this.answer(request));
      if (reply === 'nothing') incoming.socket.destroy();
      else if (reply === 'file') this.files!(incoming, response);
      else if (reply !== 'hang') send(response, reply);
    } catch (error) {
      send(response, this.wrong(incoming, error));
    }
  }

  /** Carries out what comes over no network: a simulated one stands between. */
  async carryOut(incoming: Incoming, raw: Buffer): Promise<Reply> {
    try {
      return (await this.answer(await readRequest(incoming, raw, this))) as Reply;
    } catch (error) {
      return this.wrong(incoming, error);
    }
  }

  private wrong({ method, url }: Incoming, error: unknown): Reply {
    const bad = error instanceof BadRequest;
    if (!this.options.quiet || !bad) console.error(`${method} ${url}:`, bad ? error.message : error);
    return new Reply(bad ? 400 : 500, { status: 0, message: (error as Error).message });
  }

  private openDoor(request: Request): Reply {
    const name = request.url.slice('/door/'.length);
    if (name === 'received') return new Reply(200, this.received);
    if (name === 'reset') this.reset();
    else if (name === 'trouble') this.trouble(request.body as Trouble);
    else if (name === 'calm') this.calm();
    else return new Reply(200, { result: this.do(name, { ...request.query, ...(request.body as object) }) ?? null });
    return new Reply(200, {});
  }

  private async troubled(request: Request, carryOut: () => Promise<Reply | 'file'>): Promise<Reply | 'file' | 'nothing' | 'hang'> {
    const name = request.url === '/graphql' ? graphNames(request.body).join(' ') : `${request.method} ${request.url}`;
    const app = this.findRoute(request) || request.url === '/graphql';
    if (app) this.received.push({ name, body: request.body, headers: request.headers, at: Date.now() });
    const trouble = this.troubles.find((one) => name.includes(one.match));
    if (!trouble) return carryOut();
    if (--trouble.times <= 0) this.troubles.splice(this.troubles.indexOf(trouble), 1);
    const pause = (ms: number) => new Promise((done) => setTimeout(done, ms));
    if (trouble.does === 'lost') {
      // a test may have stopped the clock
      if (trouble.ms) await pause(trouble.ms);
      return 'nothing';
    }
    if (trouble.does === 'hang') return 'hang';
    if (trouble.does === 'answer') return new Reply(trouble.status ?? 200, (trouble.body ?? '') as object, trouble.headers);
    const reply = await carryOut();
    if (trouble.does === 'answer-lost') return 'nothing';
    await (trouble.until ?? pause(trouble.ms ?? 1000));
    return reply;
  }

  private findRoute({ method, url }: Request): { handler: Handler; params: Record<string, string> } | undefined {
    for (const route of this.routes) {
      const hit = route.method === method && route.pattern.exec(url);
      if (hit) {
        const params = Object.entries(hit.groups ?? {}).map(([name, text]) => [name, decodeURIComponent(text)]);
        return { handler: route.handler, params: Object.fromEntries(params) };
      }
    }
    return undefined;
  }

  private async answer(request: Request): Promise<Reply | 'file'> {
    if (request.url === '/graphql') return this.graphql(request);
    const found = this.findRoute(request);
    if (!found && this.files && request.method === 'GET') return 'file';
    if (!found) return new Reply(404, { status: 0, message: `nothing answers ${request.method} ${request.url}` });
    const result = await found.handler({ ...request, params: found.params });
    return result instanceof Reply ? result : new Reply(200, result as object);
  }

  private async graphql(request: Request): Promise<Reply> {
    const { query, variables } = request.body as { query?: string; variables?: Record<string, unknown> };
    if (!query) throw new BadRequest('no GraphQL query');
    const document = parse(query);
    const errors = validate(this.schema, document, [...specifiedRules, noOwnNames]);
    if (errors.length) {
      if (!this.options.quiet) console.error('graphql:', errors.map((error) => error.message).join('\n  '));
      return new Reply(400, { errors });
    }
    const session = checkTokens(this.world, String(request.headers['x-token'] ?? ''), String(request.headers['x-refresh-token'] ?? ''));
    const open = new Set(this.features.flatMap((feature) => feature.open ?? []));
    const closed = graphNames(request.body).filter((name) => !open.has(name));
    if (!session && closed.length) {
      return new Reply(200, {
        data: null,
        errors: [
          new GraphQLError(`no valid x-token: "${closed.join('", "')}" needs a session`, { extensions: { code: 'UNAUTHENTICATED' } }),
        ],
      });
    }
    const call = { world: this.world, office: this, headers: request.headers, user: session?.user } as GraphCall;
    const result = await execute({
      schema: this.schema,
      document,
      variableValues: variables,
      contextValue: call,
      fieldResolver: (source, args, context, info) => {
        const type = info.parentType.name;
        if (type !== 'Query' && type !== 'Mutation') return source[info.fieldName];
        const resolver = this.features.map((feature) => feature[type]?.[info.fieldName]).find(Boolean);
        if (!resolver) throw new Error(`"${info.fieldName}" is in the schema, but nothing answers it`);
        return resolver(args, context);
      },
    });
    if (result.errors && !this.options.quiet) console.error('graphql:', result.errors.map((error) => error.message).join('\n  '));
    const headers: Record<string, string> = session?.renewed
      ? { 'x-token': session.renewed.token, 'x-refresh-token': session.renewed.refreshToken }
      : {};
    return new Reply(200, result, headers);
  }
}

/** The types of answers have names of our own here; the real server doesn't know them. */
const noOwnNames = (context: ValidationContext): ASTVisitor => ({
  NamedType(node) {
    const type = context.getSchema().getType(node.name.value);
    if (type && !isInputType(type))
      context.reportError(
        new GraphQLError(`"${type.name}" is a name of the development back office only: list the fields`, { nodes: node }),
      );
  },
});

/** The root fields that a GraphQL request asks for. */
export function graphNames(body: unknown): string[] {
  try {
    const { definitions } = parse((body as { query: string }).query);
    return definitions.flatMap((definition) =>
      definition.kind === Kind.OPERATION_DEFINITION
        ? definition.selectionSet.selections.flatMap((field) => (field.kind === Kind.FIELD ? [field.name.value] : []))
        : [],
    );
  } catch {
    return [];
  }
}

/** A file with a hash in its name never changes: browsers keep it, also without a network. */
function keepHashed(response: http.ServerResponse, name: string): void {
  if (/[-.][0-9a-f]{32}[.@]/.test(name)) response.setHeader('cache-control', 'public, max-age=31536000, immutable');
}

function send(response: http.ServerResponse, { status, body, headers }: Reply): void {
  if (response.destroyed) return;
  const raw = typeof body === 'string' || Buffer.isBuffer(body);
  response.writeHead(status, { 'content-type': raw ? 'text/plain; charset=utf-8' : 'application/json', ...headers });
  response.end(raw ? body : JSON.stringify(body));
}

type Incoming = Pick<http.IncomingMessage, 'method' | 'url' | 'headers'>;

async function readRequest(incoming: Incoming, raw: Buffer, office: Office): Promise<Request> {
  const url = new URL(incoming.url ?? '/', 'http://x');
  return {
    office,
    world: office.world,
    headers: incoming.headers,
    method: incoming.method ?? 'GET',
    url: url.pathname,
    params: {},
    query: qs.parse(url.search.slice(1)),
    raw,
    ...(await readBody(incoming.headers['content-type'] ?? '', raw)),
  };
}

async function readBody(type: string, raw: Buffer): Promise<Pick<Request, 'body' | 'files'>> {
  try {
    if (type.startsWith('application/json')) return { body: JSON.parse(raw.toString() || '{}'), files: [] };
    if (type.startsWith('application/x-www-form-urlencoded'))
      return { body: qs.parse(raw.toString(), { depth: 20, arrayLimit: 10000, parameterLimit: 100000 }), files: [] };
    if (type.startsWith('multipart/form-data')) return await readParts(type, raw);
  } catch {
    throw new BadRequest(`the body is not ${type}`);
  }
  return { body: {}, files: [] };
}

async function readParts(type: string, raw: Buffer): Promise<Pick<Request, 'body' | 'files'>> {
  const form = await new Response(new Uint8Array(raw), { headers: { 'content-type': type } }).formData();
  // the phone's forms, whose type this is, can't be read
  const parts = [...(form as unknown as Iterable<[string, string | File]>)];
  const files = parts.flatMap(([field, part]) => (typeof part === 'string' ? [] : { field, part }));
  return {
    body: Object.fromEntries(parts.filter(([, part]) => typeof part === 'string')),
    files: await Promise.all(
      files.map(async ({ field, part }) => ({ field, name: part.name, type: part.type, data: Buffer.from(await part.arrayBuffer()) })),
    ),
  };
}
