import { render, screen, userEvent } from '@testing-library/react-native';

import { DashboardBarChart } from '#/core/ui/charts/DashboardBarChart';
import { DashboardChartCard } from '#/core/ui/charts/DashboardChartCard';
import { LineChart } from '#/core/ui/charts/LineChart';
import { lastPeriods, periodCaption } from '#/core/ui/charts/periods';
import { labelPlace, sliceAt, slicesOf } from '#/core/ui/charts/pie';
import { PieChart } from '#/core/ui/charts/PieChart';
import { axisNumber, axisTicks, barScale, withRoom } from '#/core/ui/charts/scale';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test.each([
  [[1234567.89, 2000000, 0], 0, [1234.567, 2000, 0], 0, 2400],
  [[11.5, 10], 0, [1.1, 1], 0, 1.32],
  [[10, 11.5], 0, [1, 1.1], 0, 1.2],
  [[0.2, 0.75], 0, [0, 0], 0, 1],
  [[12345.67, 6000], -0.12, [1234.5, 600], -0.12, 1481.4],
  [['-1500', 300], -0.12, [-150, 30], -180, 36],
  [[1, 2, 3, 4, 5, 6, 7], -0.12, [1, 2, 3, 4, 5, 6, 7], -0.12, 7.2],
  [[], 0, [], 0, 1],
])('bars of %j from %d', (values, lowest, heights, min, max) => {
  const scale = barScale(values, lowest);
  expect(scale.heights).toEqual(heights);
  expect([scale.min, scale.max]).toEqual([expect.closeTo(min), expect.closeTo(max)]);
});

test('a value axis has round numbers around all values', () => {
  expect(axisTicks([1200, 5300])).toEqual([0, 2000, 4000, 6000]);
  expect(axisTicks([-700, 2100])).toEqual([-1000, 0, 1000, 2000, 3000]);
  expect(axisTicks([])).toHaveLength(6);
  expect([1234.5, -2000].map(axisNumber)).toEqual(['1.234,5', '(2.000)']);
  expect(withRoom(['Januari', 'Februari', 'Maret', 'April'], [10, 30, 60, 99], 100)).toEqual([false, true, false, false]);
});

test('periods end with the current one and reach into the years before', () => {
  expect(lastPeriods(1, '2026-03-02', 3)).toEqual(['28 Feb', '01 Mar', '02 Mar']);
  expect(lastPeriods(2, '2026-03-31')).toEqual(['Sep 25', 'Okt 25', 'Nov 25', 'Des 25', 'Jan 26', 'Feb 26', 'Mar 26']);
  expect(lastPeriods(3, '2026-03-31', 2)).toEqual(['2025', '2026']);
  expect([periodCaption(1, '2024-01-05'), periodCaption(2, '2024-01 (Januari)'), periodCaption(3, '2024')]).toEqual([
    '05 Jan',
    'Jan 24',
    '2024',
  ]);
});

test('the largest slice begins at 12 o’clock, and a large one carries its share further out', () => {
  const slices = slicesOf([5, 0, 95]);
  expect(slices).toEqual([
    { index: 2, start: 0, end: 0.95 },
    { index: 0, start: 0.95, end: 1 },
  ]);
  expect([sliceAt(slices, 50, 0)?.index, sliceAt(slices, -5, -50)?.index]).toEqual([2, 0]);
  const [half, most] = [50, 95].map((share) => labelPlace(0, Math.PI, share));
  expect(half!.x).toBeCloseTo(42.4, 1);
  expect(most!.x / half!.x).toBeCloseTo(4);
});

test('a tapped bar tells its value until it is tapped again, or another answer comes', async () => {
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  const onPress = jest.fn();
  const chart = (values: number[]) => (
    <DashboardBarChart
      title="Penjualan Kasir"
      dataValue={values.map((y) => ({ y }))}
      dataX={['04 Jan', '05 Jan']}
      dataHighlights={1}
      warnaBar={{ active: 'green', inactive: 'blue' }}
      onPress={onPress}
    />
  );
  render(chart([1234567.89, 2000000]));
  const first = screen.getByRole('button', { name: '04 Jan: 1.234.567,89' });
  await user.press(first);
  expect(screen.getByRole('status')).toHaveTextContent('1.234.567,89');
  await user.press(first);
  expect(screen.queryByRole('status')).toBeNull();
  await user.press(first);
  screen.rerender(chart([5, 6]));
  expect(screen.queryByRole('status')).toBeNull();
  await user.press(screen.getByText('Penjualan Kasir'));
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('a bar may have a text of its own; without markers a tap does nothing', async () => {
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  const values = [{ y: 1234.5 }, { y: 2, marker: 'Flu' }];
  render(<DashboardChartCard values={values} titleX={['A', 'B']} marker markercomma={0} />);
  await user.press(screen.getByRole('button', { name: 'B: Flu' }));
  expect(screen.getByRole('status')).toHaveTextContent('Flu');
  expect(screen.getByRole('button', { name: 'A: 1.235' })).toBeOnTheScreen();
  screen.rerender(<DashboardChartCard values={values} titleX={['A', 'B']} />);
  await user.press(screen.getByRole('button', { name: 'B' }));
  expect(screen.queryByRole('status')).toBeNull();
});

test('a point of a line and a slice of a pie tell their values', async () => {
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime });
  render(
    <LineChart
      name="Penjualan Obat"
      width={300}
      height={300}
      points={[1, 2].map((value) => ({ value, label: `${value} Jan`, marker: `${value} Jan: Rp ${value}` }))}
    />,
  );
  await user.press(screen.getByRole('button', { name: '2 Jan: Rp 2' }));
  expect(screen.getByRole('status')).toHaveTextContent('2 Jan: Rp 2');

  render(
    <PieChart title="Pasien" data={[1, 1, 1].map((number) => ({ title: 'Baru', number, color: 'red', marker: ['Baru', '1 pasien'] }))} />,
  );
  expect(screen.getAllByLabelText('Baru (34%): Baru, 1 pasien')).toHaveLength(3);
});
