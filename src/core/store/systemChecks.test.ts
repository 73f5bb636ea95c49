import { waitFor } from '@testing-library/react-native';

import { writeSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { settings } from '#/core/stage/settings';
import { Office } from '@backoffice/server/office';
import { makeStore } from './store';
import { sistemCheckNotif, sistemCheckNotifDokter } from './systemChecks';

const office = new Office({ quiet: true });
beforeAll(async () => {
  const base = await office.start();
  Object.assign(branch, { serverUrl: `${base}/main/`, serverUrl7: `${base}/sales/` });
  settings.BASE_API_SATUSEHAT = `${base}/satusehat`;
});
afterAll(() => office.stop());
beforeEach(() => office.reset());

const signIn = (id: string, affid: string) =>
  writeSession(() => ({ list: [{ datalogin: { id, affid, app_reg: '1', app_jenis: '2' }, token: { token: 't', refreshToken: 'r' } }], active: 0 }));

const quiet = { notif_chat: 0, notif_order: 0, notif_chat_pbf: 0, notif_order_pbf: 0 };
const lost = (match: string) => office.trouble({ match, does: 'lost' });

test.each([
  ['every server answers', undefined, { notif_chat: 1, notif_order: 0, notif_chat_pbf: 0, notif_order_pbf: 1 }],
  ['the wholesalers fail', 'set-notifpbf', { notif_chat: 1, notif_order: 0, notif_chat_pbf: '', notif_order_pbf: '' }],
  ['the online store fails', 'notif-chat-dan-order', { ...quiet, notif_order_pbf: 1 }],
])('a chat and a wholesaler order wait, %s', async (_, trouble, flags) => {
  await signIn('1', '101');
  office.do('something-waits', { a: '101', notif_chat: 1, 'Order PBF': 1 });
  if (trouble) lost(trouble);
  const { dispatch, getState } = makeStore();
  expect(dispatch(sistemCheckNotif())).toBeUndefined();
  expect(getState().sistemReducer.cekNotifAlert).toEqual(quiet);
  await waitFor(() => expect(getState().sistemReducer.cekNotifAlert).toEqual(flags));
});

test('what the former tenant was told never reaches the next one', async () => {
  await signIn('1', '101');
  office.do('something-waits', { a: '101', notif_chat: 1 });
  office.trouble({ match: 'set-notifpbf', does: 'late', ms: 100 });
  const { dispatch, getState } = makeStore();
  dispatch(sistemCheckNotif());
  await waitFor(() => expect(office.bodies('set-notifpbf')).toHaveLength(1));
  await signIn('4', '102');
  await new Promise((done) => setTimeout(done, 200));
  expect(getState().sistemReducer.cekNotifAlert).toEqual(quiet);
});

test.each([
  ['not connected to SatuSehat', '9', undefined, 1],
  ['connected', '8', undefined, 0],
  ['asked for without an answer', '9', 'get-organization-id', 0],
])('a practice %s', async (_, uid, trouble, flag) => {
  await signIn(uid, 'dk13');
  if (trouble) lost(trouble);
  const { dispatch, getState } = makeStore();
  const before = getState().sistemReducer.cekNotifAlertDokter;
  dispatch(sistemCheckNotifDokter());
  await waitFor(() => expect(getState().sistemReducer.cekNotifAlertDokter).not.toBe(before));
  expect(getState().sistemReducer.cekNotifAlertDokter).toEqual({ notif_stg_satusehat: flag });
});
