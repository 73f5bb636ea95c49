import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { createGraphClient } from '#/core/server/graphClient';

import { findCandidates } from './find';

const office = testOffice();

test('a candidate whose link is unknown is left out; when all are, nothing is told as known', async () => {
  await signInAs(office, 'budi');
  const client = await createGraphClient();
  const find = () => findCandidates(client, { a: '101', r: '', c: 'Paracetamol 500 mg', strlen: 11 });
  const all = await find();
  expect(all.length).toBeGreaterThan(1);
  office.trouble({ match: 'qIsConnectRavika', does: 'lost' });
  expect(await find()).toHaveLength(all.length - 1);
  office.trouble({ match: 'qIsConnectRavika', does: 'lost', times: 99 });
  await expect(find()).rejects.toThrow();
});
