import { act, render, screen } from '@testing-library/react-native';
import { useEffect } from 'react';
import { Text, Vibration } from 'react-native';
import { Provider } from 'react-redux';

import { setItem } from '#/core/device/keyValue';
import { writeSession } from '#/core/session/session';
import { setDataFaktur } from '#/core/store/orderQueue';
import { makeStore } from '#/core/store/store';

import { type IncomingOrderProps, IncomingOrders } from './IncomingOrders';

jest.mock('#/core/cloud/realtime', () => ({ getRefKORA: jest.fn(), onChildAdded: jest.fn(), onChildRemoved: jest.fn(), watch: () => () => {} }));

const opened: string[] = [];
const Popup = ({ item, changeIndex, aksesPopup }: IncomingOrderProps) => {
  useEffect(() => {
    opened.push(item.key);
    if (item.strange) changeIndex();
  }, [item, changeIndex]);
  return <Text>{`${item.key} ${aksesPopup ? 'may answer' : 'may look'}`}</Text>;
};

async function start(rights: string[] = []) {
  const aksesMenu = rights.map((mn_kode) => ({ mn_kode, mn_url: '', mn_nama: '' }));
  await writeSession(() => ({ list: [{ datalogin: { affid: '101', id: '2', aksesMenu }, token: { token: 't', refreshToken: 'r' } }], active: 0 }));
  const store = makeStore();
  const add = (key: string, strange = false) => act(async () => void store.dispatch(setDataFaktur({ key, a: '101', strange })));
  const view = render(
    <Provider store={store}>
      <IncomingOrders tab={0} Popup={Popup} />
    </Provider>,
  );
  await act(async () => {});
  return { add, view };
}

beforeEach(() => {
  opened.length = 0;
  jest.spyOn(Vibration, 'vibrate').mockClear();
  jest.spyOn(Vibration, 'cancel').mockClear();
});

test('the newest order is on show; one that can\'t be shown makes way until the queue changes', async () => {
  const { add, view } = await start(['54.6']);
  await add('1');
  await add('2', true);
  expect(await screen.findByText('1 may answer')).toBeOnTheScreen();
  await add('3');
  expect(await screen.findByText('3 may answer')).toBeOnTheScreen();
  expect(opened).toEqual(['1', '2', '1', '3']);
  view.unmount();
  expect(Vibration.cancel).toHaveBeenCalled();
});

test('orders that can\'t be shown get one turn each, and then the phone is quiet', async () => {
  const { add } = await start();
  await add('1', true);
  await add('2', true);
  expect(opened).toEqual(['1', '2', '1']);
  expect(screen.queryByText(/may/)).toBeNull();
  expect(jest.mocked(Vibration.cancel).mock.invocationCallOrder.at(-1)).toBeGreaterThan(jest.mocked(Vibration.vibrate).mock.invocationCallOrder.at(-1) ?? 0);
});

test('whoever switched vibration off only sees the order', async () => {
  await setItem('2vbrOn', '9');
  const { add } = await start();
  await add('1');
  expect(await screen.findByText('1 may look')).toBeOnTheScreen();
  expect(Vibration.vibrate).not.toHaveBeenCalled();
});
