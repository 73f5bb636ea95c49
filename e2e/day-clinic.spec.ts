import { papersOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { openShift } from '@backoffice/world/shifts';
import { post } from '@backoffice/world/writer';

import { expectSame, takeShift } from './day';
import { button, expect, scan, screen, signedIn, test } from './office';
import { receipt, till } from './payment';

test('a clinic: medicine at the till, bills of visits and home care are told apart, and add up', async ({
  page: cashier,
  office,
  another,
}) => {
  const { now, today } = office.world;
  const books = booksAt(office.world, '102');
  await signedIn(cashier, office, 'agus');
  await takeShift(cashier);
  await cashier.getByRole('textbox', { name: 'Cari Data Obat' }).click();
  await scan(cashier, '8991234000001');
  await screen(cashier, till).getByRole('button', { name: 'Bayar 4.900, 1 Item' }).click();
  await button(cashier, '10.000').click();
  await button(cashier, 'TUNAI').click();
  await button(cashier, 'Ya').click();

  // two patients are billed on the clinic's pages, one pays later
  const [service] = [...books.items.values()].filter(({ katonama }) => katonama === 'Pemeriksaan');
  const line = { obatid: service!.obatid, sodid: service!.sold.sodid, qty: 1, base: 1, price: 80_000, total: 80_000 };
  const bill = { kind: 'sale', state: 'booked', channel: 'clinic', at: now, uid: 5, party: 1, lines: [line], total: 80_000 } as const;
  const { shfid } = openShift(books, 5)!;
  post(books, { ...bill, no: 'PB-1', shfid }, [{ akid: 1, amount: 80_000, method: 'tunai', shfid }]);
  post(books, { ...bill, no: 'PB-2', shfid, due: today });
  // on some days nobody else owes the pharmacy anything
  post(books, { ...bill, no: 'PJ-1', channel: 'till', shfid, due: today });

  await expect(screen(cashier, receipt).getByText('5,100.00', { exact: true })).toBeVisible();
  office.do('incoming-order', { a: '102', key: 'HC-1', homecare: true, items: { [service!.obatid]: 1 } });
  await cashier.getByRole('dialog', { name: 'Order Online' }).getByRole('button', { name: 'Terima' }).click();
  await button(cashier, 'YA').click();
  await expect.poll(() => papersOf(books, ['sale'], undefined, ['held']).some(({ no }) => no === 'HC-1')).toBe(true);
  for (const step of ['begin', 'receive']) office.do('order-step', { a: '102', key: 'HC-1', step });

  const owner = await another('rina');
  const home = await expectSame(owner, 'Home', {
    'Penjualan Kasir': ['menuLapPenjualan', 'Grand Total'],
    'Pemeriksaan Klinik': ['menuKllappembayarankasir', 'Total Pembayaran :'],
  });
  const finance = await expectSame(owner, 'Keuangan', {
    'Total Aset': ['menuLapKeuanganNeraca', 'TOTAL AKTIVA'],
    'Total Pendapatan': ['menuLapKeuanganLabaRugi', 'Total Pemasukan'],
    'Piutang Apotek Jatuh Tempo': ['menuLapPiutang', 'Total Kekurangan'],
    'Piutang Klinik Jatuh Tempo': ['menuKllappiutangobat', 'Total Kekurangan'],
  });
  expect(home['Pemeriksaan Klinik']).toBeGreaterThanOrEqual(160_000);
  expect(finance['Piutang Klinik Jatuh Tempo']).toBeGreaterThanOrEqual(80_000);
});
