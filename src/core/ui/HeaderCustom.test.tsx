import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { setItem } from '#/core/device/keyValue';
import { store } from '#/core/store/store';
import { types } from '#/core/store/types';
import { HeaderCustom } from '#/core/ui/HeaderCustom';

const navigation = { goBack: jest.fn(), navigate: jest.fn() };

test('the header shows what waits, in the words of the kind of outlet, and leads there', async () => {
  await setItem('app_jenis', '12');
  store.dispatch({ type: types.sistemCekNotifAlert, payload: { notif_order: 2, notif_chat: 0, notif_order_pbf: '1', notif_chat_pbf: 1 } });
  render(
    <Provider store={store}>
      <HeaderCustom navigation={navigation} title="Laporan" backButtonSpecial menuButton />
    </Provider>,
  );
  fireEvent.press(await screen.findByText('Chat Pelanggan'));
  expect(navigation.navigate).toHaveBeenLastCalledWith('menuLaporanPesananPbf', {
    screen: 'menuLaporanPesananPbf',
    params: { waiting: true },
  });
  expect(screen.getByText('Pesanan Online')).toBeOnTheScreen();
  expect(screen.queryByText('Order Online')).toBeNull();

  fireEvent.press(screen.getByLabelText('Menu'));
  expect(navigation.navigate).toHaveBeenLastCalledWith('screenDashboard', { screen: 'akunsScreen' }, { pop: true });

  act(
    () =>
      void store.dispatch({
        type: types.sistemCekNotifAlert,
        payload: { notif_order: 0, notif_chat: 0, notif_order_pbf: 0, notif_chat_pbf: 0 },
      }),
  );
  expect(screen.queryByText('Pesanan Online')).toBeNull();
});
