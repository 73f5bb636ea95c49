import { medicinePicture } from '@backoffice/pages/draw';
import { BadRequest, type Handler, Reply, type Request } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';

import { s3GambarObat } from '../../stages/local.json';
import { checkSignature } from './signature';

/** What lies in the buckets, by bucket and key: stored(world).get('kora/data_json/public/rilis/101/dataCustomV2.json'). */
export const stored = part<Map<string, { type: string; data: Buffer }>>(
  () =>
    new Map(
      // other medicines' pictures lie on the web application
      ['pct500', 'amx500'].map((name) => [
        `obat/gambar_obat/public/${s3GambarObat.folder}/${name}.jpeg`,
        { type: 'image/png', data: medicinePicture(name) },
      ]),
    ),
);

/** Each bucket has an identity pool of its own, so keys for one open no other. An app that is still open keeps them when the world starts over. */
const buckets = ['kora', 'pela', 'mart', 'obat'];
const identityOf = (bucket: string) => `ap-southeast-1:identity-${bucket}`;
const issued = buckets.map((bucket) => ({
  bucket,
  accessKeyId: `key-${bucket}`,
  secretKey: `secret/${bucket}`,
  sessionToken: `token+/${bucket}==`,
}));

/** The identity pools' two calls. */
export const identityPool: Handler = ({ headers, raw }) => {
  const body = JSON.parse(raw.toString('utf8'));
  const operation = String(headers['x-amz-target']).replace('AWSCognitoIdentityService.', '');
  if (operation === 'GetId') {
    const bucket = buckets.find((one) => body.IdentityPoolId === `ap-southeast-1:${one}`);
    if (!bucket) throw new BadRequest(`no identity pool "${body.IdentityPoolId}"`);
    return { IdentityId: identityOf(bucket) };
  }
  if (operation !== 'GetCredentialsForIdentity') throw new BadRequest(`identity pools know no "${operation}"`);
  const keys = issued.find(({ bucket }) => identityOf(bucket) === body.IdentityId);
  if (!keys) throw new BadRequest(`no identity "${body.IdentityId}"`);
  return {
    IdentityId: body.IdentityId,
    Credentials: {
      AccessKeyId: keys.accessKeyId,
      SecretKey: keys.secretKey,
      SessionToken: keys.sessionToken,
      Expiration: Date.now() / 1000 + 3600,
    },
  };
};

function place(request: Request): string {
  const { bucket } = checkSignature(request, issued);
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
