import { screen, waitFor } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksAt } from '@backoffice/world/outlets';
import { confirmed, systemAlert } from '#/core/device/alert';

import { CustomerForm } from './CustomerForm';
import { fillForm } from './fixtures';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn(), confirmed: jest.fn() }));

const office = testOffice();
type Customer = Parameters<ReturnType<typeof booksAt>['customers']['set']>[1];
const add = (customer: Partial<Customer> & { pasid: number }) => {
  const { customers } = booksAt(office.world, '101');
  const [someone] = customers.values();
  customers.set(customer.pasid, { ...someone!, ...customer });
};
const toldToPressAgain = () =>
  waitFor(() => expect(systemAlert).toHaveBeenCalledWith('', expect.stringContaining('Tekan lagi untuk memeriksa.')));

beforeEach(async () => {
  jest.mocked(systemAlert).mockClear();
  await signInAs(office, 'budi');
});

test('a customer whose answer said nothing is found among hundreds of that name, and not made twice', async () => {
  for (let count = 0; count < 200; count++) add({ pasid: 1000 + count, pasrm: `S${count}`, pasnama: 'Siti' });
  const onAdded = jest.fn();
  const save = await fillForm(CustomerForm, { 'No. RM': 'BARU', Nama: 'Siti' }, onAdded);
  office.trouble({ match: 'Transaksipasienregrm', does: 'answer', body: { data: { Transaksipasienregrm: { status: 1, data: null } } } });
  await save();
  // nobody leaves the form, to find her in another sale
  await screen.findByText('Loading...');
  await toldToPressAgain();
  add({ pasid: 2000, pasrm: 'BARU', pasnama: 'Siti' });
  await save();
  await waitFor(() => expect(onAdded).toHaveBeenCalledWith(expect.objectContaining({ pasid: 2000 })));
  expect(office.bodies('Transaksipasienregrm')).toHaveLength(1);
});

test('a number that another till has used meanwhile is replaced by the next one', async () => {
  const onAdded = jest.fn();
  const save = await fillForm(CustomerForm, { Nama: 'Siti' }, onAdded);
  const { value } = screen.getByLabelText('No. RM').props;
  add({ pasid: Number(value), pasrm: value });
  await save();
  await waitFor(() => expect(systemAlert).toHaveBeenCalledWith('', expect.stringContaining('sudah digunakan')));
  await save();
  await waitFor(() => expect(onAdded).toHaveBeenCalled());
});

/** Types somebody into a new form, and leaves it; gives the id of the customer that the sale got. */
async function enter(entry: Record<string, string>): Promise<number | undefined> {
  const onAdded = jest.fn();
  const save = await fillForm(CustomerForm, entry, onAdded);
  await save();
  await waitFor(() => expect(onAdded.mock.calls.length + jest.mocked(systemAlert).mock.calls.length).toBeGreaterThan(0));
  jest.mocked(systemAlert).mockClear();
  screen.unmount();
  return onAdded.mock.lastCall?.[0].pasid;
}

test('whoever is typed in again, after a lost answer and a namesake, is not there twice', async () => {
  const [ratna, namesake] = ['1', '2'].map((nik) => ({ Nama: 'Ratna Dewi', 'NIK / No. KTP': nik }));
  office.trouble({ match: 'Transaksipasienregrm', does: 'answer-lost' });
  expect(await enter(ratna!)).toBeUndefined();
  const other = await enter(namesake!);
  expect(await enter(ratna!)).toBe(other! - 1);
  expect(office.bodies('Transaksipasienregrm')).toHaveLength(2);
  expect(confirmed).not.toHaveBeenCalled();
});

test('where nothing but the name is known, the user says whether it is the same customer', async () => {
  office.trouble({ match: 'Transaksipasienregrm', does: 'answer-lost' });
  await enter({ Nama: 'Siti' });
  jest.mocked(confirmed).mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  const other = await enter({ Nama: 'Siti' });
  expect(await enter({ Nama: 'Siti' })).toBe(other! - 1);
  expect(office.bodies('Transaksipasienregrm')).toHaveLength(2);
});

test("a namesake who was there before isn't taken for a new customer without a number, whose save got lost", async () => {
  add({ pasid: 3000, pasnama: 'Andi Wijaya', pastelp: '', pasalamat: '' });
  office.trouble({ match: 'cekCustomrm', does: 'lost', times: 4 });
  const onAdded = jest.fn();
  const save = await fillForm(CustomerForm, { Nama: 'Andi Wijaya' }, onAdded);
  for (const match of ['TransaksiPasienList', 'Transaksipasienregrm']) {
    office.trouble({ match, does: 'lost' });
    await save();
    await toldToPressAgain();
    jest.mocked(systemAlert).mockClear();
  }
  await save();
  await waitFor(() => expect(onAdded).toHaveBeenCalled());
  expect(onAdded.mock.lastCall[0].pasid).not.toBe(3000);
});
