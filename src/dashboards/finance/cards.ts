import type { RouteName } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import type { User } from '#/dashboards/useUser';

import type { FinanceSeries, FirstDue } from './documents';

export type FinanceCard = {
  series: keyof FinanceSeries;
  title: string;
  /** Over its chart, where that has another title. */
  chart?: string;
  /** The report behind the figure. */
  route: RouteName;
  /** A sum of due invoices: which date of the answer is that of the first one. */
  due?: keyof FirstDue;
  allowed: boolean;
};

/** The tab's nine cards in the order that the server knows them. */
export function cardsFor({ app_jenis, rights }: User): FinanceCard[] {
  const wholesaler = isOutlet(app_jenis, 'wholesaler');
  const may = (group: string, ...urls: string[]) => rights.hasGroup(group) && rights.hasUrl(...urls);
  const journals = may('Keuangan', '/laporan-jurnal', '/laporan-buku-besar', '/laporan-neraca-normal');
  const balance = { route: 'menuLapKeuanganNeraca', allowed: journals } as const;
  const profit = { route: 'menuLapKeuanganLabaRugi', allowed: journals } as const;
  return [
    { series: 'dataAset', title: 'Total Aset', ...balance },
    { series: 'dataCash', title: 'Total Cash', ...balance },
    { series: 'dataPasiva', title: 'Total Pasiva', ...balance },
    { series: 'dataPendapatan', title: 'Total Pendapatan', ...profit },
    { series: 'dataPengeluaran', title: 'Total Pengeluaran', ...profit },
    { series: 'dataLabarugi', title: 'Laba Rugi', route: 'menuLapKeuanganLabaRugi', allowed: may('Keuangan', '/laporan-laba-rugi') },
    {
      series: 'dataHutang',
      title: 'Hutang Obat Jatuh Tempo',
      chart: 'Total Hutang Obat',
      route: wholesaler ? 'menuLapTagihanHutangPbf' : 'menuLapHutang',
      due: 'awalFakturHutang',
      allowed: wholesaler ? may('Purchase', '/pbf-tagihan-hutang') : may('Utilitas Apotek', '/hutang-obat'),
    },
    {
      series: 'dataPiutang',
      title: 'Piutang Apotek Jatuh Tempo',
      chart: 'Total Piutang Apotek',
      route: wholesaler ? 'menuLapTagihanPiutang' : 'menuLapPiutang',
      due: 'awalFakturPiutang',
      allowed: wholesaler ? may('Sales', '/laporan-piutang-obat') : may('Utilitas Apotek', '/piutang-obat'),
    },
    {
      series: 'dataPiutangKlinik',
      title: 'Piutang Klinik Jatuh Tempo',
      chart: 'Total Piutang Klinik',
      route: 'menuKllappiutangobat',
      due: 'awalFakturPiutangKlinik',
      allowed: may('Billing Kasir', '/kln-piutang'),
    },
  ];
}

/** Pharmacies have no clinic's claims, and the other way round. */
export const isShownTo = ({ app_jenis }: User, { series }: FinanceCard) =>
  series === 'dataPiutang'
    ? isOutlet(app_jenis, 'pharmacy', 'clinicWithPharmacy', 'wholesaler')
    : series !== 'dataPiutangKlinik' || isOutlet(app_jenis, 'clinic', 'clinicWithPharmacy');
