import { expect, open, screen, signedIn, test } from './office';

test('a parcel shows where it has been; what no courier knows yet and a lost answer are told apart', async ({ page, office }) => {
  await signedIn(page, office, 'budi');
  const way = screen(page, 'menuLacakPengiriman');
  const follow = async (pjnoresi: string) => {
    await open(page, 'Home', {
      screen: 'menuTransPas',
      params: { screen: 'menuLacakPengiriman', params: { data: { pjnoresi, kurir: ' JNE ' } } },
    });
  };
  office.trouble({ match: 'rajaongkir', does: 'lost' });
  await follow('JNE0012345678');
  await way.getByRole('button', { name: 'Coba lagi' }).click();
  await expect(way.getByText(/agen|kota tujuan/)).toHaveText([
    '[1] Paket diberangkatkan ke kota tujuan [BANDUNG]',
    'Paket diterima di agen [BANDUNG]',
  ]);
  expect(office.bodies('rajaongkir').at(-1)).toMatchObject({ waybill: 'JNE0012345678', courier: 'jne' });
  await way.getByRole('button', { name: 'Kembali' }).click();
  await follow('JNE1');
  await expect(way.getByText('Masih menunggu update dari kurir', { exact: true })).toBeVisible();
});
