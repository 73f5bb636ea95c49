import { renderHook } from '@testing-library/react-native';

import { useLoaded } from './useLoaded';

test('what never comes is asked for at once again, and soon less and less often', async () => {
  jest.useFakeTimers();
  jest.spyOn(console, 'log').mockImplementation(() => {});
  const load = jest.fn(() => Promise.reject(new Error('refused')));
  renderHook(() => useLoaded('polis', load, 10_000));
  await jest.advanceTimersByTimeAsync(30_000);
  expect(load).toHaveBeenCalledTimes(3);
  await jest.advanceTimersByTimeAsync(3_600_000);
  expect(load.mock.calls.length).toBeLessThan(70);
});
