import { signInAs, testOffice } from '@backoffice/server/testOffice';

import { apiCekFaktur, apiDetailPembelian, apiGetKode, apiPemHapusPending, apiUbahSatuanObat, NotDone } from './api';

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
