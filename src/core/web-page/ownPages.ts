import { branch } from '#/core/stage/branch';
import { GET_URL_BASE } from '#/core/stage/config';

const originOf = (address: string): string => /^https?:\/\/[^/?#]+/i.exec(address)?.[0].toLowerCase() ?? '';

/** Where the back office's own pages come from. Only they learn who is signed in, and only they may use the phone. */
export const ownOrigins = [
  ...new Set([branch.serverReactMob, branch.serverReactPbf, branch.serverReactDokter, branch.serverApp, GET_URL_BASE].map(originOf)),
];

export const isOwnPage = (address: string): boolean => ownOrigins.includes(originOf(address));
