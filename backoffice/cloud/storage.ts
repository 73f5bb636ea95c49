import { randomBytes } from 'node:crypto';

import { BadRequest, type Handler, Reply, type Request } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { checkSignature, type Keys } from './signature';

/** What lies in the buckets, by bucket and key: stored(world).get('kora/data_json/public/rilis/101/dataCustomV2.json'). */
export const stored = part<Map<string, { type: string; data: Buffer }>>(() => new Map());

/** Each bucket has an identity pool of its own, so keys for one open no other. */
const buckets = ['kora', 'pela', 'mart', 'obat'];
const identities = part<Map<string, string>>(() => new Map());
const issued = part<(Keys & { bucket: string })[]>(() => []);

/** The identity pools' two calls. */
export const identityPool: Handler = ({ headers, raw, world }) => {
  const body = JSON.parse(raw.toString('utf8'));
  const operation = String(headers['x-amz-target']).replace('AWSCognitoIdentityService.', '');
  if (operation === 'GetId') {
    const bucket = buckets.find((one) => body.IdentityPoolId === `ap-southeast-1:${one}`);
    if (!bucket) throw new BadRequest(`no identity pool "${body.IdentityPoolId}"`);
    const id = `ap-southeast-1:${randomBytes(16).toString('hex')}`;
    identities(world).set(id, bucket);
    return { IdentityId: id };
  }
  if (operation !== 'GetCredentialsForIdentity') throw new BadRequest(`identity pools know no "${operation}"`);
  const bucket = identities(world).get(body.IdentityId);
  if (!bucket) throw new BadRequest(`no identity "${body.IdentityId}"`);
  const keys = { bucket, accessKeyId: randomBytes(10).toString('hex'), secretKey: randomBytes(20).toString('base64'), sessionToken: randomBytes(60).toString('base64') };
  issued(world).push(keys);
  const { accessKeyId, secretKey, sessionToken } = keys;
  return {
    IdentityId: body.IdentityId,
    Credentials: { AccessKeyId: accessKeyId, SecretKey: secretKey, SessionToken: sessionToken, Expiration: Date.now() / 1000 + 3600 },
  };
};

function place(request: Request): string {
  const { bucket } = checkSignature(request, issued(request.world));
  if (request.params.bucket !== bucket) throw new BadRequest(`these keys open the bucket "${bucket}", not "${request.params.bucket}"`);
  return `${bucket}/${request.params.rest}`;
}

export const readObject: Handler = (request) => {
  const object = stored(request.world).get(place(request));
  const cache = String(request.query['response-cache-control'] ?? 'max-age=60');
  return object ? new Reply(200, object.data, { 'content-type': object.type, 'cache-control': cache }) : new Reply(404, 'NoSuchKey');
};

export const writeObject: Handler = (request) => {
  stored(request.world).set(place(request), { type: request.headers['content-type'] ?? '', data: request.raw });
  return new Reply(200);
};

export const removeObject: Handler = (request) => {
  stored(request.world).delete(place(request));
  return new Reply(204);
};
