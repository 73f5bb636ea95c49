import { CommonActions, StackActions } from '@react-navigation/native';

import { navigation } from '#/core/navigation/container';
import type { PaidTotals } from '#/payment/print/receipt';
import type { Id } from '#/sale/types';

const preview = 'menuTransPenjObatbatchV2Preview';

export type SavedSale = { pjid: Id; faktur: string; /** Known when it was paid on this phone. */ paid?: PaidTotals };

/** Shows the receipt over the screen that is open, which stays as it is: it may be the receipt of another sale that nobody has read yet. */
export const showReceipt = (params: SavedSale) => navigation.dispatch(StackActions.push(preview, params));

/** Shows the receipt of a saved sale above the till and the home screen, wherever the cashier is. Resolves once she has left it. */
export function openReceipt(params: SavedSale): Promise<void> {
  const findHome = () => navigation.getRootState()?.routes.find(({ name }) => name === 'Home')?.state;
  const home = findHome();
  const isOf = (shown: { name: string; params?: object }) =>
    shown.name === preview && (shown.params as SavedSale | undefined)?.pjid === params.pjid;
  // the screens that are already there stay as they are
  const below = ['screenDashboard', 'menuTransPenjualanObat'].map((name) => home?.routes.find((route) => route.name === name) ?? { name });
  // nobody has read a receipt that still lies there
  const unread = home?.routes.filter((route) => route.name === preview && !isOf(route)) ?? [];
  const routes = [...below, ...unread, { name: preview, params }];
  const state = { index: routes.length - 1, routes } as Parameters<typeof CommonActions.reset>[0];
  navigation.dispatch({ ...CommonActions.reset(state), target: home?.key });
  return new Promise((done) => {
    const stop = navigation.addListener('state', () => {
      // another receipt may lie over it
      if (findHome()?.routes.some(isOf)) return;
      stop();
      done();
    });
  });
}
