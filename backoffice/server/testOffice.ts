import { backOfficeOrigin } from '#/core/device/origin';
import { writeSession } from '#/core/session/session';
import { users } from '@backoffice/world/people';
import { Office } from './office';
import { issueTokens } from './tokens';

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
export async function signInAs({ world }: Office, username: string): Promise<void> {
  const user = users(world).find((one) => one.username === username);
  if (!user) throw new Error(`nobody is called "${username}"`);
  const { id, name: nama_lengkap, gr_id, tenant } = user;
  const token = issueTokens(world, user);
  await writeSession(() => ({ list: [{ datalogin: { ...tenant, id, username, nama_lengkap, gr_id }, token }], active: 0 }));
}
