import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { draw } from '#/core/fixtures';

import { DiscountAccessButton } from './DiscountAccessButton';

const office = testOffice();

test('the cashier asks a colleague to open the discount, who mistypes once, and locks it afterwards', async () => {
  await signInAs(office, 'siti');
  await draw(<DiscountAccessButton />);
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
  press('Ubah diskon');
  // a keyboard's suggestion ends in a blank
  fireEvent.changeText(screen.getByLabelText('Username'), 'Budi ');
  fireEvent.changeText(screen.getByLabelText('Password'), 'rahasis');
  press('Buka');
  expect(await screen.findByText('Username atau password salah!')).toBeOnTheScreen();
  press('OK');

  expect(screen.getByLabelText('Username')).toHaveProp('value', 'Budi ');
  fireEvent.changeText(screen.getByLabelText('Password'), 'rahasia');
  press('Buka');
  press('Buka');
  await screen.findByText('Kunci');
  expect(office.bodies('openAksesDiskon')).toHaveLength(2);
  await waitFor(() => expect(screen.queryByLabelText('Password')).not.toBeOnTheScreen());

  press('Kunci diskon');
  press('Ya');
  expect(await screen.findByText('Ubah')).toBeOnTheScreen();
});
