import { screen, waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksAt } from '@backoffice/world/outlets';
import { systemAlert } from '#/core/device/alert';

import { DoctorForm } from './DoctorForm';
import { fillForm } from './fixtures';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));

const office = testOffice();

test('a doctor who was there before is not taken for the one whose login got lost on the way', async () => {
  await signInAs(office, 'budi');
  const [known] = booksAt(office.world, '101').doctors.values();
  const entry = {
    Nama: known!.doknama,
    Spesialis: known!.dokspesialis,
    Username: 'dokter',
    'Kata Sandi': 'rahasia',
    'Konfirmasi Kata Sandi': 'rahasia',
  };
  const onAdded = jest.fn();
  const save = await fillForm(DoctorForm, entry, onAdded);
  // without a network nobody knows who was there before
  for (const match of ['TransaksiDokterList', 'TransaksiDokterRegV2']) office.trouble({ match, does: 'lost' });
  for (const told of ['Tekan lagi untuk memeriksa.', 'Tekan lagi untuk memeriksa.', 'sudah terdaftar.']) {
    await save();
    await waitFor(() => expect(systemAlert).toHaveBeenLastCalledWith('', expect.stringContaining(told)));
    jest.mocked(systemAlert).mockClear();
  }
  expect(onAdded).not.toHaveBeenCalled();
  screen.unmount();
});
