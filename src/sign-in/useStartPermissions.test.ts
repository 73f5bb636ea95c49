import { act, renderHook } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { openAppSettings } from '#/core/device/links';
import { requestStartPermissions } from '#/core/device/permissions';
import { useStartPermissions } from '#/sign-in/useStartPermissions';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));
jest.mock('#/core/device/links', () => ({ openAppSettings: jest.fn(async () => {}) }));
jest.mock('#/core/device/permissions', () => ({ requestStartPermissions: jest.fn() }));

test('a refusal leads to the settings; back from there the question returns until all is granted', async () => {
  jest
    .mocked(requestStartPermissions)
    .mockResolvedValueOnce(false)
    .mockRejectedValueOnce(new Error('no activity'))
    .mockResolvedValueOnce(true);
  const { calls } = jest.mocked(systemAlert).mock;
  const watch = jest.spyOn(AppState, 'addEventListener');
  const ok = () => act(async () => calls.at(-1)![2]![0]!.onPress!());
  renderHook(useStartPermissions);
  await act(async () => {});
  expect(calls).toHaveLength(1);
  await ok();
  expect(openAppSettings).toHaveBeenCalledTimes(1);
  expect(requestStartPermissions).toHaveBeenCalledTimes(1);
  await act(async () => ['background', 'active'].forEach((state) => watch.mock.lastCall![1](state as AppStateStatus)));
  expect(calls).toHaveLength(2);
  await ok();
  expect(openAppSettings).toHaveBeenCalledTimes(1);
  expect(calls).toHaveLength(2);
  expect(requestStartPermissions).toHaveBeenCalledTimes(3);
});
