import { deleteApp } from 'firebase/app';
import { getAuth, signOut } from 'firebase/auth';

import { realtime } from '@backoffice/cloud/realtime';
import { testOffice } from '@backoffice/server/testOffice';
import * as app from '#/core/cloud/realtime';
import { signInToCloud } from '#/core/cloud/serviceAccount';
import { clearSession } from '#/core/session/session';

let connectionDoubtful = () => {};
jest.mock('#/core/device/network', () => ({ onConnectionDoubtful: (run: () => void) => (connectionDoubtful = run) }));

afterAll(async () => {
  for (const project of [app.firebaseKORA, app.firebasePELA]) {
    await signOut(getAuth(project));
    await deleteApp(project);
  }
});
const office = testOffice();

/** Resolves once the check holds. */
async function until(check: () => unknown): Promise<void> {
  for (let tries = 0; !check(); tries++) {
    if (tries > 200) throw new Error('it never came');
    await new Promise((done) => setTimeout(done, 10));
  }
}

test('what the app writes reaches the servers, and the other way round', async () => {
  const node = app.getRefKORA('pesanan/101/qr-1');
  await app.set(node, { status: 'waiting', cart: [{ obatid: 1 }, { obatid: 2 }], empty: {}, at: app.serverTimestamp() });
  const database = realtime(office);
  expect(database.get('pesanan/101/qr-1')).toEqual({
    status: 'waiting',
    cart: { 0: { obatid: 1 }, 1: { obatid: 2 } },
    at: expect.any(Number),
  });
  expect((await app.get(node)).val().cart).toEqual([{ obatid: 1 }, { obatid: 2 }]);

  const changed = jest.fn();
  const stop = app.onChildChanged(node, (child) => changed(child.key, child.val()));
  await app.get(node);
  database.update('pesanan/101/qr-1', { status: 'PAID' });
  await until(() => changed.mock.calls.length);
  expect(changed.mock.calls).toEqual([['status', 'PAID']]);
  await app.remove(node);
  expect(database.get('pesanan')).toBeNull();
  stop();
  database.set('pesanan/101/qr-1', { status: 'again' });
  await app.get(node);
  expect(changed).toHaveBeenCalledTimes(1);
});

test('children come and go one by one, also those of a world that starts over', async () => {
  const seen: string[] = [];
  const orders = app.getRefKORA('pesanan_baru/101');
  realtime(office).set('pesanan_baru/101', { first: { a: 1 } });
  const stops = [
    app.onChildAdded(orders, ({ key }) => seen.push(`+${key}`)),
    app.onChildRemoved(orders, ({ key }) => seen.push(`-${key}`)),
  ];
  await until(() => seen.length === 1);
  const key = realtime(office).push('pesanan_baru/101', { a: 2 });
  await until(() => seen.length === 2);
  office.reset();
  await until(() => seen.length === 4);
  expect(seen.slice(0, 2)).toEqual(['+first', `+${key}`]);
  expect(seen.slice(2).sort()).toEqual(['-first', `-${key}`].sort());
  for (const stop of stops) stop();
});

test('a new connection brings what was missed on the old one; a watch ends with the session', async () => {
  const node = app.getRefKORA('pesanan/101/qr-2');
  await app.set(node, { status: 'waiting' });
  const changed = jest.fn();
  app.watch(app.onChildChanged(node, (child) => changed(child.val())));
  await app.get(node);
  connectionDoubtful();
  realtime(office).update('pesanan/101/qr-2', { status: 'PAID' });
  await until(() => changed.mock.calls.length);
  expect(changed).toHaveBeenCalledWith('PAID');
  await clearSession();
  realtime(office).update('pesanan/101/qr-2', { status: 'again' });
  expect((await app.get(node)).val()).toEqual({ status: 'again' });
  expect(changed).toHaveBeenCalledTimes(1);
});

test('children are found by the value of one field', async () => {
  realtime(office).set('pesanan/101', {
    a: { status: 'mine', pjid: 1 },
    b: { status: 'other' },
    c: { status: 'mine', pjid: 3 },
    d: { pjid: 4 },
  });
  const found = await app.get(app.query(app.getRefKORA('pesanan/101'), app.orderByChild('status'), app.equalTo('mine')));
  expect(found.val()).toEqual({ a: { status: 'mine', pjid: 1 }, c: { status: 'mine', pjid: 3 } });
});

test('the patient project opens only after the service account signed in; a long message arrives whole', async () => {
  const log = jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  const order = app.getRefPELA('order/9');
  await expect(app.set(order, 1)).rejects.toThrow('PERMISSION_DENIED');
  signInToCloud();
  await until(() => log.mock.calls.length === 2);
  expect(log.mock.calls.flat().sort()).toEqual(['Berhasil [1]', 'Berhasil [2]']);
  const text = 'ä'.repeat(50_000);
  await app.update(order, { text, 'deep/er': true });
  expect(realtime(office, 'pela').get('order/9')).toEqual({ text, deep: { er: true } });
  expect(realtime(office).get('order')).toBeNull();
});
