import { useApolloClient } from '@apollo/client/react';

import type { ScreenProps } from '#/core/navigation/types';
import { SaleScreen } from '#/sale/SaleScreen';

import { LeftBehind } from './LeftBehind';
import { theCounter } from './theCounter';

/** The sale, and the payments of this phone that still wait for their end. */
export const TillScreen = ({ navigation }: ScreenProps) => {
  const client = useApolloClient();
  return (
    <>
      <SaleScreen navigation={navigation} giveUpSale={async () => (await theCounter(client)).giveUpSale()} />
      <LeftBehind />
    </>
  );
};
