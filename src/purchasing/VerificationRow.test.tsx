import { fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { useAppSelector } from '#/core/store/hooks';
import { makeStore } from '#/core/store/store';

import type { PurchaseLine } from './purchase';
import { setPurchase } from './state';
import { VerificationRow } from './VerificationRow';

const Row = () => <VerificationRow index={0} line={useAppSelector((state) => state.pembelianReducer.cart[0])!} />;

test('a price counts that is still being typed when its panel is closed', () => {
  const store = makeStore();
  store.dispatch(setPurchase('cart', [{ obatnama: 'Paracetamol', hrghnappn: '100', hrgjual1: '150' } as PurchaseLine]));
  render(
    <Provider store={store}>
      <Row />
    </Provider>,
  );
  const panel = screen.getByRole('button', { name: 'Ubah Harga Jual Paracetamol' });
  fireEvent.press(panel);
  const price = screen.getByLabelText('Harga Jual 1');
  fireEvent(price, 'focus');
  fireEvent.changeText(price, '200');
  fireEvent.press(panel);
  expect(store.getState().pembelianReducer.cart[0]).toMatchObject({ hrgjual1: '200', hrgmargin1: '100' });
});
