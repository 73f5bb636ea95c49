import { useEffect, useState } from 'react';
import { useStore } from 'react-redux';

import { setItem } from '#/core/device/keyValue';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { finishTyping } from '#/core/ui/form/typing';
import { editCart } from '#/sale/cart/editCart';
import { withGroupOf } from '#/sale/cart/groups';
import { constrctInCart } from '#/sale/cart/keys';
import { wordOf } from '#/sale/cart/lines';
import { dropLookups } from '#/sale/cart/loading';
import { lineOf, memberKeys } from '#/sale/cart/rows';
import { fill, hdr, msg } from '#/sale/messages';
import { setState } from '#/sale/state';
import type { CartLine } from '#/sale/types';

const snapshots = { racikan: 'prevcart', resep: 'prevcartrsp' } as const;

/** Tells whoever shows the cart that it may have changed. */
const changeToken = () => {
  const value = Math.random();
  return JSON.stringify({ [`backPress${value}`]: value });
};

/**
 * The cart of a mixture or prescription, given by its head. It has no copy of its own: each change is the sale's at once, and
 * `takeBack` undoes them all.
 */
export function useGroup(made: CartLine, { ask }: Pick<Alerts, 'ask'>) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const sale = () => store.getState().transaksipenjualanReducer;
  const inCart = useAppSelector((state) => lineOf(state, constrctInCart(made)));
  const filled = useAppSelector((state) => memberKeys(state, made).length > 0);
  const head = inCart ?? made;
  const [opened] = useState(() => ({ cart: sale().cart, date: sale().date }));
  const snapshot = snapshots[wordOf(made)];

  useEffect(() => {
    dispatch(setState({ cari: '' }));
    setItem(snapshot, JSON.stringify({ items: opened.cart })).catch((error: Error) => console.log('cart not noted:', error.message));
    return () => void dispatch(setState({ cari: '', extraData: changeToken() }));
  }, [dispatch, snapshot, opened]);

  const remove = () => dispatch(editCart(head, { kind: 'remove' }));
  return {
    head,
    isInCart: inCart !== undefined,
    filled,
    remove,
    /** The group is as it was when the editor opened, unless the sale was emptied or paid meanwhile. */
    takeBack: () => {
      const { cart, date } = sale();
      if (cart.length && date === opened.date) dispatch(setState({ cart: withGroupOf(opened.cart, cart, made), extraData: changeToken() }));
    },
    askBack: (yes: () => void) =>
      finishTyping() &&
      ask({ title: hdr.warn, message: msg.back, setCanceledOnTouchOutside: false }, () => {
        dropLookups();
        yes();
      }),
    askSave: (leave: () => void) => {
      if (!finishTyping()) return;
      const kind = memberKeys(store.getState(), made).length ? 'save' : 'delete';
      ask({ title: hdr[kind], message: fill(msg[kind], head), setCanceledOnTouchOutside: false }, () => {
        if (kind === 'delete') remove();
        dispatch(setState({ extraData: changeToken() }));
        leave();
      });
    },
  };
}
