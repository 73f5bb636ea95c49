import Constants from 'expo-constants';
import { Dimensions } from 'react-native';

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
