import { papersOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';

import { expectSame, openFromHome } from './day';
import { amountIn, button, expect, screen, signedIn, test } from './office';

test('a wholesaler: what is delivered is sold, owed and gone here, and bought, owed and there at the pharmacy', async ({
  page: courier,
  office,
  another,
}) => {
  office.do('wholesale-order', { a: '101', no: 'PO-1', items: { 1: 7 }, status: 1 });
  office.do('order-becomes', { no: 'PO-1', status: 10 });
  office.do('order-becomes', { no: 'PO-1', status: 6 });
  await signedIn(courier, office, 'dewi');
  const list = await openFromHome(courier, 'menuAntarPBF');
  await list.getByRole('button', { name: /^PO-1/ }).click();
  await button(courier, 'Pesanan Sudah Dikirim').click();
  await button(courier, 'Iya').click();
  await expect(courier.getByText(/Berhasil mengubah Status/)).toBeVisible();

  const [seller, buyer] = [await another('hendra'), await another('budi')];
  const order = papersOf(booksAt(office.world, '103'), ['sale']).find(({ no }) => no === 'PO-1')!;
  for (const [phone, route, line] of [
    [seller, 'menuLapPenjualanPBF', 'Grand Total'],
    [seller, 'menuLapTagihanPiutang', 'Total Kekurangan'],
    [buyer, 'menuLapPembelian', 'Total Pembelian'],
    [buyer, 'menuLapHutang', 'Total Kekurangan'],
  ] as const) {
    const report = await openFromHome(phone, route);
    await report.getByRole('textbox').first().fill('PO-1');
    await report.getByRole('textbox').first().press('Enter');
    await expect(report.getByText('PO-1')).toHaveCount(1);
    await expect.poll(() => amountIn(screen(phone, route).getByText(line).locator('..'))).toBe(order.total);
  }
  // on some days it owes nobody else anything
  const { now, today } = office.world;
  const bill = { kind: 'purchase', state: 'booked', at: now, uid: 1, party: 2, lines: [], due: today, total: 5000 } as const;
  post(booksAt(office.world, '103'), { ...bill, no: 'INV-1' });
  await expectSame(seller, 'Keuangan', {
    'Total Aset': ['menuLapKeuanganNeraca', 'TOTAL AKTIVA'],
    'Total Pendapatan': ['menuLapKeuanganLabaRugi', 'Total Pemasukan'],
    'Hutang Obat Jatuh Tempo': ['menuLapTagihanHutangPbf', 'Total Kekurangan'],
    'Piutang Apotek Jatuh Tempo': ['menuLapTagihanPiutang', 'Total Kekurangan'],
  });
});
