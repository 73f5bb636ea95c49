import { backOfficeOrigin } from '#/core/device/origin';
import { Office } from './office';

/** A back office of its own for the tests of one file, at the address where the app looks for it; each test finds a new world. */
export function testOffice(): Office {
  const office = new Office({ quiet: true });
  const { fetch } = globalThis;
  beforeAll(async () => {
    const base = await office.start();
    globalThis.fetch = (url, request) => fetch(String(url).replace(backOfficeOrigin(), base), request);
  });
  beforeEach(() => office.reset());
  afterAll(async () => {
    globalThis.fetch = fetch;
    await office.stop();
  });
  return office;
}
