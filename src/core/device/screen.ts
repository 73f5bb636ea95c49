import Constants from 'expo-constants';
import { Dimensions, useWindowDimensions } from 'react-native';

export const appVersion = Constants.expoConfig?.version ?? '';

/** As Android counts: a tablet's shorter side has 600 points or more. */
export const isTablet = () => {
  const { width, height } = Dimensions.get('window');
  return Math.min(width, height) >= 600;
};

export const isLandscape = () => {
  const { width, height } = Dimensions.get('window');
  return width > height;
};

/** A phone held sideways has little height to give away, as has an upright window that shares the display: things stand side by side there. */
export function useSideways(): boolean {
  const { width, height } = useWindowDimensions();
  return width >= 560 && height < 480;
}
