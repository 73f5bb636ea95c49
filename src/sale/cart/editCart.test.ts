import { makeStore } from '#/core/store/store';

import { stepQuantity } from './cart';
import { addToCart, editCart } from './editCart';
import { line, mixture, prescription } from './fixtures';
import { shownKeys } from './rows';

test('the price of a mixture and of its prescription follow each change of a component', () => {
  const store = makeStore();
  const cart = () => store.getState().transaksipenjualanReducer.cart;
  const head = prescription([]);
  const puyer = mixture([], { pjjumlah: '2' }, head);
  store.dispatch(addToCart([head, puyer, line({ obatjenis: '' }, 1, { head: puyer }), line({ obatid: 2, hrgid: 60 }, 1, { head: puyer })]));
  const totals = () =>
    cart()
      .slice(0, 2)
      .map(({ total }) => total);
  expect(totals()).toEqual([4000, 2000]);
  expect(shownKeys(store.getState())).toEqual(['resep1&resep1&resep1&null&resep1']);

  const tap = (index: number, by: 1 | -1) => store.dispatch(editCart(cart()[index]!, stepQuantity(cart(), cart()[index]!, by)));
  tap(2, 1);
  expect(totals()).toEqual([6000, 3000]);
  tap(1, -1);
  expect(totals()).toEqual([3000, 3000]);
  tap(2, -1);
  tap(2, -1);
  expect(cart()).toHaveLength(3);
  expect(totals()).toEqual([1000, 1000]);
  tap(1, -1);
  expect(cart().map(({ obatnama, total }) => [obatnama, total])).toEqual([['R1', 0]]);
});
