import png from '@pdf-lib/upng';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { printToFileAsync } from 'expo-print';
import { Provider } from 'react-redux';

import { stored } from '@backoffice/cloud/storage';
import { conditions } from '@backoffice/dental/catalogue';
import { recordsOf } from '@backoffice/dental/feature';
import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { booksOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';
import { AlertHost } from '#/core/device/alert';
import type { ScreenProps } from '#/core/navigation/types';
import { GraphScope } from '#/core/server/GraphScope';
import { store } from '#/core/store/store';

import { DentalHistoryScreen, type DentalVisit } from './record/DentalHistoryScreen';
import { dentalPictures, pictureKey } from './record/pictures';

// what only a phone has
jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);
jest.mock('react-native-view-shot', () => ({ captureRef: async () => 'file:///cache/tooth.png' }));
jest.mock('expo-print', () => ({ printToFileAsync: jest.fn(async () => ({ uri: 'file:///cache/form.pdf', base64: 'QUJD' })) }));
jest.mock('#/core/device/files', () => ({
  readBytes: async () => new Uint8Array([1]),
  deleteFile: async () => {},
  saveDownload: async (name: string, _text: string, _type: string, folder: string) => `/storage/emulated/0/Download/${folder}/${name}`,
}));

const office = testOffice();

/** A visit of rina's clinic that has a record, and how to open it. */
async function examined() {
  jest.spyOn(console, 'log').mockImplementation();
  await signInAs(office, 'rina');
  const rina = users(office.world).find(({ username }) => username === 'rina')!;
  const record = recordsOf(office.world, rina)[0]!;
  const { visits, customers } = booksOf(office.world, rina);
  const { kunid, pasid, kunnomer, at } = visits.get(record.kunid)!;
  const open = (kunstatus: string) => {
    const props = { navigation: { goBack: jest.fn() }, route: { params: { data: { kunid, pasid, kunstatus } } } };
    render(
      <Provider store={store}>
        <GraphScope>
          <DentalHistoryScreen {...(props as unknown as ScreenProps<{ data: DentalVisit }>)} />
        </GraphScope>
        <AlertHost />
      </Provider>,
    );
  };
  /** The desk has taken the wrong card. */
  const correct = () => {
    const other = [...customers.values()].find((one) => one.pasid !== visits.get(kunid)!.pasid)!;
    visits.set(kunid, { ...visits.get(kunid)!, pasid: other.pasid });
    return other;
  };
  return { record, kunnomer, at, open, correct };
}

test('on a phone a drawn tooth becomes a file of the storage, and a locked record a PDF in the download folder', async () => {
  const { record, kunnomer, at, open } = await examined();
  record.locked = false;
  open('3');
  fireEvent.press(await screen.findByLabelText('Gigi 18'));
  fireEvent.press(await screen.findByLabelText('Warna atas'));
  await screen.findByText('Pilih Kondisi Gigi');
  fireEvent.press(screen.getAllByText('Simpan').at(-1)!);
  await waitFor(() => expect(record.fields.rmgigi18).toMatch(/_18_.*\.png$/));
  await waitFor(() => expect(screen.queryByText('Bagian Gigi')).toBeNull());
  screen.unmount();

  record.locked = true;
  open('4');
  fireEvent.press(await screen.findByText('Cetak'));
  expect(await screen.findByText(`File PDF Telah Tersimpan di: /storage/emulated/0/Download/Ravika/RMG_${kunnomer}.pdf`)).toBeOnTheScreen();
  const { html } = jest.mocked(printToFileAsync).mock.calls[0]![0]!;
  expect(html).toContain(encodeURIComponent(record.fields.rmgigi18!));
  expect(html).toContain(`<td>${at!.slice(0, 10).split('-').reverse().join('/')}</td>`);
});

const save = () => fireEvent.press(screen.getAllByText('Simpan').at(-1)!);
/** Reads a message or a question, and answers it. */
const reads = async (text: RegExp, answer = 'OK') => {
  await screen.findByText(text);
  fireEvent.press(screen.getByText(answer));
  await waitFor(() => expect(screen.queryByText(answer)).toBeNull());
};

