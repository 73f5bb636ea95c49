import { createHmac } from 'node:crypto';

import { BadRequest, type Handler, need, Reply } from '@backoffice/server/contract';

import { firebaseKORAUserAuth as service } from '../../stages/local.json';

/** The service account's id in both projects. */
const user_id = 'layanan';

const coded = (data: object) => Buffer.from(JSON.stringify(data)).toString('base64url');
const signature = (text: string) => createHmac('sha256', service.password).update(text).digest('base64url');

/** Tokens carry their own proof, so an app that is still open stays signed in when the world starts over. */
function idToken(): string {
  const iat = Math.floor(Date.now() / 1000);
  const text = `${coded({ alg: 'HS256', typ: 'JWT' })}.${coded({ iat, exp: iat + 3600, sub: user_id, user_id, email: service.email })}`;
  return `${text}.${signature(text)}`;
}

/** Whom a token names, if it is one of ours and still good. */
export function checkIdToken(token = ''): { uid: string } | undefined {
  const [head, body = '', proof] = token.split('.');
  if (signature(`${head}.${body}`) !== proof) return undefined;
  const { exp, sub } = JSON.parse(Buffer.from(body, 'base64url').toString());
  return exp * 1000 > Date.now() ? { uid: sub } : undefined;
}

const refusal = (message: string) => new Reply(400, { error: { code: 400, message } });

/** accounts:signInWithPassword and accounts:lookup */
export const accountCall: Handler = ({ params, body }) => {
  if (params.call === 'accounts:signInWithPassword') {
    need(body, { email: 'filled', password: 'filled', 'returnSecureToken?': 'json', 'clientType?': 'text' });
    if (body.email !== service.email || body.password !== service.password) return refusal('INVALID_LOGIN_CREDENTIALS');
    return { localId: user_id, email: service.email, idToken: idToken(), refreshToken: signature(user_id), expiresIn: '3600' };
  }
  if (params.call === 'accounts:lookup') {
    if (!checkIdToken(body.idToken)) return refusal('INVALID_ID_TOKEN');
    return { users: [{ localId: user_id, email: service.email, providerUserInfo: [] }] };
  }
  throw new BadRequest(`accounts know no "${params.call}"`);
};

export const renewToken: Handler = ({ body }) => {
  need(body, { grant_type: 'filled', refresh_token: 'filled' });
  if (body.refresh_token !== signature(user_id)) return refusal('INVALID_REFRESH_TOKEN');
  const token = idToken();
  return { access_token: token, id_token: token, refresh_token: body.refresh_token, expires_in: '3600', token_type: 'Bearer', user_id };
};
