import { launchCameraAsync } from 'expo-image-picker';
import { Linking, PermissionsAndroid, Platform } from 'react-native';

import { bringToFront } from './links';
import { requestStartPermissions } from './permissions';
import { addImageLocal, config_imagepicker, launchCamera } from './pictures';

jest.mock('expo-image-picker', () => ({ launchCameraAsync: jest.fn() }));

const onAndroid = (sdk: number, refuses: string[]) => {
  jest.spyOn(Platform, 'Version', 'get').mockReturnValue(sdk);
  return jest
    .spyOn(PermissionsAndroid, 'requestMultiple')
    .mockImplementation(
      async (names) =>
        Object.fromEntries(names.map((name) => [name, refuses.some((part) => name.endsWith(part)) ? 'denied' : 'granted'])) as never,
    );
};
afterEach(() => jest.restoreAllMocks());

test('storage is not asked for where Android never grants it', async () => {
  onAndroid(33, ['EXTERNAL_STORAGE']);
  await expect(addImageLocal()).resolves.toBe(config_imagepicker);
});

test.each([
  [['CAMERA'], 'Tidak memiliki akses kamera !'],
  [['READ_EXTERNAL_STORAGE'], 'Tidak memiliki akses penyimpanan !'],
  [['CAMERA', 'READ_EXTERNAL_STORAGE'], 'Tidak memiliki akses kamera dan penyimpanan !'],
])('a refusal of %p says what is missing', async (refused, text) => {
  onAndroid(30, refused);
  await expect(addImageLocal()).rejects.toBe(text);
});

test('a place given away only roughly holds nobody up', async () => {
  onAndroid(33, ['FINE_LOCATION']);
  await expect(requestStartPermissions()).resolves.toBe(true);
  onAndroid(33, ['FINE_LOCATION', 'COARSE_LOCATION']);
  await expect(requestStartPermissions()).resolves.toBe(false);
});

test.each([
  [30, ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION', 'CAMERA', 'READ_EXTERNAL_STORAGE', 'WRITE_EXTERNAL_STORAGE']],
  [33, ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION', 'CAMERA', 'BLUETOOTH_CONNECT', 'BLUETOOTH_SCAN']],
])('Android %d is asked for what it knows', async (sdk, wanted) => {
  const asked = onAndroid(sdk, []);
  await expect(requestStartPermissions()).resolves.toBe(true);
  expect(asked.mock.calls[0]![0].map((name) => name.split('.').pop())).toEqual(wanted);
});

test('nothing takes the user out of the camera, nor out of anything else where it could do no more', async () => {
  onAndroid(28, []);
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  let close = () => {};
  jest.mocked(launchCameraAsync).mockReturnValue(new Promise((done) => (close = () => done({ canceled: true, assets: null }))));
  const photo = launchCamera();
  bringToFront();
  expect(opened).not.toHaveBeenCalled();
  close();
  expect(await photo).toEqual({ didCancel: true, assets: [] });
  bringToFront();
  onAndroid(29, []);
  bringToFront();
  expect(opened).toHaveBeenCalledTimes(1);
});
