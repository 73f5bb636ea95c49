import '@shopify/flash-list/jestSetup';

import { ApolloProvider } from '@apollo/client/react';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import dayjs from 'dayjs';
import type { ComponentType } from 'react';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { pickDate } from '#/core/device/pickDate';
import { tglSpasi } from '#/core/format/dates';
import { createGraphClient } from '#/core/server/graphClient';
import { store } from '#/core/store/store';
import { routes } from '#/reports/routes';

jest.mock('#/core/device/pickDate', () => ({ pickDate: jest.fn() }));

const office = testOffice();
const pause = () => act(() => new Promise((done) => setTimeout(done, 250)));
const today = tglSpasi(new Date());

async function openReport(name: keyof typeof routes, user: string, params?: object) {
  await signInAs(office, user);
  const Screen = routes[name]() as ComponentType<object>;
  render(
    <Provider store={store}>
      <ApolloProvider client={await createGraphClient()}>
        <Screen {...{ navigation: { goBack: jest.fn(), navigate: jest.fn() }, route: { key: name, name, params } }} />
      </ApolloProvider>
    </Provider>,
  );
  await pause();
  await pause();
}
const tap = async (name: string | RegExp) => {
  fireEvent.press(screen.getByRole('button', { name }));
  await pause();
};
const sent = (field: string) => office.bodies(field).map((body) => body.variables.input);
const choose = async (name: string) => {
  fireEvent.press(screen.getByRole('radio', { name }));
  await pause();
};

test('debts open with what the dashboard asks for', async () => {
  await openReport('menuLapHutang', 'budi', { val: '2025-01-05', deadline: '0' });
  expect(screen.getByRole('radio', { checked: true })).toHaveTextContent('Jatuh Tempo');
  expect(screen.getByText('Rp 13.800.000,00')).toBeTruthy();
  await choose('30 Hari');
  await tap('Urutkan Total');
  await tap('Urutkan Total');
  const asked = sent('LaporanHutang');
  expect(asked[0]).toEqual({
    affid: '101',
    reg: '1',
    cari: 4,
    date: dayjs().format('YYYY-MM-DD'),
    tanggalawal: '05 Jan 2025',
    tanggalakhir: today,
    carimobile: '',
    sorting: '',
    limit: 10,
    offset: 0,
    device: 'kora',
    deadline: '0',
  });
  expect(asked.filter(({ offset }) => offset === 0).map(({ deadline, sorting }) => `${deadline}|${sorting}`)).toEqual([
    '0|',
    '30|',
    '30|pemograndtotal ASC',
    '30|pemograndtotal DESC',
  ]);
  expect(asked.map(({ limit, offset }) => `${offset}+${limit}`)).toContain('10+5');
});

test('expired batches of a warehouse, by days or between two dates', async () => {
  await openReport('menuLapObatExpired', 'budi');
  expect(screen.queryByRole('button', { name: /Tanggal awal/ })).toBeNull();
  await choose('Tanggal Expired');
  expect(screen.getByRole('button', { name: /Tanggal awal/ })).toBeTruthy();
  await tap(/^Gudang/);
  await choose('Semua');
  const asked = sent('LaporanedbatchV2').filter(({ offset }) => offset === 0);
  expect(asked[0]).toEqual({
    affid: '101',
    reg: '1',
    gudid: '1',
    date: dayjs().format('DD-MM-YYYY'),
    tanggalawal: '',
    tanggalakhir: '',
    interval: 0,
    carimobile: '',
    sorting: '',
    limit: 10,
    offset: 0,
    custombatch: true,
    app_jenis: '1',
  });
  expect(asked.slice(1).map(({ interval, tanggalawal, gudid }) => [interval, tanggalawal, gudid])).toEqual([
    [null, today, '1'],
    [null, today, ''],
  ]);
});

test("a wholesaler's shortages", async () => {
  await openReport('menuLapstokHabisPbf', 'hendra');
  await tap(/^Gudang/);
  await choose('Semua');
  expect(sent('Laporanobathabisbatch').filter(({ offset }) => offset === 0)).toEqual(
    ['1', 'pergudang'].map((gudid) => ({
      affid: '103',
      reg: '2',
      gudid,
      cari: 4,
      carimobile: '',
      sorting: '',
      limit: 10,
      offset: 0,
      custombatch: true,
    })),
  );
});

test("a clinic's visits, with a total of their own", async () => {
  await openReport('menuKllapkunjunganpasien', 'rina', { tglawal: '2026-01-01' });
  expect(screen.getByText('Total Kunjungan :')).toBeTruthy();
  jest.mocked(pickDate).mockResolvedValueOnce(dayjs().add(1, 'year').toDate());
  await tap(/Tanggal awal/);
  expect(sent('Laporankunjungancount')).toEqual([
    { affid: '102', reg: '1', tglAwal: '2026-01-01', tglAkhir: dayjs().format('YYYY-MM-DD'), filter: '' },
  ]);
});

test('best sellers open on the stored period and are ranked anew for another', async () => {
  await openReport('menuObatTerlaris', 'budi');
  jest.mocked(pickDate).mockResolvedValueOnce(new Date('2026-10-05'));
  await tap(/Tanggal awal/);
  await tap('Urutkan Nominal');
  await tap('Urutkan Nominal');
  fireEvent(screen.getByPlaceholderText('Cari Nama Obat'), 'blur');
  await pause();
  const all = sent('LaporanObatTerlaris');
  expect(all.filter(({ offset }) => offset === 0).map(({ proses, sorting, tanggalawal }) => [proses, sorting, tanggalawal])).toEqual([
    [null, undefined, today],
    [null, undefined, '01 Oct 2026'],
    [1, undefined, '05 Oct 2026'],
    [1, 'nominaltotal ASC', '05 Oct 2026'],
    [1, 'nominaltotal DESC', '05 Oct 2026'],
    [null, 'nominaltotal DESC', '05 Oct 2026'],
  ]);
  expect(all.filter(({ offset, ...input }) => offset > 0 && 'proses' in input)).toEqual([]);
  expect(screen.queryByText('Obat 2')).toBeNull();
});

test('profit and loss for two dates, a month or a year', async () => {
  await openReport('menuLapKeuanganLabaRugi', 'budi');
  await tap('Periode Tanggal');
  await choose('Bulan');
  expect(sent('Labarugi').map(({ cari, bulan }) => [cari, bulan])).toEqual([
    [4, dayjs().format('YYYY-MM')],
    [3, dayjs().format('YYYY-MM')],
  ]);
});
