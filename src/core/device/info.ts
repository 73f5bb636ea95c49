import { getAndroidId, nativeBuildVersion } from 'expo-application';
import { modelName } from 'expo-device';
import { getIpAddressAsync } from 'expo-network';

export { appVersion, isLandscape, isTablet } from './screen';

/** The build number, as text. */
export const buildNumber = nativeBuildVersion ?? '';

/** Stays the same as long as the app is installed. */
export const uniqueId = () => getAndroidId();

export const model = modelName ?? '';

/** The phone's address in its network; empty when it has none. */
export const ipAddress = () => getIpAddressAsync().catch(() => '');
