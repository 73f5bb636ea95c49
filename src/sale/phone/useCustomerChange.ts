import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef } from 'react';

import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { Alerts } from '#/core/ui/useAlerts';
import { repriceForCustomer } from '#/sale/repricing';

/** Another customer pays other prices. */
export function useCustomerChange(warn: Alerts['warn']) {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const pasid = useAppSelector((state) => state.transaksipenjualanReducer.detail.pasid);
  const priced = useRef(pasid);
  useEffect(() => {
    if (priced.current === pasid) return;
    priced.current = pasid;
    void dispatch(repriceForCustomer(client)).then((messages) => {
      if (messages.length) warn(messages.join('\n'));
    });
  }, [pasid, dispatch, client, warn]);
}
