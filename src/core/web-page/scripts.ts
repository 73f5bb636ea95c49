import { encode } from './encode';
import type { Identity } from './identity';

const prefixLength = 5;

/** A script runs in whatever page is there by then, so it looks itself where it is. */
const isHome = (origins: string[]) => `${JSON.stringify(origins)}.includes(location.origin)`;

export function giveIdentity(identity: Identity, origins: string[]): string {
  const text = encode(JSON.stringify(identity), prefixLength);
  return `if (${isHome(origins)}) { localStorage.setItem('usrInfo', ${JSON.stringify(text)}); localStorage.setItem('usr', '${prefixLength}'); } true;`;
}

export const takeIdentity = (origins: string[]): string =>
  `if (${isHome(origins)}) { localStorage.removeItem('usrInfo'); localStorage.removeItem('usr'); } true;`;

/** The phone's web view gives camera and position to every page that asks; this keeps them from those of others. */
export const guardDevices = (origins: string[]): string => `if (!${isHome(origins)}) {
  const refuse = (_, failed) => { if (failed) failed({ code: 1, message: '' }); };
  const refused = () => Promise.reject(new DOMException('', 'NotAllowedError'));
  const put = (kind, name, value) => kind && Object.defineProperty(kind.prototype, name, { value });
  put(window.Geolocation, 'getCurrentPosition', refuse);
  put(window.Geolocation, 'watchPosition', refuse);
  put(window.MediaDevices, 'getUserMedia', refused);
  put(window.Navigator, 'webkitGetUserMedia', (_, __, failed) => refuse(_, failed));
} true;`;

export const askOrigin = `window.ReactNativeWebView.postMessage('onOrigin:' + location.origin); true;`;

/** The page gets it as a message event, if it is still the page of that origin. */
export const answer = (name: string, payload: object | undefined, origin: string): string =>
  `window.postMessage(${JSON.stringify(`${name}:${payload ? JSON.stringify(payload) : ''}`)}, ${JSON.stringify(origin)}); true;`;

export const alertInPage = (text: string): string => `alert(${JSON.stringify(text)}); true;`;
