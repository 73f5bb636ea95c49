import { deleteApp } from 'firebase/app';
import { goOffline, goOnline } from 'firebase/database';

import { realtime } from '@backoffice/cloud/realtime';
import { testOffice, until } from '@backoffice/server/testOffice';
import * as cloud from '#/core/cloud/realtime';

import { conversation } from './conversation';
import { databaseChat } from './databaseChat';

jest.mock('#/core/device/network', () => ({ onConnectionDoubtful: () => undefined }));

const office = testOffice();
afterAll(() => deleteApp(cloud.getDBKORA().app));

const path = 'messages/pbf/PO-1/list';

/** One side of an order's chat. */
function side(appid: string) {
  const list = cloud.getRefKORA(path);
  const chat = conversation(
    databaseChat({
      list,
      toMessage: (child) => {
        const { user, text, createdAt, read } = child.val();
        return user && { id: child.key!, mine: user._id === appid, text, at: createdAt, read };
      },
      compose: ({ text }) => ({ id: cloud.push(list).key!, mine: true, text, at: Date.now(), read: false }),
      write: ({ id, text, at }) => cloud.update(list, { [id]: { _id: id, text, createdAt: at, read: false, user: { _id: appid } } }),
    }),
  );
  const shown = () => chat.get().kept.map(({ text, read }) => text + (read ? ' (read)' : ''));
  return { chat, shown, say: (text: string) => (chat.type(text), chat.write()) };
}

test('what is written without a network is no sent message; it goes out once, behind what the other side wrote', async () => {
  const { chat, shown, say } = side('101');
  const close = chat.open();
  say('Kapan dikirim?');
  await until(() => shown().length);
  const [key = ''] = Object.keys(realtime(office).get(path) as object);

  goOffline(cloud.getDBKORA());
  say('Halo?');
  say('Pak?');
  realtime(office).update(`${path}/${key}`, { read: true });
  realtime(office).push(path, { text: 'Besok', createdAt: Date.now(), user: { _id: '103' } });
  await new Promise((done) => setTimeout(done, 100));
  expect(shown()).toEqual(['Kapan dikirim?']);
  expect(chat.get().own.map(({ text, state }) => `${text} ${state}`)).toEqual(['Halo? sending', 'Pak? waiting']);

  goOnline(cloud.getDBKORA());
  await until(() => shown().length === 4);
  expect(chat.get().own).toEqual([]);
  expect(shown().sort()).toEqual(['Besok', 'Halo?', 'Kapan dikirim? (read)', 'Pak?']);
  expect(Object.keys(realtime(office).get(path) as object)).toHaveLength(4);
  close();
});
