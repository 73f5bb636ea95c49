import { Office } from '@backoffice/server/office';

import { badDay } from './badDay';

const office = new Office({ quiet: true });
let url = '';
beforeAll(async () => void (url = await office.start()));
afterAll(() => office.stop());

test('a day of lost requests and closing apps loses no sale, doubles none and reports none wrongly', async () => {
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const day = await badDay(office, url, { count: 80, seed: 7 });
  expect(day).toMatchObject({ sold: 80, lost: 0, doubled: 0, wrong: 0 });
  expect(day.closed).toBeGreaterThan(5);
});
