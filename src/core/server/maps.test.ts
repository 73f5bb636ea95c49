import { testOffice } from '@backoffice/server/testOffice';
import { calcDistanceGmaps } from '#/core/server/maps';

const office = testOffice();

test('the way by road is what the maps service answers; a service that fails says so', async () => {
  const way = () => calcDistanceGmaps('-7.8', 110.36, -7.75, '110.4');
  expect(await way()).toMatchObject({ status: 'OK', distance: { text: expect.stringMatching(/km$/) } });
  office.trouble({ match: 'distancematrix', does: 'answer', body: { status: 'OK', rows: [] } });
  expect(await way()).toBeUndefined();
  office.trouble({ match: 'distancematrix', does: 'lost' });
  expect(await way()).toMatchObject({ status: 'FAIL_RESULTS' });
});
