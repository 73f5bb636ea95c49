import { encode } from './encode';
import type { Identity } from './identity';

const prefixLength = 5;

/** Runs in whatever page is there by then, so the script itself looks where it is. */
export function giveIdentity(identity: Identity, origins: string[]): string {
  const here = origins.map((origin) => `location.origin === ${JSON.stringify(origin)}`).join(' || ');
  const text = encode(JSON.stringify(identity), prefixLength);
  return `if (${here}) { localStorage.setItem('usrInfo', ${JSON.stringify(text)}); localStorage.setItem('usr', '${prefixLength}'); } true;`;
}

export const askOrigin = `window.ReactNativeWebView.postMessage('onOrigin:' + location.origin); true;`;

/** The page gets it as a message event, if it is still the page of that origin. */
export const answer = (name: string, payload: object | undefined, origin: string): string =>
  `window.postMessage(${JSON.stringify(`${name}:${payload ? JSON.stringify(payload) : ''}`)}, ${JSON.stringify(origin)}); true;`;

export const alertInPage = (text: string): string => `alert(${JSON.stringify(text)}); true;`;
