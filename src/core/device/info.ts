import { getAndroidId, nativeBuildVersion } from 'expo-application';
import { manufacturer, modelName, osVersion, supportedCpuArchitectures } from 'expo-device';
import { getIpAddressAsync } from 'expo-network';

export { appVersion, isLandscape, isTablet } from './screen';

/** The build number, as text. */
export const buildNumber = nativeBuildVersion ?? '';

/** Stays the same as long as the app is installed. */
export const uniqueId = () => getAndroidId();

export const model = modelName ?? '';
export const maker = manufacturer ?? '';
export const systemVersion = osVersion ?? '';
export const processors = supportedCpuArchitectures ?? [];

/** The phone's address in its network; empty when it has none. */
export const ipAddress = () => getIpAddressAsync().catch(() => '');
