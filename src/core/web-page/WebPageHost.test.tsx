import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AppState, BackHandler, Image, Linking } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { captureRef } from 'react-native-view-shot';
import type { WebViewProps } from 'react-native-webview';

import { readBase64 } from '#/core/device/files';
import { launchImageLibrary } from '#/core/device/pictures';
import type { Navigation } from '#/core/navigation/types';

import { ownOrigins } from './ownPages';
import { WebPageHost } from './WebPageHost';

const mockRun = jest.fn();
const mockBack = jest.fn();
let mockPage: Required<WebViewProps>;
let mockOpened = 0;
jest.mock('react-native-webview', () => {
  const { useEffect, useImperativeHandle } = jest.requireActual('react');
  const Page = ({ ref, ...props }: WebViewProps & { ref: React.Ref<unknown> }) => {
    mockPage = props as typeof mockPage;
    useImperativeHandle(ref, () => ({ injectJavaScript: mockRun, goBack: mockBack }));
    useEffect(() => void mockOpened++, []);
    return null;
  };
  return { __esModule: true, default: Page };
});
jest.mock('react-native-view-shot', () => ({ captureRef: jest.fn() }));
jest.mock('#/core/device/files', () => ({ readBase64: jest.fn() }));
jest.mock('#/core/device/pictures', () => ({ ...jest.requireActual('#/core/device/pictures'), launchImageLibrary: jest.fn() }));

const own = `${ownOrigins[0]}/pages/staff/x`;
const navigation = { navigate: jest.fn(), goBack: jest.fn(), isFocused: () => true };

const openHost = () => {
  const params = { url: own, useHeader: false, useBackHandler: true, usrInfo: { uid: '1' } };
  const insets = { top: 0, left: 0, right: 0, bottom: 0 };
  render(
    <SafeAreaProvider initialMetrics={{ frame: { x: 0, y: 0, width: 400, height: 800 }, insets }}>
      <WebPageHost navigation={navigation as unknown as Navigation} route={{ params }} />
    </SafeAreaProvider>,
  );
};
const progress = (url: string, canGoBack = false) => mockPage.onLoadProgress({ nativeEvent: { url, canGoBack } } as never);
const message = (data: string, url = own) => act(async () => mockPage.onMessage({ nativeEvent: { data, url } } as never));

const press = jest.spyOn(BackHandler, 'addEventListener');
const back = () => act(() => void press.mock.calls[0]![1]({} as never));

beforeEach(() => jest.clearAllMocks());

test('the identity stays behind when the view moves on to a page of others, and goes when it closes', () => {
  openHost();
  progress(own);
  expect(mockRun).toHaveBeenCalledWith(expect.stringMatching(/^if \(.*location\.origin.*usrInfo/));
  mockRun.mockClear();
  progress('https://kurir.test/lacak');
  expect(mockRun).not.toHaveBeenCalled();
  screen.unmount();
  expect(mockRun).toHaveBeenCalledWith(expect.stringContaining("localStorage.removeItem('usrInfo')"));
});

test('a frame of others inside a page of the back office can close the page, and no more', async () => {
  openHost();
  await message('onSaveFile:data:;base64,QUJD', 'https://iklan.test');
  expect(navigation.navigate).not.toHaveBeenCalled();
  await message('closeWebview:', 'https://iklan.test');
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
  await message('onSaveFile:data:;base64,QUJD');
  expect(navigation.navigate).toHaveBeenCalledWith('screenSaveFileBase64', { base64file: 'data:;base64,QUJD' });
});

test('a link that belongs to another app opens there, and the page stays', () => {
  const opened = jest.spyOn(Linking, 'openURL').mockResolvedValue(true);
  openHost();
  const follows = (url: string) => mockPage.onShouldStartLoadWithRequest({ url } as never);
  expect(['https://kurir.test/lacak', 'tel:0274123', 'whatsapp://send?phone=62274'].map(follows)).toEqual([true, false, false]);
  expect(opened.mock.calls).toEqual([['tel:0274123'], ['whatsapp://send?phone=62274']]);
});

test('a picture goes to the page with the text that the phone drew on it', async () => {
  jest.mocked(launchImageLibrary).mockResolvedValue({
    didCancel: false,
    assets: [{ uri: 'file:///photo.jpg', type: 'image/jpeg', fileName: 'photo.jpg', fileSize: 1_000_000, width: 500, height: 400 }],
  });
  jest.spyOn(Image, 'getSize').mockResolvedValue({ width: 500, height: 400 } as never);
  jest.mocked(captureRef).mockResolvedValue('file:///stamped.jpg');
  jest.mocked(readBase64).mockImplementation(async (path) => (path === 'file:///stamped.jpg' ? 'QUJD' : 'the plain one'));

  openHost();
  progress(own);
  await message(`onOrigin:${ownOrigins[0]}`);
  await message('onModalImagePickerMarker:{"text":"Rak 3"}');
  fireEvent.press(screen.getByText('Pilih dari galery...'));
  expect(await screen.findByText('Rak 3', { includeHiddenElements: true })).toBeTruthy();
  fireEvent(screen.UNSAFE_getByType(Image), 'load');
  await waitFor(() => expect(mockRun).toHaveBeenLastCalledWith(expect.stringContaining('onChangeImage:')));
  expect(mockRun.mock.lastCall[0]).toContain('data:image/jpeg;base64,QUJD');
  expect(screen.queryByText('Rak 3', { includeHiddenElements: true })).toBeNull();
});

test('a page that the phone has ended for want of memory is loaded again once the user is back', () => {
  const changes = jest.spyOn(AppState, 'addEventListener');
  openHost();
  const before = mockOpened;
  AppState.currentState = 'background';
  act(() => mockPage.onRenderProcessGone({} as never));
  expect(mockOpened).toBe(before);
  AppState.currentState = 'active';
  act(() => changes.mock.lastCall![1]('active'));
  expect(mockOpened).toBe(before + 1);
});

test('a page that ends at each load is loaded again once, then only when the user asks, and lets him leave', () => {
  openHost();
  progress(own, true);
  const before = mockOpened;
  AppState.currentState = 'active';
  const end = () => act(() => mockPage.onRenderProcessGone({} as never));
  end();
  end();
  expect(mockOpened).toBe(before + 1);
  fireEvent.press(screen.getByText('Coba lagi'));
  expect(mockOpened).toBe(before + 2);
  end();
  expect(screen.getByText('Coba lagi')).toBeTruthy();
  back();
  expect(navigation.goBack).toHaveBeenCalledTimes(1);
});

test('a page that has taken the back button and is followed by one that fails holds nobody', async () => {
  openHost();
  progress(own);
  await message('setDisableBackRN:');
  back();
  progress(`${own}?page=2`, true);
  act(() => mockPage.onError({} as never));
  expect(screen.getByText('Coba lagi')).toBeTruthy();
  expect(mockBack).not.toHaveBeenCalled();
  back();
  expect(mockBack).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Coba lagi')).toBeNull();
});
