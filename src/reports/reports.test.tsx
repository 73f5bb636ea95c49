import '@shopify/flash-list/jestSetup';

import { ApolloProvider } from '@apollo/client/react';
import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import type { ComponentType } from 'react';
import { RefreshControl, ScrollView } from 'react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksAt } from '@backoffice/world/outlets';
import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSpasi } from '#/core/format/dates';
import { createGraphClient } from '#/core/server/graphClient';
import { store } from '#/core/store/store';
import { Empty } from '#/core/ui/Empty';
import { routes } from '#/reports/routes';

jest.mock('#/core/device/pickDate', () => ({ pickDate: jest.fn() }));

const office = testOffice();
/** In small steps: app and back office run in this process, and a busy machine delays the steps as it delays them. */
const pause = (time = 250) =>
  act(async () => {
    for (let step = 0; step < time; step += 10) await new Promise((done) => setTimeout(done, 10));
  });
const today = tglSpasi(new Date());
type Input = Record<string, unknown> & { offset: number; limit: number };

async function openReport(name: keyof typeof routes, user: string, params?: object) {
  await signInAs(office, user);
  const Screen = routes[name]() as ComponentType<object>;
  const navigation = { goBack: jest.fn(), navigate: jest.fn(), isFocused: () => true, addListener: () => () => undefined };
  render(
    <Provider store={store}>
      <ApolloProvider client={await createGraphClient()}>
        <NavigationContext value={navigation as never}>
          <Screen {...{ navigation, route: { key: name, name, params } }} />
        </NavigationContext>
      </ApolloProvider>
    </Provider>,
  );
}
const tap = async (name: string | RegExp) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pause();
};
const choose = async (name: string) => {
  fireEvent.press(screen.getByRole('radio', { name }));
  await pause();
};
const scrollToEnd = () => {
  const [contentSize, layoutMeasurement] = [3300, 900].map((height) => ({ width: 400, height }));
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {
    nativeEvent: { contentOffset: { x: 0, y: 1e5 }, contentSize, layoutMeasurement },
  });
};
const sent = (field: string): Input[] => office.bodies(field).map((body) => body.variables.input);
/** The year of an outlet is made when it is first asked for, which takes a moment. */
async function arrived(field: string) {
  for (let tries = 0; tries < 50 && !sent(field).length; tries++) await pause(100);
  await pause();
}

/** What the first page was asked for each time. */
const firstPages = (field: string) => sent(field).filter(({ offset }) => offset === 0);

const between = { cari: 4, tanggalawal: today, tanggalakhir: today };
const due = { ...between, date: tglDashymd(new Date()), device: 'kora', deadline: '' };
const days = { tglAwal: tglDashymd(new Date()), tglAkhir: tglDashymd(new Date()), filter: '' };
const inWarehouse = { gudid: '1', custombatch: true };
type Name = keyof typeof routes;

