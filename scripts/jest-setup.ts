jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);

jest.mock('expo-constants', () => ({
  __esModule: true,
  default: { expoConfig: { version: '1.0.0', extra: { settings: jest.requireActual('../stages/local.json') } } },
}));

// the phone's encrypted store, with the size that it takes for sure
jest.mock('expo-secure-store', () => {
  const kept = new Map<string, string>();
  const place = (key: string, { keychainService = '' }: { keychainService?: string } = {}) => `${keychainService}-${key}`;
  return {
    getItemAsync: jest.fn(async (key: string, options?: object) => kept.get(place(key, options)) ?? null),
    setItemAsync: jest.fn(async (key: string, value: string, options?: object) => {
      if (!/^[\w.-]+$/.test(key) || Buffer.byteLength(value) > 2048) throw new Error(`not taken: ${key}, ${value.length} letters`);
      kept.set(place(key, options), value);
    }),
    deleteItemAsync: jest.fn(async (key: string, options?: object) => void kept.delete(place(key, options))),
  };
});

// tests ask a real back office over the machine's own network
Object.defineProperty(globalThis, 'fetch', {
  value: (globalThis as unknown as { originalfetch: typeof fetch }).originalfetch,
  configurable: true,
  writable: true,
});
const Socket = jest.requireActual('ws');
globalThis.WebSocket = class extends Socket {
  constructor(url: string, protocols?: string[]) {
    super(globalThis.socketAddress?.(url) ?? url, protocols);
  }
} as unknown as typeof WebSocket;
// a busy machine's back office may take longer than the second that is waited for an answer to be drawn
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 20_000 });
  return library;
});
// icons draw at once
jest.mock('expo-font', () => ({ ...jest.requireActual('expo-font'), isLoaded: () => true, loadAsync: async () => {} }));
jest.mock('expo-intent-launcher', () => ({ ActivityAction: {}, startActivityAsync: jest.fn() }));
jest.mock('@react-native-community/datetimepicker', () => ({ DateTimePickerAndroid: { open: jest.fn() } }));
