import { NavigationContainer } from '@react-navigation/native';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { pickDate } from '#/core/device/pickDate';
import { stackOf } from '#/core/navigation/stackOf';
import { makeStore } from '#/core/store/store';

import { LineEditorScreen } from './LineEditorScreen';
import type { LineToEdit, PurchaseLine } from './purchase';
import { setPurchase } from './state';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('#/core/device/pickDate', () => ({ pickDate: jest.fn() }));

const Stack = stackOf({ menuPembelianUbah: () => LineEditorScreen, menuPembelianIndex: () => () => null });

const line = {
  ...{ obatid: 1, obatnama: 'Vitamin C', sodid: 11, sonama: 'Strip', diskon: '0' },
  ...{ jumlah: '10', hrgbeli: '9000', total: '90000', pemdonobatch: 'RB12', pemdoexpired: '31 Jan 2029' },
  ...{ pemdobonusjumlah: '1', batch_bonus: 'RB1', exp_bonus: '31 Jul 2027' },
} as PurchaseLine;

function edit(ubahItem: LineToEdit) {
  const store = makeStore();
  store.dispatch(setPurchase('cart', [line]));
  store.dispatch(setPurchase('ubahItem', ubahItem));
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Stack />
      </NavigationContainer>
    </Provider>,
  );
  return () => store.getState().pembelianReducer.cart;
}

const chooseExpiry = async (name: RegExp, day: string) => {
  jest.mocked(pickDate).mockResolvedValue(new Date(`${day}T12:00`));
  fireEvent.press(screen.getByRole('button', { name }));
  await waitFor(() => expect(screen.getByText(/28 Feb 2029/)).toBeTruthy());
};

test('a bonus of another batch keeps it, with its expiry, when those of the line are corrected', async () => {
  const cart = edit({ index: 0, screen: 'menuPembelianIndex', data: line });
  // on the way it reads like that of the bonus
  for (const text of ['RB1', 'RB13']) fireEvent.changeText(screen.getByLabelText('No. Batch'), text);
  await chooseExpiry(/^Tanggal Expired/, '2029-02-28');
  fireEvent.press(screen.getByText('SIMPAN'));
  fireEvent.press(screen.getByText('YA'));
  const corrected = { pemdonobatch: 'RB13', pemdoexpired: '28 Feb 2029', batch_bonus: 'RB1', exp_bonus: '31 Jul 2027' };
  await waitFor(() => expect(cart()).toMatchObject([corrected]));
});

test('a batch that an invoice lists twice, at two prices, is there twice; the question names both', async () => {
  const special = { ...line, jumlah: '2', hrgbeli: '8000', pemdonobatch: '' };
  const cart = edit({ index: 0, screen: 'menuPembelianCari', data: special });
  fireEvent.changeText(screen.getByLabelText('No. Batch'), 'RB12');
  fireEvent.press(screen.getByText('SIMPAN'));
  expect(screen.getByText(/: 10,00 Strip x 9\.000,00\. Simpan 2,00 Strip x 8\.000,00 sebagai baris tersendiri\?$/)).toBeTruthy();
  fireEvent.press(screen.getByText('YA'));
  await waitFor(() => expect(cart()).toMatchObject([{ jumlah: '10' }, { jumlah: '2' }]));
});