test.each<[Name, user: string, field: string, input: object]>([
  ['menuLapPembelian', 'budi', 'LaporanPembelianObatV2', { ...between, pemojenis: '' }],
  ['menuLapPenjualan', 'budi', 'LaporanPenjualanObatV3', between],
  ['menuLapHutang', 'budi', 'LaporanHutang', due],
  ['menuLapPiutang', 'budi', 'Laporanpiutangobat2', due],
  ['menuLapstokHabis', 'budi', 'Laporanobathabisbatch', { ...inWarehouse, cari: 4 }],
  ['menuLapStokObat', 'budi', 'LaporanStokObatbatch', inWarehouse],
  ['menuLapStokOpname', 'budi', 'LaporanStokOpnameV2', { ...between, obatjenis: '', custombatch: true }],
  ['menuLapPembelianPbf', 'hendra', 'LaporanPembelianObatPBF', { ...between, pemojenis: '', querymobile: '1' }],
  ['menuLapReturPembelianPbf', 'hendra', 'LaporanReturPembelianObatPBF', { ...between, pemojenis: '', app_jenis: '12' }],
  ['menuLapPenjualanPBF', 'hendra', 'LaporanPenjualanObatPBF', between],
  ['menuLapReturPenjualanPBF', 'hendra', 'LaporanReturPenjualanPBF', between],
  ['menuLapTagihanHutangPbf', 'hendra', 'LaporanTagihanHutangPBF', due],
  ['menuLapPembayaranHutangPbf', 'hendra', 'LaporanPembayaranHutangPBF', due],
  ['menuLapTagihanPiutang', 'hendra', 'LaporanTagihanPiutangPBF', { ...due, app_jenis: '12' }],
  ['menuLapPembayaranPiutangPBF', 'hendra', 'LaporanPembayaranPiutangPBF', due],
  ['menuLapStokObatPbf', 'hendra', 'LaporanStokObatPbf', inWarehouse],
  ['menuLapstokHabisPbf', 'hendra', 'Laporanobathabisbatch', { ...inWarehouse, cari: 4 }],
  ['menuKlregistrasipasien', 'rina', 'Laporanregistrasipasien', days],
  ['menuKllappembayarankasir', 'rina', 'Laporanpembayarankasir', days],
  ['menuKllappenjualanobat', 'rina', 'KlLappenjualanobat2', { ...days, custombatch: true }],
  ['menuKllappiutangobat', 'rina', 'KlLappiutangobatNew', { ...days, device: 'kora', deadline: '' }],
  ['menuKllapjanjidengandokter', 'rina', 'KlLapjanjidokter', days],
  ['menuKllaptagihanjaminan', 'rina', 'KlLaptagihanjaminan', days],
  ['menuKllappendapatanpetugasmedis', 'rina', 'KlLappendapatanpetugasmedis', days],
])('%s asks for its first page, and the server knows every order it offers', async (name, user, field, input) => {
  await openReport(name, user);
  const { affid, app_reg: reg } = {
    budi: { affid: '101', app_reg: '1' },
    hendra: { affid: '103', app_reg: '2' },
    rina: { affid: '102', app_reg: '1' },
  }[user]!;
  await arrived(field);
  const search = 'filter' in input ? {} : { carimobile: '' };
  expect(firstPages(field)[0]).toEqual({ affid, reg, ...search, sorting: '', limit: 10, offset: 0, ...input });

  if (screen.queryByRole('button', { name: /^Tanggal awal/ })) {
    jest.mocked(pickDate).mockResolvedValueOnce(dayjs().subtract(200, 'day').toDate());
    await tap(/^Tanggal awal/);
  }
  const orders = () => new Set(firstPages(field).map(({ sorting }) => sorting)).size;
  for (const title of screen.getAllByRole('button', { name: /^Urutkan/ })) {
    // some titles wait for the page that is on its way
    const before = orders();
    for (let tries = 0; tries < 100 && orders() === before; tries++) {
      if (tries % 10 === 0) fireEvent.press(title);
      await pause(60);
    }
    expect(orders()).toBeGreaterThan(before);
    expect(screen.queryByText('Coba lagi')).toBeNull();
  }
});

test('debts open with what the dashboard asks for; another number of days starts the list over', async () => {
  await openReport('menuLapHutang', 'budi', { val: '2025-01-05', deadline: '0' });
  await arrived('LaporanHutang');
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('Jatuh Tempo');
  await choose('30 Hari');
  await pause();
  expect(firstPages('LaporanHutang').map(({ deadline, tanggalawal }) => [deadline, tanggalawal])).toEqual([
    ['0', '05 Jan 2025'],
    ['30', '05 Jan 2025'],
  ]);
  expect(sent('LaporanHutang').map(({ limit, offset }) => `${offset}+${limit}`)).toContain('10+5');
});

test.each<[Name, user: string, all: string]>([
  ['menuLapObatExpired', 'budi', ''],
  ['menuLapObatExpiredPbf', 'hendra', ''],
  ['menuLapstokHabis', 'budi', 'pergudang'],
  ['menuLapstokHabisPbf', 'hendra', 'pergudang'],
])('%s of all warehouses', async (name, user, all) => {
  const field = name.includes('Expired') ? 'LaporanedbatchV2' : 'Laporanobathabisbatch';
  await openReport(name, user);
  await arrived(field);
  await tap(/^Gudang/);
  await choose('Semua');
  expect(firstPages(field).map(({ gudid }) => gudid)).toEqual(['1', all]);
});

