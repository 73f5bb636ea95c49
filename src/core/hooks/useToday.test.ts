import { act, renderHook } from '@testing-library/react-native';

import { useToday } from './useToday';

test('a new day is seen by whoever never leaves, also when the phone has set its clock back a little meanwhile', () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 31, 8) });
  const { result } = renderHook(() => useToday());
  jest.setSystemTime(new Date(2026, 0, 31, 7, 59, 57));
  act(() => jest.advanceTimersByTime(17 * 3_600_000));
  expect(result.current).toBe('2026-02-01');
});
