import Constants from 'expo-constants';

/** The machine that has built the app, or the emulator's name for its host. */
export const local_ip: string = Constants.expoConfig?.extra?.machine ?? '10.0.2.2';

/** Where the development back office answers. */
export const backOfficeOrigin = () => `http://${local_ip}:3100`;
