import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { createGraphClient } from '#/core/server/graphClient';

import { earlierPayouts } from './payout';

const office = testOffice();

test('no second payout begins while a busy ledger seems to be empty: the first may have been carried out', async () => {
  await signInAs(office, 'budi');
  const client = await createGraphClient();
  const before = await earlierPayouts(client, undefined);
  expect(before).toMatchObject({ mayBegin: true });
  office.trouble({ match: 'dompetRiwayat', does: 'answer', body: { data: { dompetRiwayat: { status: 0, data: null } } }, times: 2 });
  expect(await earlierPayouts(client, before!.numbers)).toBeUndefined();
});
