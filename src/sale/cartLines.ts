import { createSelector } from '@reduxjs/toolkit';

import type { RootState } from '#/core/store/store';
import { isGrouped, perLine } from '#/sale/lines';
import type { CartLine } from '#/sale/types';

import { constrctInCart } from './cartKeys';

// Rows read their own line by its key: a change of one line draws that row, not the list. The cart is gone through
// once after each change, however many rows ask.

const cart = (state: RootState) => state.transaksipenjualanReducer.cart;

const keyOf = perLine<CartLine, string>(constrctInCart);

const linesByKey = createSelector([cart], (lines) => new Map(lines.map((line) => [keyOf(line), line])));

/** The cart's line with that key. */
export const lineOf = (state: RootState, key: string): CartLine | undefined => linesByKey(state).get(key);

/** The keys of the lines that have a row of their own on the sale screen. Compare them one by one: they seldom change. */
export const shownKeys = createSelector([linesByKey], (lines) => [...lines].filter(([, line]) => !isGrouped(line)).map(([key]) => key));
