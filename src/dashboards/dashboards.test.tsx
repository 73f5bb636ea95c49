import { ApolloProvider } from '@apollo/client/react';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ComponentType } from 'react';
import { ScrollView } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import type { ScreenProps } from '#/core/navigation/types';
import { createGraphClient } from '#/core/server/graphClient';
import { store } from '#/core/store/store';

import { FinanceTab } from './finance/FinanceTab';
import { ForecastTab } from './forecast/ForecastTab';
import { HomeDashboardScreen } from './home/HomeDashboardScreen';
import { MedicineTab } from './medicine/MedicineTab';
import { useUser } from './useUser';

const office = testOffice();
const metrics = { frame: { x: 0, y: 0, width: 360, height: 640 }, insets: { top: 0, left: 0, right: 0, bottom: 0 } };
const patience = { timeout: 15_000 };

function HomeTab({ navigation }: ScreenProps) {
  const user = useUser();
  return user && <HomeDashboardScreen navigation={navigation} user={user} />;
}

async function openTab(Tab: ComponentType<ScreenProps>) {
  await signInAs(office, 'budi');
  const navigate = jest.fn();
  const props = {
    navigation: { navigate, getParent: () => undefined, isFocused: () => true, addListener: () => () => {} },
    route: { key: 'tab', name: 'tab' },
  } as unknown as ScreenProps;
  render(
    <SafeAreaProvider initialMetrics={metrics}>
      <Provider store={store}>
        <ApolloProvider client={await createGraphClient()}>
          <Tab {...props} />
        </ApolloProvider>
      </Provider>
    </SafeAreaProvider>,
  );
  return navigate;
}

test('the shortcuts make way for the end of the figures, and are back over those of another period', async () => {
  await openTab(HomeTab);
  await screen.findByText('Grafik', {}, patience);
  const nativeEvent = { layoutMeasurement: { height: 400 }, contentOffset: { y: 600 }, contentSize: { height: 1000 } };
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), { nativeEvent });
  expect(screen.queryByRole('button', { name: 'Informasi' })).toBeNull();
  fireEvent.press(screen.getByRole('radio', { name: 'Bulan Ini' }));
  await screen.findByText('Grafik', {}, patience);
  expect(screen.getByRole('button', { name: 'Informasi' })).toBeTruthy();
});

test('without a due invoice the report of debts opens from today', async () => {
  const points = Array.from({ length: 7 }, () => ({ y: 0, jmlfaktur: null }));
  const mainMenuKeuangan = { status: 1, message: '', data: { dataHutang: points }, tanggal: { awalFakturHutang: '0' } };
  office.trouble({ match: 'mainMenuKeuangan', does: 'answer', body: { data: { mainMenuKeuangan } }, times: 10 });
  const navigate = await openTab(FinanceTab);
  fireEvent.press(await screen.findByText('0 Faktur', {}, patience));
  const today = expect.stringMatching(/^\d{4}-\d\d-\d\d$/) as string;
  expect(navigate).toHaveBeenCalledWith('menuLapHutang', { val: today, deadline: '0' });
});

test.each([
  { Tab: HomeTab, field: 'mainMenuDashboard', answer: { penjualanUmum: null } },
  { Tab: MedicineTab, field: 'loadDashboardObat', answer: { status: 1, data: { dataNilaiObat: null } } },
  { Tab: FinanceTab, field: 'mainMenuKeuangan', answer: { status: 1, data: { dataAset: [] }, tanggal: null } },
])('an answer without any figure says so: $field', async ({ Tab, field, answer }) => {
  office.trouble({ match: field, does: 'answer', body: { data: { [field]: answer } }, times: 10 });
  await openTab(Tab);
  expect(await screen.findByText('Tidak Ada Data!', {}, patience)).toBeTruthy();
  expect(screen.queryByText(/0,00/)).toBeNull();
});

test('a forecast may take the server minutes', async () => {
  await openTab(ForecastTab);
  const button = await screen.findByText('PROSES', {}, patience);
  const limit = jest.spyOn(AbortSignal, 'timeout');
  fireEvent.press(button);
  await screen.findByText('Pareto A', {}, patience);
  expect(limit).toHaveBeenCalledWith(180_000);
});

test('two quick taps close one message; what came too late to be seen is shown at the next start', async () => {
  for (const imjudul of ['Satu', 'Dua']) office.do('announce', { imjudul });
  office.trouble({ match: 'infoPopUpV3', does: 'late', ms: 1000 });
  await openTab(HomeTab);
  await waitFor(() => expect(office.bodies('infoPopUpV3')).toHaveLength(1), patience);
  screen.unmount();
  await new Promise((done) => setTimeout(done, 1200));

  await openTab(HomeTab);
  await screen.findByText('Dua', {}, patience);
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now());
  fireEvent.press(screen.getByText('TUTUP'));
  fireEvent.press(screen.getByText('TUTUP'));
  clock.mockRestore();
  expect(screen.getByText('Satu')).toBeTruthy();
});
