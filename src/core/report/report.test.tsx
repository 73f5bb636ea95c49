import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { type Branch, branchesFor } from '#/core/report/branches';
import { PeriodFilterPanel } from '#/core/report/PeriodFilterPanel';
import { useReportFilters } from '#/core/report/useReportFilters';

const branch = (nama: string, appjenis: string | number) => ({ nama, appjenis }) as Branch;
const branches = [branch('apotek', '1'), branch('klinik', 2), branch('toko', '11')];
const menumini = JSON.stringify([{ mn_url: '/laporan-penjualan-obat' }]);

test.each([
  [{ menumini }, 'apotek klinik toko'],
  [{ menumini, url: '/laporan-penjualan-obat' }, 'apotek klinik toko'],
  [{ menumini, url: '/other' }, 'apotek klinik'],
  [{ menumini: 'unreadable', url: '/laporan-penjualan-obat' }, 'apotek klinik'],
  [{ menumini, mn_app_jenis: 1 }, 'apotek toko'],
  [{ menumini, mn_app_jenis: '2' }, 'klinik toko'],
  [{ menumini, mn_app_jenis: 3 }, 'apotek klinik toko'],
])('the branches for %p are %s', (report, names) => {
  expect(
    branchesFor(branches, report)
      .map((one) => one.nama)
      .join(' '),
  ).toBe(names);
});

test('a report that is left open over midnight keeps its day, unless it follows the day', () => {
  jest.useFakeTimers({ now: new Date(2026, 0, 31, 23) });
  const watch = jest.spyOn(AppState, 'addEventListener');
  const { result } = renderHook(() => [useReportFilters(), useReportFilters({ followsDay: true })]);
  jest.setSystemTime(new Date(2026, 1, 1, 1));
  act(() => watch.mock.calls.forEach(([, look]) => look('active')));
  expect(result.current.map(({ start, end }) => [start, end])).toEqual([
    Array(2).fill(new Date(2026, 0, 31)),
    Array(2).fill(new Date(2026, 1, 1)),
  ]);
  jest.useRealTimers();
});

test('the period panel shows what it is given and tells what is touched', () => {
  const told = jest.fn();
  const panel = (isContentShow: boolean) => (
    <PeriodFilterPanel
      {...{ isContentShow }}
      textRightHide="TUTUP FILTER"
      textRightShow="FILTER PERIODE"
      setContentShow={() => told('toggle')}
      dateTimeStart=""
      dateTimeEnd="2026-05-05"
      showDateTimePickerStart={() => told('start')}
      onChangeFilterperiode={(kind) => told('kind', kind)}
      txtPeriode={['Semua Data', '30 Hari', '15 Hari']}
      activePeriode={3}
      onPressPeriode={(number) => told('period', number)}
    />
  );
  render(panel(true));
  expect(told.mock.lastCall).toEqual(['kind', 0]);
  expect(screen.getByText('05 Mei 2026')).toBeTruthy();
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('15 Hari');
  fireEvent.press(screen.getByText('30 Hari'));
  expect(told.mock.lastCall).toEqual(['period', 2]);
  fireEvent.press(screen.getByRole('button', { name: 'Tanggal awal -' }));
  expect(told.mock.lastCall).toEqual(['start']);

  screen.rerender(panel(false));
  expect(screen.queryByText('05 Mei 2026')).toBeNull();
  fireEvent.press(screen.getByText('FILTER PERIODE'));
  expect(told.mock.lastCall).toEqual(['toggle']);
});
