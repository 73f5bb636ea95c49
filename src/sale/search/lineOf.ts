import { createSelector } from '@reduxjs/toolkit';

import { constrctInCart } from '#/core/store/cartKeys';
import type { RootState } from '#/core/store/store';
import type { CartLine } from '#/sale/types';

const linesByKey = createSelector(
  [(state: RootState) => state.transaksipenjualanReducer.cart],
  (cart) => new Map(cart.map((line) => [constrctInCart(line), line])),
);

/** The cart's line with that key. The cart is gone through once after each change, however many rows ask. */
export const lineOf = (state: RootState, key: string): CartLine | undefined => linesByKey(state).get(key);
