import { useState } from 'react';

import { isLandscape, isTablet } from '#/core/device/screen';
import type { Navigation } from '#/core/navigation/types';

import { SalePhoneScreen } from './phone/SalePhoneScreen';
import { SaleTabletScreen } from './tablet/SaleTabletScreen';

export type SaleScreenProps = {
  navigation: Navigation;
  /** Empties the till; what was paid stays. */
  giveUpSale: () => Promise<void>;
};

/** The till as it fits the device when it opens. Turning the device later changes nothing: what is being typed stays. */
export const SaleScreen = (props: SaleScreenProps) => {
  const [Layout] = useState(() => (isTablet() && isLandscape() ? SaleTabletScreen : SalePhoneScreen));
  return <Layout {...props} />;
};
