import { waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';

import { makeStore } from './store';
import { sistemCheckNotif, sistemCheckNotifDokter } from './systemChecks';

const office = testOffice();

const quiet = { notif_chat: 0, notif_order: 0, notif_chat_pbf: 0, notif_order_pbf: 0 };
const lost = (match: string) => office.trouble({ match, does: 'lost' });

test.each([
  ['every server answers', undefined, { notif_chat: 1, notif_order: 0, notif_chat_pbf: 0, notif_order_pbf: 1 }],
  ['the wholesalers fail', 'set-notifpbf', { notif_chat: 1, notif_order: 0, notif_chat_pbf: '', notif_order_pbf: '' }],
  ['the online store fails', 'notif-chat-dan-order', { ...quiet, notif_order_pbf: 1 }],
])('a chat and a wholesaler order wait, %s', async (_, trouble, flags) => {
  await signInAs(office, 'budi');
  office.do('something-waits', { a: '101', notif_chat: 1, 'Order PBF': 1 });
  if (trouble) lost(trouble);
  const { dispatch, getState } = makeStore();
  expect(dispatch(sistemCheckNotif())).toBeUndefined();
  expect(getState().sistemReducer.cekNotifAlert).toEqual(quiet);
  await waitFor(() => expect(getState().sistemReducer.cekNotifAlert).toEqual(flags));
});

test('what the former tenant was told never reaches the next one', async () => {
  await signInAs(office, 'budi');
  office.do('something-waits', { a: '101', notif_chat: 1 });
  office.trouble({ match: 'set-notifpbf', does: 'late', ms: 100 });
  const { dispatch, getState } = makeStore();
  dispatch(sistemCheckNotif());
  await waitFor(() => expect(office.bodies('set-notifpbf')).toHaveLength(1));
  await signInAs(office, 'rina');
  await new Promise((done) => setTimeout(done, 200));
  expect(getState().sistemReducer.cekNotifAlert).toEqual(quiet);
});

test.each([
  ['not connected to SatuSehat', 'drandi', undefined, 1],
  ['connected', 'drratna', undefined, 0],
  ['asked for without an answer', 'drandi', 'get-organization-id', 0],
])('a practice %s', async (_, username, trouble, flag) => {
  await signInAs(office, username);
  if (trouble) lost(trouble);
  const { dispatch, getState } = makeStore();
  const before = getState().sistemReducer.cekNotifAlertDokter;
  dispatch(sistemCheckNotifDokter());
  await waitFor(() => expect(getState().sistemReducer.cekNotifAlertDokter).not.toBe(before));
  expect(getState().sistemReducer.cekNotifAlertDokter).toEqual({ notif_stg_satusehat: flag });
});
