import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useRef } from 'react';
import { useStore } from 'react-redux';

import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { repriceForCustomer } from '#/sale/cart/repricing';

/** Another customer pays other prices. */
export function useCustomerChange(warn: Alerts['warn']) {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const store = useStore<RootState>();
  const customer = () => store.getState().transaksipenjualanReducer.detail;
  const pasid = useAppSelector((state) => state.transaksipenjualanReducer.detail.pasid);
  /** Whose prices the cart has. */
  const priced = useRef(customer());
  const reprice = useEffectEvent(async () => {
    if (priced.current.pasid === pasid) return;
    const messages = await dispatch(repriceForCustomer(client, priced.current));
    if (customer().pasid === pasid) priced.current = customer();
    if (messages.length) warn(messages.join('\n'));
  });
  useEffect(() => void reprice(), [pasid]);
}