test('what a colleague has entered meanwhile is only replaced when the dentist says so, each time anew', async () => {
  const { record, open } = await examined();
  record.locked = false;
  open('3');
  fireEvent.press(await screen.findByText('Data Medis Umum'));
  fireEvent.changeText(screen.getByLabelText('Alergi'), 'Tidak ada');
  fireEvent.changeText(screen.getByLabelText('Bad Oral Habit'), 'Bruxism');
  fireEvent.changeText(screen.getByLabelText('Nadi'), '80');
  Object.assign(record.fields, { rmalergi: 'Penisilin', rmoral: 'Bernapas lewat mulut' });
  // a look at a tooth doesn't ask him
  fireEvent.press(screen.getByLabelText('Gigi 18'));
  fireEvent.press(await screen.findByLabelText('Warna atas'));
  await screen.findByText('Pilih Kondisi Gigi');
  Object.assign(record.fields, { rmgigi18: 'theirs', rmuppright18: 'mis' });
  record.charted.set('18', [conditions.find(({ modtsingkatan }) => modtsingkatan === 'mis')!.id]);
  const grey = Buffer.from(png.encode([new Uint8Array(4 * 63 * 107).fill(200).buffer], 63, 107, 0));
  stored(office.world).set(`kora/${dentalPictures.customPrefix.public}${pictureKey('theirs')}`, { type: 'image/png', data: grey });
  save();
  await reads(/menyimpan gigi 18: Gigi Hilang\. Ia juga menggambar/);
  expect(record.fields.rmgigi18).toBe('theirs');
  save();
  await waitFor(() => expect(record.fields.rmuppright18).toBe('sou'));
  await waitFor(() => expect(screen.queryByText('Bagian Gigi')).toBeNull());

  const allergy = /Alergi\s+Isian orang lain: Penisilin\s+Isian Anda: Tidak ada/;
  office.trouble({ match: 'UpdatePasien', does: 'lost' });
  save();
  await reads(allergy, 'Ya');
  await reads(/Isian Anda: Bruxism/, 'Ya');
  await reads(/Telah terjadi kesalahan/);
  save();
  await reads(allergy, 'Tidak');
  await reads(/Isian Anda: Bruxism/, 'Ya');
  await reads(/berhasil disimpan/);
  expect(record.fields).toMatchObject({ rmalergi: 'Penisilin', rmoral: 'Bruxism', rmnadi: '80' });
  expect(screen.getByDisplayValue('Penisilin')).toBeOnTheScreen();
});

test('a visit that the desk gives to another patient is saved as his, once the dentist knows', async () => {
  const { record, open, correct } = await examined();
  record.locked = false;
  const listed = correct();
  open('3');
  fireEvent.press(await screen.findByText('Data Medis Umum'));
  const history = { variables: expect.objectContaining({ pasid: String(listed.pasid) }) };
  await waitFor(() => expect(office.bodies('PopulateDataHistory')).toEqual([expect.objectContaining(history)]));
  fireEvent.changeText(screen.getByLabelText('Nadi'), '80');
  const { pasnama } = correct();
  save();
  await reads(new RegExp(`sekarang ${pasnama} .*, bukan lagi ${listed.pasnama} `));
  expect(record.fields.rmnadi).toBeUndefined();
  save();
  await reads(/berhasil disimpan/);
  expect(record.fields.rmnadi).toBe('80');
});

test('a tooth is stored with the kind of chart that it was drawn in, and nothing that is still being entered', async () => {
  const { record, open } = await examined();
  record.locked = false;
  open('3');
  fireEvent.press(await screen.findByText('Anak'));
  fireEvent.press(screen.getByText('Data Medis Umum'));
  fireEvent.changeText(screen.getByLabelText('Nadi'), '80');
  fireEvent.press(screen.getByLabelText('Gigi 85'));
  fireEvent.press(await screen.findByLabelText('Warna atas'));
  await screen.findByText('Pilih Kondisi Gigi');
  save();
  await waitFor(() => expect(record.fields.rmlowright45).toBe('45 : sou ; 85 : sou'));
  await waitFor(() => expect(screen.queryByText('Bagian Gigi')).toBeNull());
  expect(record.fields).toMatchObject({ rmjenisodonto: '2', rmnadi: null });
});

test('a diagnosis that a colleague has saved as another kind meanwhile is refused', async () => {
  const { record, open } = await examined();
  record.locked = false;
  record.fields = { icdid: '1' };
  open('3');
  fireEvent.press(await screen.findByText('Diagnosis dan Terapi'));
  fireEvent.press(screen.getByText('K00.0 - Anodontia'));
  fireEvent.press(await screen.findByText('K00.1 - Supernumerary teeth'));
  record.fields.rmdiagnosa = '2';
  save();
  await reads(/^Diagnosa Utama Tidak Boleh Sama dengan Diagnosa Sekunder/);
  expect(record.fields).toEqual({ icdid: '1', rmdiagnosa: '2' });
  expect(screen.getByText('K00.0 - Anodontia')).toBeOnTheScreen();
});

test.each(['', '99999'])('a save that finds record "%s" in place of its own writes nothing', async (rmid) => {
  const { record, open } = await examined();
  record.locked = false;
  open('3');
  await screen.findByLabelText('Gigi 18');
  const body = { data: { qKlTraRekMedGigiPasienDetail: { status: 1, data: [{ rmid }] } } };
  office.trouble({ match: 'qKlTraRekMedGigiPasienDetail', does: 'answer', body });
  fireEvent.press(screen.getByText('Simpan'));
  expect(await screen.findByText('Telah terjadi kesalahan. Silakan coba lagi.', {}, { timeout: 20_000 })).toBeOnTheScreen();
  expect(office.bodies('mKlTraRekMedGigi')).toEqual([]);
});
