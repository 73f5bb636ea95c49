import type { RouteName } from '#/core/navigation/types';
import type { DataOf } from '#/core/server/graphql';
import { isOutlet } from '#/core/session/outlet';
import type { Rights } from '#/core/session/rights';
import type { User } from '#/dashboards/useUser';

import type { qDashboardCustomer } from './documents';

export type CustomerData = DataOf<typeof qDashboardCustomer>;

/** Whether the user may see the segments, the new customers and the visits. */
export const accessOf = ({ hasGroup, hasUrl }: Rights) => [
  hasUrl('/laporan-pareto-pasien', '/pbf-laporan-pareto-pasien'),
  (hasGroup('Laporan Master Apotek') && hasUrl('/laporan-master-pasien-apotik')) ||
    (hasGroup('Pendaftaran Klinik') && hasUrl('/laporan-master-pasien')) ||
    (hasGroup('Master Data') && hasUrl('/pbf-laporan-pelanggan')),
  (hasGroup('Laporan Transaksi Apotek') && hasUrl('/laporan-penjualan-obat-perkategori', '/laporan-penjualan-obat')) ||
    (hasGroup('Pendaftaran Klinik') && hasUrl('/laporan-transaksi-kunjungan')) ||
    (hasGroup('Sales') && hasUrl('/apt-lap-penjualanobatkategori-batch', '/pbf-laporan-penjualan-batch')),
];

type Shown = { name: keyof CustomerData; title: string; route?: RouteName };

/** What the user sees, in the order of the screen. */
export function segmentsFor({ app_jenis, rights }: User): Shown[] {
  const [segments, fresh, visits] = accessOf(rights);
  const wholesaler = isOutlet(app_jenis, 'wholesaler');
  const visitReport = isOutlet(app_jenis, 'pharmacy', 'clinicWithPharmacy')
    ? 'menuLapPenjualan'
    : isOutlet(app_jenis, 'clinic')
      ? 'menuKllapkunjunganpasien'
      : undefined;
  const shown: (Shown | false | undefined)[] = [
    segments && { name: 'LoyalCustomer', title: 'Loyal Customer' },
    segments && { name: 'PotensialCustomer', title: 'Potensial Customer' },
    segments && { name: 'ProspekCustomer', title: 'Prospek Customer' },
    segments && { name: 'BelumProspek', title: 'Belum Prospek' },
    segments && { name: 'TotalCustomer', title: 'Total Customer' },
    fresh && { name: 'DataPasienbaru', title: wholesaler ? 'Customer Baru' : 'Pasien Baru', route: 'menuKlregistrasipasien' },
    visits && { name: 'DataKunjungan', title: wholesaler ? 'Customer Order' : 'Kunjungan Pasien', route: visitReport },
  ];
  return shown.filter((one): one is Shown => Boolean(one));
}
