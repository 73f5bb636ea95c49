import reports from '@backoffice/reports/feature';
import type { GraphCall } from '@backoffice/server/contract';
import { World } from '@backoffice/server/world';
import { sumOf } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';
import { post } from '@backoffice/world/writer';

import dashboards from './feature';

const today = '2026-12-21';
const world = new World(today);

test.each(['budi', 'rina', 'hendra'])("%s's dashboards say what the reports behind them say", (name) => {
  const user = users(world).find(({ username }) => username === name)!;
  const call = { world, user } as GraphCall;
  const { affid, app_reg: reg } = user.tenant;
  const asked = { a: affid, reg, periode: 3, tanggal: today };
  const report = (query: string, more = {}) => {
    const year = { affid, reg, tanggalawal: '2026-01-01', tanggalakhir: today, limit: 9999 };
    // eslint-disable-next-line @typescript-eslint/no-explicit-any
    return reports.Query[query]!({ inputLaporan: { ...year, ...more } }, call) as any;
  };
  // a bill that was paid before its goods went back: the supplier's debt is no customer's
  const books = booksOf(world, user);
  const paper = { state: 'booked', at: `${today} 08:00:00`, uid: 1, party: 2, lines: [], due: today, total: 70_000 } as const;
  const bill = post(books, { ...paper, kind: 'purchase', no: 'INV-UJI' }, [{ akid: 11, amount: 70_000, method: 'transfer' }]);
  post(books, { ...paper, kind: 'purchase-return', no: 'RB-UJI', of: bill.id });
  const finance = dashboards.Query.mainMenuKeuangan({ ...asked, akses: Array<string>(9).fill('true') }, call).data;
  const home = dashboards.Query.mainMenuDashboard(asked, call);
  const medicine = dashboards.Query.loadDashboardObat({ ...asked, akses: Array<boolean>(6).fill(true) }, call).data;
  const { aktiva } = report('LaporanKeuanganNeracaUmumv2');
  /** Of one group of accounts, or of all. */
  const worth = (wanted?: string) =>
    sumOf(aktiva as { urut: number; kode: string; mutasi: number }[], ({ urut, kode, mutasi }) =>
      urut === 2 && kode === (wanted ?? kode) ? mutasi : 0,
    );
  const lost = (report('LaporanStokOpnameV2').laporan as { sopselisih: number; sophrgpp: number }[]).filter((row) => row.sopselisih < 0);

  expect(finance.dataAset!.at(-1)!.y).toBeCloseTo(worth(), 0);
  expect(home.totalPendapatan.at(-1)!.grandtotal).toBeCloseTo(finance.dataPendapatan!.at(-1)!.y, 0);
  const due = { deadline: '0', tanggalawal: '2025-01-01' };
  expect(finance.dataHutang!.at(-1)!.y).toBe(report('LaporanHutang', due).totallaporan.kekurangan);
  expect(finance.dataPiutang!.at(-1)!.y).toBe(report('Laporanpiutangobat2', due).totallaporan.totalkekurangan);
  expect(finance.dataLabarugi!.at(-1)!.y).toBeCloseTo(report('LaporanKeuanganLabarugiv4').lababersih, 0);
  expect(medicine.dataNilaiObat!.nilai).toBeCloseTo(worth('130'), 0);
  expect(medicine.dataObatStokHilang!.statistik.at(-1)!.total).toBe(sumOf(lost, (row) => -row.sopselisih * row.sophrgpp));
  expect(medicine.dataObatTerlaris!.map(({ obatnama }) => obatnama)).toEqual(
    report('LaporanObatTerlaris', { limit: 5 }).laporan.map(({ obatnama }: { obatnama: string }) => obatnama),
  );
});
