import Constants from 'expo-constants';

/** The developer's machine: the one that serves the bundle, or the emulator's name for its host. */
export const local_ip = Constants.expoConfig?.hostUri?.split(':')[0] ?? '10.0.2.2';

/** Where the development back office answers. */
export const backOfficeOrigin = () => `http://${local_ip}:3100`;