test.each<[Name, field: string]>([
  ['menuLapObatExpiredPbf', 'LaporanedbatchV2'],
  ['menuLapstokHabisPbf', 'Laporanobathabisbatch'],
])('%s of another branch is about a warehouse of that branch, in the same order', async (name, field) => {
  await openReport(name, 'budi');
  await arrived(field);
  await tap(/^Gudang/);
  await choose('Etalase Depan');
  await tap('Urutkan Nama Obat');
  await tap(/^Cabang/);
  await choose('Apotek Sehat Godean');
  await pause(1000);
  await tap('Urutkan Nama Obat');
  expect(firstPages(field).map(({ affid, gudid, sorting }) => [affid, gudid, sorting])).toEqual([
    ['101', '1', ''],
    ['101', '2', ''],
    ['101', '2', 'obatnama ASC'],
    ['111', '1', 'obatnama ASC'],
    ['111', '1', 'obatnama DESC'],
  ]);
});

test('a further page without rows leaves those that are there; a pull asks for the total, too', async () => {
  const field = 'Laporantransaksikunjungan';
  office.trouble({ match: field, does: 'late', ms: 1 });
  for (const answer of [null, { status: 0, datakunjungan: [] }])
    office.trouble({ match: field, does: 'answer', body: { data: { [field]: answer } } });
  await openReport('menuKllapkunjunganpasien', 'rina', { tglawal: tglDashymd(dayjs().subtract(200, 'day').toDate()) });
  await arrived(field);
  scrollToEnd();
  await pause();
  expect(screen.getByText('10')).toBeTruthy();
  expect(screen.queryByText('Sudah tidak ada data.')).toBeNull();
  await tap('Coba lagi');
  expect(screen.getByText('10')).toBeTruthy();
  expect(screen.getByText('Sudah tidak ada data.')).toBeTruthy();
  expect(screen.getByText('Total Kunjungan :')).toBeTruthy();
  const refused = { Laporankunjungancount: { status: 0, datacount: null } };
  office.trouble({ match: 'Laporankunjungancount', does: 'answer', body: { data: refused } });
  fireEvent(screen.UNSAFE_getByType(RefreshControl), 'refresh');
  // the next page is asked for, too
  await pause(600);
  expect(screen.queryByText('Total Kunjungan :')).toBeNull();
});

test('a visit that is registered while somebody scrolls pushes no other one into the report twice', async () => {
  const { visits } = booksAt(office.world, '102');
  const [first, ...others] = [...visits.values()].filter(({ at }) => at).slice(-12);
  visits.clear();
  for (const one of [first!, ...others]) visits.set(one.kunid, one);
  await openReport('menuKllapkunjunganpasien', 'rina', { tglawal: tglDashymd(dayjs().subtract(200, 'day').toDate()) });
  await arrived('Laporantransaksikunjungan');
  await tap('Urutkan Tanggal');
  visits.set(1e6, { ...first!, kunid: 1e6, at: first!.at!.replace(/ .*/, ' 00:00:00') });
  scrollToEnd();
  await pause();
  // the last row, and the total
  expect(screen.getAllByText('12')).toHaveLength(2);
  expect(screen.queryByText('13')).toBeNull();
});

test('a report missing from the answer is asked for again, its total with it; refused visits leave their place empty', async () => {
  const [field, count] = ['Laporantransaksikunjungan', 'Laporankunjungancount'];
  office.trouble({ match: count, does: 'lost' });
  office.trouble({ match: field, does: 'lost' });
  for (const report of [null, { status: 0, datakunjungan: null }])
    office.trouble({ match: field, does: 'answer', body: { data: { [field]: report } } });
  await openReport('menuKllapkunjunganpasien', 'rina');
  await arrived(field);
  await screen.findByText('Gagal mengambil data Laporan Kunjungan');
  await tap('Coba lagi');
  await screen.findByText('Gagal mengambil data laporan Kunjungan ...');
  await tap('Coba lagi');
  expect(sent(count)).toHaveLength(3);
  expect(screen.queryByText(/Gagal/)).toBeNull();
  expect(screen.UNSAFE_queryByType(Empty)).toBeNull();
});

test('expired batches by days, or between two dates', async () => {
  await openReport('menuLapObatExpired', 'budi');
  await arrived('LaporanedbatchV2');
  expect(screen.queryByRole('button', { name: /Tanggal awal/ })).toBeNull();
  await choose('Tanggal Expired');
  expect(screen.getByRole('button', { name: /Tanggal awal/ })).toBeTruthy();
  expect(
    firstPages('LaporanedbatchV2').map(({ interval, tanggalawal, app_jenis, date }) => [interval, tanggalawal, app_jenis, date]),
  ).toEqual([
    [0, '', '1', dayjs().format('DD-MM-YYYY')],
    [null, today, '1', dayjs().format('DD-MM-YYYY')],
  ]);
});

