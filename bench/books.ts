import dashboards from '@backoffice/dashboards/feature';
import reports from '@backoffice/reports/feature';
import type { GraphCall } from '@backoffice/server/contract';
import { World } from '@backoffice/server/world';
import { plus } from '@backoffice/world/facts';
import { users } from '@backoffice/world/people';

import { type Bench, median } from './run';

/** What the development back office needs for its slowest answers: they are worked out anew each time. */
export async function measure({ report }: Bench) {
  const today = '2026-12-21';
  const world = new World(today);
  const call = { world, user: users(world).find(({ username }) => username === 'budi') } as GraphCall;
  const tenant = { a: '101', reg: '1', periode: 3, tanggal: today };
  const asked = (count: number, place?: number) => Array.from({ length: count }, (_, at) => String(place === undefined || at === place));
  const card = (place: number) => dashboards.Query.mainMenuKeuangan({ ...tenant, akses: asked(9, place) }, call);
  const year = { affid: '101', reg: '1', tanggalawal: plus(today, -365), tanggalakhir: today };
  const answers = {
    assets: () => card(0),
    profit: () => card(5),
    debts: () => card(6),
    medicine: () => dashboards.Query.loadDashboardObat({ ...tenant, akses: asked(6).map(Boolean) }, call),
    balance: () => reports.Query.LaporanKeuanganNeracaUmumv2!({ inputLaporan: year }, call),
    sales: () => reports.Query.LaporanPenjualanObatV3!({ inputLaporan: year }, call),
    stock: () => reports.Query.LaporanStokObatbatch!({ inputLaporan: year }, call),
  };
  for (const [name, answer] of Object.entries(answers)) {
    const times = Array.from({ length: 10 }, () => {
      const start = process.cpuUsage();
      answer();
      const { user, system } = process.cpuUsage(start);
      return (user + system) / 1000;
    });
    report(`books: ${name} of a year`, `${Math.round(median(times))} ms`, 'under 50');
  }
}
