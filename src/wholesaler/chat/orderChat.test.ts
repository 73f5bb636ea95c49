import type { ApolloClient } from '@apollo/client';
import { deleteApp } from 'firebase/app';

import { realtime } from '@backoffice/cloud/realtime';
import { stored } from '@backoffice/cloud/storage';
import { signInAs, testOffice, until } from '@backoffice/server/testOffice';
import { getDBKORA } from '#/core/cloud/realtime';

import { chatRead, hasUnread, readNews } from './notices';
import { enterChat, orderChat, pictureLink } from './orderChat';

const office = testOffice();
afterAll(() => deleteApp(getDBKORA().app));

const order = { popid: 1, popno: 'PO-1', poptanggal: '2026-12-01 10:00:00', popstatus: 1, appid_pbf: '103', appid_pel: '101' };
const node = 'messages/pbf/PO-1';

test('who opens the chat reads what the other side wrote, and a picture whose link has ended gets a new one: all else stays', async () => {
  const imagekey = 'rilis/image/PO-1/image_pbf-1.jpeg';
  stored(office.world).set(`kora/tanya_pbf/public/${imagekey}`, { type: 'image/jpeg', data: Buffer.from('x') });
  const message = (from: string, more = {}) => ({
    createdAt: 5,
    text: '',
    read: false,
    user: { _id: from, uid: '6', name: 'Hendra' },
    ...more,
  });
  const list = { m1: message('103', { image: 'http://localhost:9/ended', imagekey }), m2: message('101', { text: 'Halo' }) };
  realtime(office).set(node, { _id: 'PO-1', status: 1, list });
  const now = () => realtime(office).get(`${node}/list`) as typeof list;

  const chat = orderChat({} as ApolloClient, { data: order, appid: '101', apjenis: 1, userid: '1', sender: 'Budi' });
  let shown: unknown[] = [];
  const whole = (rows: unknown[]) => (shown = rows);
  const close = chat.open({ whole, joined: () => undefined, arrived: () => undefined, read: () => undefined });
  const leave = enterChat(order, '101');
  await until(() => now().m1.read && shown.length);
  const link = await pictureLink('PO-1', imagekey);
  expect((await fetch(link)).headers.get('content-type')).toBe('image/jpeg');
  await until(() => (now().m1 as { image?: string }).image === link);
  expect(now()).toEqual({ m1: { ...list.m1, read: true, image: link }, m2: list.m2 });
  close();
  leave();
});

test('a message that goes out once another account has signed in still calls the other side', async () => {
  await signInAs(office, 'hendra');
  const client = { mutate: async () => ({}) } as unknown as ApolloClient;
  const chat = orderChat(client, { data: order, appid: '103', apjenis: 12, userid: '6', sender: 'Hendra' });
  const written = { text: 'Besok pagi' };
  const message = chat.compose(written);
  await signInAs(office, 'budi');
  expect(await chat.send({ ...message, written, state: 'sending' })).toMatchObject({ kind: 'done' });
  await until(() => office.bodies('set-notif-chatpbf').length);
  expect(office.bodies('set-notif-chatpbf')).toEqual([{ a: '101', reg: 'db', app_jenis: '12', aktif: '1' }]);
});

test('the sign that a chat waits stays until the last one is read', async () => {
  await signInAs(office, 'hendra');
  realtime(office).push('messages/pbf/PO-2/list', { text: 'Ada?', createdAt: 5, read: false, appid: '103', user: { _id: '101' } });
  expect([await hasUnread('PO-1', '103'), await hasUnread('PO-2', '103')]).toEqual([false, true]);
  await chatRead(order, '103', 12);
  expect(office.bodies('set-notif-chatpbf')).toEqual([]);
  expect(await readNews('PO-2', '103')).toBe(true);
  await chatRead(order, '103', 12);
  expect(office.bodies('set-notif-chatpbf')).toEqual([{ a: '103', reg: 'dbpbf', app_jenis: '12', aktif: '0' }]);
});
