import { savedAccount } from '@backoffice/sign-in/account';
import { backOfficeOrigin } from '#/core/device/origin';
import { writeSession } from '#/core/session/session';

import { Office } from './office';

declare global {
  /** Where websockets of a test go instead; scripts/jest-setup.ts asks it. */
  var socketAddress: ((url: string) => string) | undefined;
}

/** A back office of its own for the tests of one file, at the address where the app looks for it; each test finds a new world. */
export function testOffice(): Office {
  const office = new Office({ quiet: true });
  const { fetch } = globalThis;
  const { host } = new URL(backOfficeOrigin());
  beforeAll(async () => {
    const base = await office.start();
    globalThis.fetch = (url, request) => {
      const headers = new Headers(request?.headers);
      // signed requests name the host that they were made for
      headers.set('x-forwarded-host', host);
      return fetch(String(url).replace(backOfficeOrigin(), base), { ...request, headers });
    };
    globalThis.socketAddress = (url) => url.replace(host, new URL(base).host);
  });
  beforeEach(() => office.reset());
  afterAll(async () => {
    globalThis.fetch = fetch;
    await office.stop();
  });
  return office;
}

/** Signs one of the world's users in, without the login screen. */
export const signInAs = (office: Office, username: string): Promise<void> =>
  writeSession(() => ({ list: [savedAccount(office, username)], active: 0 }));

/** Waits for what arrives by itself, as the news of a realtime database. */
export async function until(check: () => unknown): Promise<void> {
  for (let tries = 0; !check(); tries++) {
    if (tries > 300) throw new Error('it never came');
    await new Promise((done) => setTimeout(done, 10));
  }
}
