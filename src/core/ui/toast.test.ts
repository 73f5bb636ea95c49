import { snackHide, snackSuccess, snackWarning } from './toast';

jest.useFakeTimers();

test.each([
  ['its time is over', () => jest.advanceTimersByTime(10_000)],
  ['it is taken away', snackHide],
  ['another comes', () => snackWarning('Lain')],
])('what follows a toast runs once when %s', (_, close) => {
  const after = jest.fn();
  snackSuccess('Tersimpan', { lasting: true, after });
  jest.advanceTimersByTime(9_000);
  expect(after).not.toHaveBeenCalled();
  close();
  jest.runAllTimers();
  expect(after).toHaveBeenCalledTimes(1);
});