test('best sellers open on the stored period and are ranked anew for another', async () => {
  await openReport('menuObatTerlaris', 'budi');
  await arrived('LaporanObatTerlaris');
  jest.mocked(pickDate).mockResolvedValueOnce(new Date('2026-10-05'));
  await tap(/Tanggal awal/);
  await tap('Urutkan Nominal');
  await tap('Urutkan Nominal');
  await act(async () => fireEvent(screen.getByPlaceholderText('Cari Nama Obat'), 'blur'));
  await pause();
  const first = firstPages('LaporanObatTerlaris').map(({ proses, sorting, tanggalawal }) => [proses, sorting, tanggalawal]);
  const month = tglSpasi(dayjs().startOf('month').toDate());
  expect(first).toEqual([
    [null, undefined, today],
    ...(month === today ? [] : [[null, undefined, month]]),
    [1, undefined, '05 Oct 2026'],
    [1, 'nominaltotal ASC', '05 Oct 2026'],
    [1, 'nominaltotal DESC', '05 Oct 2026'],
    [null, 'nominaltotal DESC', '05 Oct 2026'],
  ]);
  expect(sent('LaporanObatTerlaris').filter(({ offset, ...input }) => offset > 0 && 'proses' in input)).toEqual([]);
});

test('a search while best sellers are ranked anew does not bring the old ranking back', async () => {
  await openReport('menuObatTerlaris', 'budi');
  await arrived('LaporanObatTerlaris');
  office.trouble({ match: 'LaporanObatTerlaris', does: 'late', ms: 3000 });
  jest.mocked(pickDate).mockResolvedValueOnce(new Date('2026-10-05'));
  await tap(/Tanggal awal/);
  fireEvent.changeText(screen.getByPlaceholderText('Cari Nama Obat'), 'para');
  await act(async () => fireEvent(screen.getByPlaceholderText('Cari Nama Obat'), 'blur'));
  await pause();
  expect(firstPages('LaporanObatTerlaris').at(-1)).toMatchObject({ carimobile: 'para', proses: 1 });
});

test('a stored period that was lost is asked for again together with the best sellers', async () => {
  for (const match of ['get-tmp', 'LaporanObatTerlaris']) office.trouble({ match, does: 'lost' });
  const data = { pertglawal: '2026-10-05', pertglakhir: '2026-10-31' };
  office.trouble({ match: 'get-tmp', does: 'answer', body: { data } });
  await openReport('menuObatTerlaris', 'budi');
  await arrived('LaporanObatTerlaris');
  await tap('Coba lagi');
  await pause();
  expect(firstPages('LaporanObatTerlaris').at(-1)).toMatchObject({ tanggalawal: '05 Oct 2026', tanggalakhir: '31 Oct 2026' });
});

test('a stored period that comes late does not take back the date that was picked meanwhile', async () => {
  office.trouble({ match: 'get-tmp', does: 'late', ms: 1500 });
  await openReport('menuObatTerlarisPbf', 'hendra');
  await arrived('LaporanObatTerlaris');
  jest.mocked(pickDate).mockResolvedValueOnce(new Date('2026-10-05'));
  await tap(/Tanggal awal/);
  await pause(1800);
  const asked = firstPages('LaporanObatTerlaris').map(({ proses, tanggalawal }) => [proses, tanggalawal]);
  expect(asked).toEqual([
    [null, today],
    [null, '05 Oct 2026'],
  ]);
});

test('profit and loss for two dates, a month or a year', async () => {
  await openReport('menuLapKeuanganLabaRugi', 'budi');
  await arrived('Labarugi');
  await tap('Periode Tanggal');
  await choose('Tahun');
  const year = dayjs().year();
  await tap(`Tahun ${year}`);
  await choose(String(year - 1));
  expect(sent('Labarugi')).toHaveLength(2);
  await tap('Ok');
  expect(sent('Labarugi').map(({ cari, tahun }) => [cari, tahun])).toEqual([
    [4, String(year)],
    [2, String(year)],
    [2, String(year - 1)],
  ]);
});
