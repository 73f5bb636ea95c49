import { useState } from 'react';

import { isLandscape, isTablet } from '#/core/device/screen';
import type { ScreenProps } from '#/core/navigation/types';

import { SalePhoneScreen } from './phone/SalePhoneScreen';
import { SaleTabletScreen } from './tablet/SaleTabletScreen';

/** The till as it fits the device when it opens. Turning the device later changes nothing: what is being typed stays. */
export const SaleScreen = ({ navigation }: ScreenProps) => {
  const [Layout] = useState(() => (isTablet() && isLandscape() ? SaleTabletScreen : SalePhoneScreen));
  return <Layout navigation={navigation} />;
};
