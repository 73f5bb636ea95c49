import { Sha256 } from '@aws-crypto/sha256-js';
import { SignatureV4 } from '@smithy/signature-v4';

import { outside } from '#/core/stage/config';
import type { StorageConfig } from '#/core/stage/settings';

/** The `config` of s3KORAConfig and its like. Every call names its own: there is no current bucket. */
export type Bucket = StorageConfig['config'];

type Keys = { accessKeyId: string; secretAccessKey: string; sessionToken: string; ends: number; clockError: number };

const patience = 20_000;
/** A picture goes up slowly where the network is poor. */
const uploadPatience = 60_000;
const keysOfPools = new Map<string, Promise<Keys>>();

/** Asks the identity pool for keys to its buckets; they are good for about an hour. */
async function askKeys(identityPoolId: string, region: string): Promise<Keys> {
  const ask = async (operation: string, body: object) => {
    const reply = await fetch(outside.cognito.replace('{region}', region), {
      method: 'POST',
      headers: { 'content-type': 'application/x-amz-json-1.1', 'x-amz-target': `AWSCognitoIdentityService.${operation}` },
      body: JSON.stringify(body),
      credentials: 'omit',
      signal: AbortSignal.timeout(patience),
    });
    if (!reply.ok) throw new Error(`identity pool: status ${reply.status}`);
    return reply;
  };
  const { IdentityId } = await (await ask('GetId', { IdentityPoolId: identityPoolId })).json();
  const reply = await ask('GetCredentialsForIdentity', { IdentityId });
  const { Credentials } = await reply.json();
  const serverTime = Date.parse(reply.headers.get('date') ?? '');
  const clockError = serverTime ? serverTime - Date.now() : 0;
  return {
    accessKeyId: Credentials.AccessKeyId,
    secretAccessKey: Credentials.SecretKey,
    sessionToken: Credentials.SessionToken,
    ends: Credentials.Expiration * 1000 - clockError,
    clockError,
  };
}

async function keysOf(identityPoolId: string, region: string): Promise<Keys> {
  const known = keysOfPools.get(identityPoolId);
  const keys = await known?.catch(() => undefined);
  if (keys && keys.ends - Date.now() > 300_000) return keys;
  // whoever comes first asks, the others wait for the same answer
  if (keysOfPools.get(identityPoolId) === known) keysOfPools.set(identityPoolId, askKeys(identityPoolId, region));
  return keysOfPools.get(identityPoolId)!;
}

const encode = (text: string) =>
  encodeURIComponent(text).replace(/[!'()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

async function sign(
  method: string,
  { bucket, region, identityPoolId }: Bucket,
  key: string,
  query: Record<string, string> = {},
): Promise<string> {
  if (!bucket || !region || !identityPoolId) throw new Error('this build stage has no storage for that');
  // the setting may name a folder inside the bucket too
  const [name = '', ...folders] = bucket.split('/');
  const base = outside.s3.replace('{region}', region).replace('{bucket}', name);
  const url = new URL(base + [...folders, ...key.split('/')].map(encode).join('/'));
  const keys = await keysOf(identityPoolId, region);
  const signer = new SignatureV4({ service: 's3', region, credentials: keys, sha256: Sha256, uriEscapePath: false });
  const signed = await signer.presign(
    {
      method,
      protocol: url.protocol,
      hostname: url.hostname,
      path: url.pathname,
      query,
      headers: { host: url.host, 'x-amz-content-sha256': 'UNSIGNED-PAYLOAD' },
    },
    { signingDate: new Date(Date.now() + keys.clockError) },
  );
  const fields = Object.entries(signed.query ?? {}).map(([field, value]) => `${encode(field)}=${encode(String(value))}`);
  return `${url.origin}${url.pathname}?${fields.join('&')}`;
}

async function send(link: string, init: RequestInit = {}): Promise<Response> {
  const reply = await fetch(link, { ...init, credentials: 'omit', signal: AbortSignal.timeout(init.body ? uploadPatience : patience) });
  if (!reply.ok) throw new Error(`storage: status ${reply.status}`);
  return reply;
}

/** An address from which anyone can read the object for an hour. `noCache`: past what lies in caches on the way. */
export const signedLink = (bucket: Bucket, key: string, { noCache = false } = {}): Promise<string> =>
  sign('GET', bucket, key, noCache ? { 'response-cache-control': 'no-cache' } : {});

export const get = async (bucket: Bucket, key: string): Promise<Response> => send(await signedLink(bucket, key, { noCache: true }));

export async function put(bucket: Bucket, key: string, body: string | Uint8Array<ArrayBuffer>, contentType: string): Promise<void> {
  const reply = await send(await sign('PUT', bucket, key), { method: 'PUT', body, headers: { 'content-type': contentType } });
  // the storage has nothing to say; a hotspot that wants a login has
  if (await reply.text()) throw new Error('storage: the answer is of somebody else');
}

/** @unused */
export async function remove(bucket: Bucket, key: string): Promise<void> {
  await send(await sign('DELETE', bucket, key), { method: 'DELETE' });
}
