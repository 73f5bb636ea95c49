import type { RouteName } from '#/core/navigation/types';
import type { ResultOf } from '#/core/server/graphql';
import { growth } from '#/core/ui/dashboard/change';

import type { qDashboard } from './documents';

type Answer = NonNullable<ResultOf<typeof qDashboard>['mainMenuDashboard']>;
type Point = { jumfaktur: number | null; grandtotal: number | null; item: string | null };

type Shown = { name: keyof Answer; caption: string; unit: string; route?: RouteName; screen?: RouteName };

const shown: Shown[] = [
  { name: 'penjualanUmum', caption: 'Penjualan Kasir', unit: 'Faktur', route: 'menuLapPenjualan' },
  { name: 'penjualanPasro', caption: 'Penjualan Online', unit: 'Faktur', route: 'menuTransPas', screen: 'menuTransPasien' },
  { name: 'pembayaranKasir', caption: 'Pemeriksaan Klinik', unit: 'Faktur', route: 'menuKllappembayarankasir' },
  { name: 'pendapatanHC', caption: 'Pendapatan HomeCare', unit: 'Pesanan', route: 'menuTransPas', screen: 'menuTransPasien' },
  { name: 'totalPendapatan', caption: 'Total Pendapatan', unit: 'Transaksi' },
];

/** What the outlet earns with, each with its points from the oldest to the current period. What it doesn't have is left out. */
export const seriesOf = (answer: Answer) =>
  shown.flatMap(({ name, ...about }) => {
    const points = (answer[name] ?? []).filter((point): point is Point => point !== null);
    const [before, now] = [points.at(-2), points.at(-1)];
    if (!now) return [];
    const grandtotal = now.grandtotal ?? 0;
    return [{ ...about, name, points, grandtotal, jumfaktur: now.jumfaktur ?? 0, change: growth(before?.grandtotal ?? 0, grandtotal) }];
  });

export type Series = ReturnType<typeof seriesOf>[number];
