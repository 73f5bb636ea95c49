import '@shopify/flash-list/jestSetup';

import { ApolloClient, ApolloLink, gql, InMemoryCache, type TypedDocumentNode } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Provider } from 'react-redux';
import { of } from 'rxjs';

import type { Navigation } from '#/core/navigation/types';
import type { Report } from '#/core/report/report';
import { ReportScreen } from '#/core/report/ReportScreen';
import { store } from '#/core/store/store';

jest.mock('#/core/cloud/jsonCache', () => ({ GetFile: async () => false, SaveFile: jest.fn() }));
jest.mock('#/core/session/session', () => ({ ...jest.requireActual('#/core/session/session'), readSession: async () => ({ appid: '7', reg: '1', app_jenis: '11', menumini: '[]' }) }));

type Row = { supnama: string; total: number };
type Answer = { purchases: { laporan: Row[] | null; totallaporan: { all: number } } };
type Variables = { input: Record<string, unknown> };

const report: Report<Answer, Variables, Row, { all: number }> = {
  title: 'Laporan Pembelian',
  search: 'Cari Supplier',
  period: 'Tanggal Faktur',
  branches: { url: '/pembelian', mn_app_jenis: 3 },
  columns: [
    { title: 'Supplier', width: 3, text: (row) => row.supnama, sort: 'supnama' },
    { title: 'Total', width: 3, text: (row) => String(row.total) },
  ],
  query: gql`query ($input: Input) { purchases(input: $input) { laporan { supnama total } totallaporan { all } } }` as TypedDocumentNode<Answer, Variables>,
  variables: ({ affid, app_jenis, carimobile, sorting }) => ({ input: { affid, app_jenis, carimobile, sorting, limit: 10, offset: 0 } }),
  read: (answer) => answer.purchases,
  total: { label: 'Total Pembelian', amount: (totals) => totals.all },
  texts: { failed: 'Terjadi kegagalan proses' },
};

test('a report asks for the right tenant, and again with every filter', async () => {
  const asked: unknown[] = [];
  const link = new ApolloLink(({ variables }) => {
    if (variables.device) return of({ data: { listCabang: { status: 1, data: [{ appidinduk: '70', appidcabang: '71', reg: '2', nama: 'Apotek Pusat', appjenis: '1' }] } } });
    const { affid, app_jenis, carimobile, sorting } = (variables as Variables).input;
    asked.push([affid, app_jenis, carimobile, sorting].join('|'));
    return of({ data: { purchases: { laporan: carimobile ? null : [{ supnama: 'CV Sehat', total: 5 }], totallaporan: { all: 1250000 } } } });
  });
  const client = new ApolloClient({ link, cache: new InMemoryCache(), devtools: { enabled: false } });
  const pause = () => act(() => new Promise((done) => setTimeout(done, 60)));
  const tap = async (element: Parameters<typeof fireEvent.press>[0]) => {
    fireEvent.press(element);
    await pause();
  };
  const navigation = { goBack: jest.fn(), navigate: jest.fn() } as unknown as Navigation;
  render(
    <Provider store={store}>
      <ApolloProvider client={client}>
        <ReportScreen {...{ navigation, report }} />
      </ApolloProvider>
    </Provider>,
  );
  await pause();
  expect(screen.getByRole('button', { name: 'Cabang Apotek Pusat' })).toBeTruthy();
  expect(screen.getByText('CV Sehat')).toBeTruthy();
  expect(screen.getByText('Rp 1.250.000,00')).toBeTruthy();
  await tap(screen.getByRole('button', { name: 'Urutkan Supplier' }));
  await tap(screen.getByRole('button', { name: 'Urutkan Supplier' }));
  fireEvent.changeText(screen.getByPlaceholderText('Cari Supplier'), 'sehat');
  await pause();
  await tap(screen.getByRole('button', { name: 'Cari' }));
  expect(asked).toEqual(['70|11||', '70|11||supnama ASC', '70|11||supnama DESC', '70|11|sehat|supnama DESC']);
  expect(screen.getByText('Tidak ada data yang ditemukan')).toBeTruthy();
});
