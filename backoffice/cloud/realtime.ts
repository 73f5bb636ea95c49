import { randomUUID } from 'node:crypto';
import { WebSocket, WebSocketServer } from 'ws';

import type { Office } from '@backoffice/server/office';
import { part, type World } from '@backoffice/server/world';

import { checkIdToken } from './accounts';
import { asked, type Query, read, type Tree, written } from './tree';

/** The staff app's database and the patient app's. */
type Project = 'kora' | 'pela';

const trees = part<Partial<Record<Project, Tree>>>(() => ({}));

type Listen = { path: string; query?: Query; tag?: number; sent?: string };
type Client = { socket: WebSocket; project: Project; signedIn: boolean; listens: Listen[] };
type Message = { r: number; a: string; b: { p: string; q?: Query; t?: number; d?: unknown; h?: string; cred?: string } };

const clientsOf = new WeakMap<Office, Set<Client>>();

/**
 * A realtime database as the servers use it; what changes reaches the apps that listen.
 *
 *   realtime(office).update('tra_penjualan/101/qr-1', { status: 'PAID' });
 */
export function realtime(office: Office, project: Project = 'kora') {
  const set = (path: string, value: unknown) => {
    trees(office.world)[project] = written(trees(office.world)[project], path, value);
    tellAll(office);
  };
  return {
    get: (path: string) => read(trees(office.world)[project], path) ?? null,
    set,
    remove: (path: string) => set(path, null),
    update(path: string, values: Record<string, unknown>) {
      const whole = Object.entries(values).reduce(
        (tree, [at, value]) => written(tree, `${path}/${at}`, value),
        trees(office.world)[project],
      );
      set('', whole);
    },
    /** Adds a child under a key of its own, later ones after earlier ones. */
    push(path: string, value: unknown): string {
      const key = `-O${Date.now().toString(36)}${randomUUID().slice(0, 8)}`;
      set(`${path}/${key}`, value);
      return key;
    },
  };
}

function tellAll(office: Office): void {
  for (const client of clientsOf.get(office) ?? []) for (const listen of client.listens) tell(client, listen, office.world);
}

/** Sends what a listener should know, unless it knows it. */
function tell(client: Client, listen: Listen, world: World): void {
  const data = asked(read(trees(world)[client.project], listen.path), listen.query) ?? null;
  const text = JSON.stringify(data);
  if (text === listen.sent) return;
  listen.sent = text;
  send(client, 'd', { a: 'd', b: { p: listen.path, d: data, ...(listen.tag && { t: listen.tag }) } });
}

const send = ({ socket }: Client, layer: 'c' | 'd', data: object) => socket.send(JSON.stringify({ t: layer, d: data }));

/** Carries out one request and gives the answer's data. */
function carryOut(client: Client, office: Office, { a: action, b: body }: Message): unknown {
  if (action === 's' || action === 'unauth') {
    if (action === 'unauth') client.signedIn = false;
    return {};
  }
  if (action === 'auth') {
    const user = checkIdToken(body.cred);
    if (!user) throw new Refusal('invalid_token');
    client.signedIn = true;
    return { auth: user };
  }
  const path = body.p;
  // in the staff app's own project only the payments are kept from strangers
  if ((client.project !== 'kora' || /^\/?tra_penjualan\//.test(path)) && !client.signedIn) throw new Refusal('permission_denied');
  const database = realtime(office, client.project);
  switch (action) {
    case 'q': {
      const listen: Listen = { path, query: body.q, tag: body.t };
      client.listens.push(listen);
      tell(client, listen, office.world);
      return {};
    }
    case 'n':
      client.listens = client.listens.filter((one) => one.path !== path || one.tag !== body.t);
      return {};
    case 'g':
      return asked(read(trees(office.world)[client.project], path), body.q) ?? null;
    case 'p':
      if (body.h !== undefined) throw new Refusal('no transactions here');
      database.set(path, body.d);
      return '';
    case 'm':
      database.update(path, body.d as Record<string, unknown>);
      return '';
    default:
      throw new Refusal(`unknown request "${action}"`);
  }
}

class Refusal extends Error {}

function receive(client: Client, office: Office, text: string): void {
  const { t: layer, d: message } = JSON.parse(text) as { t: string; d: Message };
  if (layer === 'c') return send(client, 'c', { t: 'o', d: {} });
  let answer: object;
  try {
    answer = { s: 'ok', d: carryOut(client, office, message) };
  } catch (error) {
    answer = { s: error instanceof Refusal ? error.message : 'error', d: (error as Error).message };
  }
  send(client, 'd', { r: message.r, b: answer });
}

/** Lets the database client of the app connect. */
export function openRealtime(office: Office): void {
  const clients = new Set<Client>();
  clientsOf.set(office, clients);
  office.onReset.push(() => tellAll(office));
  const server = new WebSocketServer({ noServer: true });
  office.upgrades.push({
    path: '/.ws',
    upgrade: (request, raw, head) =>
      server.handleUpgrade(request, raw, head, (socket) => {
        const project = new URL(request.url ?? '', 'http://x').searchParams.get('ns');
        if (project !== 'kora' && project !== 'pela') return socket.close();
        const client: Client = { socket, project, signedIn: false, listens: [] };
        clients.add(client);
        socket.on('close', () => clients.delete(client));
        // long messages come in pieces, after their number
        let pieces: string[] = [];
        let missing = 0;
        socket.on('message', (data) => {
          const text = String(data);
          if (!missing && /^\d+$/.test(text)) missing = Number(text);
          else {
            pieces.push(text);
            if (--missing > 0) return;
            receive(client, office, pieces.join(''));
            pieces = [];
            missing = 0;
          }
        });
        send(client, 'c', { t: 'h', d: { ts: Date.now(), v: '5', h: request.headers.host, s: randomUUID() } });
      }),
  });
}
