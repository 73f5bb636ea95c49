import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksAt } from '@backoffice/world/outlets';
import { openShift } from '@backoffice/world/shifts';
import { systemAlert } from '#/core/device/alert';
import { draw } from '#/core/fixtures';
import { readSession } from '#/core/session/session';

import { OpenShift } from './OpenShift';
import type { Cashier } from './ShiftScreen';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));

jest.spyOn(console, 'log').mockImplementation();

const office = testOffice();

test('a shift whose answer got lost is the one that the next try opens, with the cash that was told first', async () => {
  await signInAs(office, 'siti');
  // a busy server's "there are none" isn't believed at once
  office.trouble({ match: 'cmbJadwalShift', does: 'answer', body: { data: { cmbJadwalShift: { status: 0, data: null } } } });
  const navigation = { navigate: jest.fn() };
  const cashier = (await readSession('appid', 'reg', 'uid', 'username', 'nama_lengkap')) as Cashier;
  await draw(<OpenShift navigation={navigation as never} route={{} as never} cashier={cashier} title="Buka Shift" />);
  await screen.findByLabelText('Pilih Shift: Pagi');
  const open = (cash: string) => {
    fireEvent.changeText(screen.getByLabelText('Saldo Awal'), cash);
    fireEvent.press(screen.getByRole('button', { name: 'Simpan' }));
  };
  office.trouble({ match: 'postBukaShift', does: 'answer-lost' });
  open('200000');
  await waitFor(() => expect(openShift(booksAt(office.world, '101'), 2)).toBeDefined());
  await waitFor(() => expect(screen.queryByLabelText('Memuat')).not.toBeOnTheScreen());
  open('250000');
  await waitFor(() => expect(navigation.navigate).toHaveBeenCalledWith('screenDashboard', undefined, { pop: true }));
  expect(office.bodies('postBukaShift')).toHaveLength(1);
  expect(systemAlert).toHaveBeenCalledWith('', expect.stringContaining('"Saldo Awal 200.000" sudah tersimpan'));
});
