import qs from 'qs';

import type { Answer } from '#/core/server/answer';

/** Base and path with exactly one slash between them, whatever each ends or begins with. */
export const joinUrl = (base: string, path: string): string => `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`;

export type AskOptions = {
  /** The values of the answer's `status` that mean done; 1 unless told. 'not 0': any other. 'any': the answer isn't judged. */
  done?: readonly (number | string)[] | 'not 0' | 'any';
  /** No answer after this many milliseconds counts as failed; a minute unless told. The phone itself would wait for good. */
  timeout?: number;
  headers?: Record<string, string>;
};

/** A server did answer, but with an error status or with nothing usable. The text names the status only: a request may carry a password or a key. */
export class ServerError extends Error {
  constructor(
    readonly status: number,
    readonly body: unknown,
    message = `the server answered ${status}`,
  ) {
    super(message);
  }
}

const readBody = (text: string): unknown => {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
};

/** A page of a proxy, or of a network that wants a login first, in a server's place; or JSON that was cut off. */
const isUseless = (body: unknown) => typeof body === 'string' && /^\s*(<(!doctype|html)|[{[])/i.test(body);

/** What an answer's `status` makes of it. */
export function judge<T>(data: T, done: NonNullable<AskOptions['done']> = [1]): Answer<T> {
  if (done === 'any') return { kind: 'done', data };
  const { status, message } = Object(data) as { status?: unknown; message?: unknown };
  if (status === undefined) return { kind: 'failed', error: new ServerError(200, data, 'the answer has no status') };
  // some servers write the number as text
  const fits = done === 'not 0' ? status !== null && Number(status) !== 0 : done.some((one) => String(one) === String(status));
  if (fits) return { kind: 'done', data };
  return { kind: 'refused', status, message: typeof message === 'string' ? message : '', data };
}

/** Sends a request and judges the answer; never throws. `T` is the whole body of the answer. */
export async function ask<T>(url: string, request: RequestInit, { done, timeout = 60_000, headers }: AskOptions = {}): Promise<Answer<T>> {
  // a stage without that service: a browser would ask the app's own server
  if (!url.includes('://')) return { kind: 'failed', error: new Error('this stage has no such service') };
  const patience = new AbortController();
  const timer = setTimeout(() => patience.abort(), timeout);
  try {
    const reply = await fetch(url, {
      ...request,
      headers: { ...(request.headers as object), ...headers },
      // a phone would send those of an earlier account, and of pages
      credentials: 'omit',
      signal: patience.signal,
    });
    const body = readBody(await reply.text());
    if (!reply.ok || isUseless(body)) return { kind: 'failed', error: new ServerError(reply.status, body) };
    return judge(body as T, done);
  } catch (error) {
    return { kind: 'failed', error: patience.signal.aborted ? new Error(`no answer within ${timeout} ms`) : (error as Error) };
  } finally {
    clearTimeout(timer);
  }
}

/** Posts a form. Records and lists are written with bracketed keys: data[appid], products[0]. */
export const postForm = <T = { status: number; message?: string }>(url: string, fields: object, options?: AskOptions): Promise<Answer<T>> =>
  ask(url, { method: 'POST', headers: { 'Content-Type': 'application/x-www-form-urlencoded' }, body: qs.stringify(fields) }, options);

export const postJson = <T>(url: string, body: unknown, options?: AskOptions): Promise<Answer<T>> =>
  ask(url, { method: 'POST', headers: { 'Content-Type': 'application/json' }, body: JSON.stringify(body) }, options);

export const getJson = <T>(url: string, options?: AskOptions): Promise<Answer<T>> => ask(url, { method: 'GET' }, options);
