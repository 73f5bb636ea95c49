// What only a phone has, for the simulated one.
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-onesignal', () => ({ OneSignal: {}, LogLevel: {} }));
jest.mock('react-native-webview', () => ({ __esModule: true, default: () => null }));
jest.mock('react-native-maps', () => ({ __esModule: true, default: () => null }));
jest.mock('expo-audio', () => ({}));
jest.mock('firebase/database', () => jest.requireActual('./database'));
// it asks over the real network, and nothing here is kept from strangers
jest.mock('#/core/cloud/serviceAccount', () => ({ cloudSignedIn: async () => {}, signInToCloud: () => {} }));

// the platform's own runs on the machine's clock
AbortSignal.timeout = (ms) => {
  const patience = new AbortController();
  setTimeout(() => patience.abort(), ms);
  return patience.signal;
};
// the platform's stand-in remembers every call, and React asks for the time all day
globalThis.performance.now = () => Date.now();
