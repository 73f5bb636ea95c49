import type { AppDispatch, RootState } from '#/core/store/store';
import { addPjToCartAct, removePjToCartAct, setState, updatePjToCartAct } from '#/sale/state';
import type { CartLine } from '#/sale/types';

import { findLine, type LineEdit, replaceLine } from './cart';
import { groupHeadTotals } from './groups';
import { isHead } from './lines';

type Thunk = (dispatch: AppDispatch, getState: () => RootState) => void;

const cartOf = (getState: () => RootState) => getState().transaksipenjualanReducer.cart;

/** A group's price always follows its lines, whichever screen changes them. */
const sumGroups: Thunk = (dispatch, getState) => {
  const cart = cartOf(getState);
  if (!cart.some(isHead)) return;
  const summed = groupHeadTotals(cart);
  if (summed.some((line, index) => line !== cart[index])) dispatch(setState({ cart: summed }));
};

/** Carries out what `cart.ts` made of a tap on a line. A refusal changes nothing: its message is the screen's to show. */
export const editCart =
  (line: CartLine, edit: LineEdit): Thunk =>
  (dispatch, getState) => {
    if (edit.kind === 'remove') dispatch(removePjToCartAct(line));
    if (edit.kind === 'update') dispatch(updatePjToCartAct({ index: findLine(cartOf(getState), line), item: edit.line }));
    dispatch(sumGroups);
  };

/** Works out an edit on a line as the cart holds it now, and carries it out. */
export const editLine =
  (shown: CartLine, work: (cart: CartLine[], line: CartLine) => LineEdit) =>
  (dispatch: AppDispatch, getState: () => RootState): LineEdit => {
    const cart = cartOf(getState);
    const line = cart[findLine(cart, shown)];
    if (!line) return { kind: 'keep' };
    const result = work(cart, line);
    dispatch(editCart(line, result));
    return result;
  };

export const addToCart =
  (lines: CartLine[]): Thunk =>
  (dispatch) => {
    for (const item of lines) dispatch(addPjToCartAct({ item }));
    dispatch(sumGroups);
  };

/** Puts an editor's copy in the place of the line that it was opened from. */
export const saveLine =
  (opened: CartLine, edited: CartLine): Thunk =>
  (dispatch, getState) => {
    dispatch(setState({ cart: replaceLine(cartOf(getState), opened, edited) }));
    dispatch(sumGroups);
  };
