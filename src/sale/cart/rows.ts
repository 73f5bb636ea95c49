import { createSelector } from '@reduxjs/toolkit';

import type { RootState } from '#/core/store/store';
import type { CartLine } from '#/sale/types';

import { constrctInCart, constrctInRacikanCart, constrctInResepCart } from './keys';
import { isGrouped, isInMixture, isPrescriptionHead, perLine } from './lines';

// Rows read their own line by its key: a change of one line draws that row, not the list. The cart is gone through
// once after each change, however many rows ask.

const cart = (state: RootState) => state.transaksipenjualanReducer.cart;

const keyOf = perLine<CartLine, string>(constrctInCart);

const linesByKey = createSelector([cart], (lines) => new Map(lines.map((line) => [keyOf(line), line])));

/** The cart's line with that key. */
export const lineOf = (state: RootState, key: string): CartLine | undefined => linesByKey(state).get(key);

/** The keys of the lines that have a row of their own on the sale screen. Compare them one by one: they seldom change. */
export const shownKeys = createSelector([linesByKey], (lines) => [...lines].filter(([, line]) => !isGrouped(line)).map(([key]) => key));

/** The keys of the lines that have a row in the cart of a mixture or prescription. What its mixtures are made of has none. */
export function memberKeys(state: RootState, head: CartLine): string[] {
  const prescription = isPrescriptionHead(head);
  const groupOf = prescription ? constrctInResepCart : constrctInRacikanCart;
  const own = (line: CartLine) => groupOf(line) === groupOf(head) && keyOf(line) !== keyOf(head) && !(prescription && isInMixture(line));
  return cart(state).filter(own).map(keyOf);
}
