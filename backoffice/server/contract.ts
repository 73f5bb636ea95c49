import type { IncomingHttpHeaders } from 'node:http';

import type { User } from '@backoffice/world/people';

import type { Office } from './office';
import type { World } from './world';

/** What a handler knows beside its arguments. */
export type Call = { world: World; office: Office; headers: IncomingHttpHeaders };

/** A GraphQL call: `user` is whom the request's token names. */
export type GraphCall = Call & { user: User };

// arguments are checked against the schema before a resolver sees them
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Resolver = (args: any, call: GraphCall) => unknown;

export type Request = Call & {
  method: string;
  /** What stands for `:name` in the route. */
  params: Record<string, string>;
  query: Record<string, unknown>;
  /** Form, JSON or multipart fields. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  body: any;
  files: { field: string; name: string; type: string; data: Buffer }[];
  raw: Buffer;
  url: string;
};

/** Answers with JSON, or with a `Reply` of its own making. */
export type Handler = (request: Request) => unknown;

/** What a folder of the back office adds to it, as the default export of its feature.ts; schema.graphql lies beside. */
export type Feature = {
  Query?: Record<string, Resolver>;
  Mutation?: Record<string, Resolver>;
  /** GraphQL fields that answer without a session. */
  open?: string[];
  /** 'POST sales/user/cek-status', 'GET app/foto/:name', 'GET app/gambar/*' */
  routes?: Record<string, Handler>;
  /** Runs once, before the first request: for what keeps connections of its own open (office.upgrades, office.onReset). */
  start?: (office: Office) => void;
  /** What tests and developers can make happen: office.do('disable-user', {...}). */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any
  door?: Record<string, (args: any, call: { world: World; office: Office }) => unknown>;
};

/** An answer that is not JSON with status 200. */
export class Reply {
  constructor(
    readonly status: number,
    readonly body: string | Buffer | object = '',
    readonly headers: Record<string, string> = {},
  ) {}
}

/** The request itself is wrong: the caller gets the reason, and the console shows it. */
export class BadRequest extends Error {}

type Kind = 'any' | 'text' | 'number' | 'json' | 'list' | 'record' | 'filled';

const kinds: Record<Kind, (value: unknown) => boolean> = {
  any: () => true,
  text: (value) => typeof value === 'string',
  filled: (value) => typeof value === 'string' && value.trim() !== '',
  number: (value) => value !== '' && value !== null && typeof value !== 'object' && Number.isFinite(Number(value)),
  json: (value) => {
    try {
      JSON.parse(String(value));
      return true;
    } catch {
      return false;
    }
  },
  list: Array.isArray,
  record: (value) => typeof value === 'object' && value !== null && !Array.isArray(value),
};

/** Refuses a body that misses a field, holds one of a wrong kind, or one that nobody asked for: need(body, { a: 'number', 'ip?': 'text' }). */
export function need(body: Record<string, unknown>, fields: Record<string, Kind>): void {
  const known = new Set<string>();
  for (const [name, kind] of Object.entries(fields)) {
    const field = name.replace(/\?$/, '');
    known.add(field);
    const value = body?.[field];
    if (value === undefined) {
      if (!name.endsWith('?')) throw new BadRequest(`field "${field}" is missing`);
    } else if (!kinds[kind](value)) throw new BadRequest(`field "${field}" must be ${kind}, got ${JSON.stringify(value)}`);
  }
  const strange = Object.keys(body ?? {}).filter((field) => !known.has(field));
  if (strange.length) throw new BadRequest(`unknown field "${strange.join('", "')}"`);
}
