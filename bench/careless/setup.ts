import { trueTime } from './clock';

// What only a phone has, for the simulated one.
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-onesignal', () => ({ OneSignal: {}, LogLevel: {} }));
jest.mock('react-native-webview', () => ({ __esModule: true, default: () => null }));
jest.mock('react-native-maps', () => ({ __esModule: true, default: () => null }));
jest.mock('expo-network', () => ({ ...jest.requireActual('expo-network'), getIpAddressAsync: async () => '192.168.1.20' }));
jest.mock('#/core/device/sound', () => ({ loopSound: () => () => {} }));
jest.mock('firebase/database', () => jest.requireActual('./database'));
jest.mock('#/core/hooks/shared', () => jest.requireActual('./memory'));
// the app is at the front already
jest.mock('#/core/device/links', () => ({ ...jest.requireActual('#/core/device/links'), bringToFront: () => {} }));
jest.mock('#/core/device/selectAll', () => ({ selectAll: () => {} }));
// it asks over the real network, and nothing here is kept from strangers
jest.mock('#/core/cloud/serviceAccount', () => ({ cloudSignedIn: async () => {}, signInToCloud: () => {} }));

// the platform's stand-ins cost more time than the app itself
jest.mock('react-native/Libraries/Components/View/View', () => ({ __esModule: true, default: 'View' }));
jest.mock('react-native/Libraries/Text/Text', () => ({ __esModule: true, default: 'Text' }));
const platform = jest.requireActual<object>('react-native');
for (const [name, { get }] of Object.entries(Object.getOwnPropertyDescriptors(platform))) {
  if (!get) continue;
  Object.defineProperty(platform, name, {
    configurable: true,
    enumerable: true,
    get() {
      const value = get.call(platform) as unknown;
      Object.defineProperty(platform, name, { value, enumerable: true });
      return value;
    },
  });
}

// the platform's own runs on the machine's clock
AbortSignal.timeout = (ms) => {
  const patience = new AbortController();
  setTimeout(() => patience.abort(), ms);
  return patience.signal;
};
// the platform's stand-in remembers every call, and React asks for the time all day
globalThis.performance.now = trueTime;

// a picture that the user takes is a file without a text
jest.mock('#/core/device/files', () => {
  const files = new Map<string, string>();
  const read = async (uri: string) => files.get(uri) ?? uri;
  return {
    writeDocument: async (name: string, text: string) => {
      files.set(`file:///${name}`, text);
      return `file:///${name}`;
    },
    deleteFile: async (uri: string) => void files.delete(uri),
    readBytes: async (uri: string) => new TextEncoder().encode(await read(uri)),
    fileSize: async (uri: string) => (await read(uri)).length,
    appendFile: async (form: FormData, field: string, { uri, name, type }: Record<'uri' | 'name' | 'type', string>) =>
      form.append(field, new Blob([await read(uri)], { type }), name),
  };
});
