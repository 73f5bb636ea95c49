import { useApolloClient } from '@apollo/client/react';
import { useEffect } from 'react';

import { readSession } from '#/core/session/session';

import { keptOrders } from './kept';
import { takeUp } from './orderWatch';

/** Takes up the orders that waited for a trainer's answer when the app was closed. */
export const KeptOrders = () => {
  const client = useApolloClient();
  useEffect(() => {
    readSession('uid')
      .then(({ uid }) => keptOrders(uid))
      .then((orders) => orders.forEach((order) => void takeUp(client, order)))
      .catch((error: Error) => console.log('kept trainer orders:', error.message));
  }, [client]);
  return null;
};
