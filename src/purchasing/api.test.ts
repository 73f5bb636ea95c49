import { signInAs, testOffice } from '@backoffice/server/testOffice';

import {
  apiCekFaktur,
  apiDetailPembelian,
  apiGetKode,
  apiPemHapusPending,
  apiPencarian,
  apiUbahSatuanObat,
  firstPage,
  NotDone,
} from './api';

const office = testOffice();

const page = '<!DOCTYPE html><title>Masuk ke WiFi</title>';
const refusal = { status: 0, message: 'Sedang tutup buku' };
test.each<[string, () => Promise<unknown>, unknown[]]>([
  ['hapus-pending', () => apiPemHapusPending(1), [page, refusal]],
  ['ubah-satuan', () => apiUbahSatuanObat(1), [page, refusal]],
  ['sup_akun', () => apiDetailPembelian(), [page, refusal]],
  ['cek', () => apiCekFaktur('F1', ''), [page]],
  ['getkode', () => apiGetKode('supplier'), [page, refusal]],
])('%s takes neither a web page nor a refusal for its answer', async (match, ask, bodies) => {
  await signInAs(office, 'budi');
  for (const body of bodies) {
    office.trouble({ match, does: 'answer', body });
    await expect(ask()).rejects.toThrow(NotDone);
  }
});

test('an item is bought in the unit whose code was scanned', async () => {
  await signInAs(office, 'budi');
  const units = ['8991234000001', '89912340000012'].map(async (cariItem) => {
    const found = await apiPencarian({ ...firstPage, gudid: 1, pemojenis: 'TUNAI', cariItem }, 'barcode');
    return found.map(({ obatnama, sonama }) => `${obatnama}, ${sonama}`);
  });
  expect(await Promise.all(units)).toEqual([['Paracetamol 500 mg, Strip'], ['Paracetamol 500 mg, Box']]);
});
