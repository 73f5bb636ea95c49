import { createSelector } from '@reduxjs/toolkit';

import { hasFeature } from '#/core/server/featureNames';
import type { RootState } from '#/core/store/store';
import { indexState } from '#/sale/state';

import { memberDiscount } from './promotions';
import { saleTotals } from './totals';

const sale = (state: RootState) => state.transaksipenjualanReducer;
const cart = (state: RootState) => sale(state).cart;

const { pjbulat } = indexState();

/** Whether the tenant rounds totals up; nothing while its features aren't known. */
export const getBulat = (state: RootState): boolean | null => {
  const { listCustom } = sale(state);
  return listCustom.length ? hasFeature(listCustom, 'roundsUp') : null;
};

/** The discount that the sale's customer earns as a member. */
export const getDiskonMember = createSelector(
  [cart, (state: RootState) => sale(state).detail, (state: RootState) => sale(state).stgmembership],
  memberDiscount,
);

/** What the sale comes to at the till, before the payment screen adds discounts and fees of its own. */
export const getTotal = createSelector(
  [cart, getDiskonMember, (state: RootState) => sale(state).stgApp.stgppn, getBulat],
  (lines, { pjnominalpromo }, tax, rounds) => saleTotals(lines, { pjpajak: String(tax) }, pjnominalpromo, { step: rounds ? pjbulat : 0 }),
);
