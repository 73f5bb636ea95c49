import { createHash, createHmac } from 'node:crypto';

import { BadRequest, type Request } from '@backoffice/server/contract';

const hmac = (key: string | Buffer, text: string) => createHmac('sha256', key).update(text).digest();
const encode = (text: string) =>
  encodeURIComponent(text).replace(/[!'()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`);

type Keys = { accessKeyId: string; secretKey: string; sessionToken: string };

/** Whose keys the link was signed with. Works the signature out again from what arrived, and refuses any other. */
export function checkSignature<K extends Keys>({ method, url, query, headers }: Request, all: K[]): K {
  const field = (name: string) => String(query[`X-Amz-${name}`] ?? '');
  const [accessKeyId, day = '', region = '', service = '', end] = field('Credential').split('/');
  const keys = all.find((one) => one.accessKeyId === accessKeyId);
  if (!keys || keys.sessionToken !== field('Security-Token')) throw new BadRequest('storage: unknown keys');

  const canonicalQuery = Object.keys(query)
    .filter((name) => name !== 'X-Amz-Signature')
    .map((name) => `${encode(name)}=${encode(String(query[name]))}`)
    .sort()
    .join('&');
  const signed = field('SignedHeaders').split(';');
  const arrived: typeof headers = { ...headers, host: String(headers['x-forwarded-host'] ?? headers.host) };
  const canonicalHeaders = signed.map((name) => `${name}:${arrived[name]}\n`).join('');
  const canonical = [method, url, canonicalQuery, canonicalHeaders, signed.join(';'), 'UNSIGNED-PAYLOAD'].join('\n');
  const text = [
    field('Algorithm'),
    field('Date'),
    [day, region, service, end].join('/'),
    createHash('sha256').update(canonical).digest('hex'),
  ].join('\n');
  const key = [day, region, service, 'aws4_request'].reduce<string | Buffer>(hmac, `AWS4${keys.secretKey}`);
  if (hmac(key, text).toString('hex') !== field('Signature')) throw new BadRequest('storage: the signature does not fit the request');

  const from = Date.parse(field('Date').replace(/(....)(..)(..)T(..)(..)(..)Z/, '$1-$2-$3T$4:$5:$6Z'));
  const age = Date.now() - from;
  if (!(age > -900_000 && age < Number(field('Expires')) * 1000)) throw new BadRequest('storage: the link is not valid now');
  return keys;
}
