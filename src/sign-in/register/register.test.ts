/*
 * Tests the sign-up without its screens: first `complaint` with variations of a complete form,
 * then `register` against a test office that can be told to lose a request, give a set answer or
 * lose its own answer. Toasts and the alert are mocks, and the tests read from them what the
 * doctor would be told. `register` remembers an unanswered application in its module, and the last
 * test relies on that between two presses.
 */
import { testOffice } from '@backoffice/server/testOffice';
import { applications } from '@backoffice/sign-up/feature';
import { systemAlert } from '#/core/device/alert';
import { snackSuccess, snackWarning } from '#/core/ui/toast';
import { complaint, emptyForm, type Form } from '#/sign-in/register/application';
import { register } from '#/sign-in/register/register';

// pictures of these tests are data URLs
jest.mock('#/core/device/files', () => jest.requireActual('#/core/device/files.web'));

// Jest lifts these mocks above the imports, so `register` already gets the mocked functions.
jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));
jest.mock('#/core/ui/toast', () => ({ snackWarning: jest.fn(), snackSuccess: jest.fn() }));
jest.spyOn(console, 'log').mockImplementation();

const scan = { name: 'scan.jpg', uri: 'data:image/jpeg;base64,AAAA' };
/**
 * Complete and valid, so a case below can fail only by what it lays over this form.
 */
const form: Form = {
  ...emptyForm,
  nama_lengkap: 'dr. Sari Dewi',
  spesialisasi: 'Anak',
  nowa: '081234567890',
  alamat: 'Jl. Kaliurang 5',
  provinsi: { id: '34', nama: 'DI Yogyakarta' },
  kota: { id: '3404', nama: 'Kabupaten Sleman' },
  kecamatan: { id: '340401', nama: 'Depok' },
  email: 'sari@praktik.test',
  username: 'drsari',
  password: 'rahasia1',
  confirm_password: 'rahasia1',
  noktp: '3404010101900001',
  nostr: 'STR-1',
  nosip: 'SIP-1',
  fileKtp: scan,
  fileStr: scan,
  fileSip: scan,
  agree: true,
};

const letters = expect.stringContaining('diawali huruf');
// Undefined in the last column means no complaint. The second case breaks two rules and expects
// the one about the address, which pins down the order of the rules.
test.each<[string, Partial<Form>, unknown]>([
  ['nothing', emptyForm, 'Nama Lengkap harus diisi'],
  ['neither address nor district', { alamat: ' ', kecamatan: emptyForm.kecamatan }, 'Alamat harus diisi'],
  ['zero as a number', { nowa: '0' }, 'No WA harus diisi'],
  ['a user name of two letters', { username: 'dr' }, 'Username harus diisi minimal 3 karakter'],
  ['a user name that begins with a digit', { username: '1dokter' }, letters],
  ['a user name with a blank', { username: 'dr sari' }, letters],
  ['a user name of three', { username: 'a_1' }, undefined],
  ['another repetition', { confirm_password: 'Rahasia1' }, 'Konfirmasi Password harus sama dengan Password'],
  ['no consent', { agree: false }, 'Anda harus menyetujui Syarat dan Ketentuan beserta Kebijakan Privasi'],
])('a form with %s', (_, part, text) => expect(complaint({ ...form, ...part })).toEqual(text));

const office = testOffice();
const refused = { status: 0, message: 'Nomor STR tidak dikenal' };
// The last column lists the expected requests in order, or undefined where they are not compared.
// No '_sip_' follows the lost '_str_', because the scans are stored one after the other and the
// first failure ends the upload.
test.each([
  [
    'a lost check',
    { match: 'check-email', does: 'lost' },
    'Terjadi kesalahan saat melakukan registrasi Dokter.',
    ['check-username', 'check-email'],
  ],
  ['a lost scan', { match: '_str_', does: 'lost' }, expect.stringContaining('[EURD]'), ['check-username', 'check-email', '_ktp_', '_str_']],
  ['a refusal', { match: 'POST /doctor/backend-data-registrasi/registrasi', does: 'answer', body: refused }, refused.message, undefined],
  [
    'an error that is no refusal',
    { match: 'POST /doctor/backend-data-registrasi/registrasi', does: 'answer', body: { status: 'error' } },
    'Terjadi kesalahan saat melakukan registrasi Dokter.',
    undefined,
  ],
] as const)('%s ends the sign-up with one message', async (_, trouble, text, steps) => {
  // Forgets the calls of earlier cases, which the exact comparison of toasts would otherwise
  // count, but keeps `console.log` silent.
  jest.clearAllMocks();
  office.trouble({ ...trouble, times: 5 });
  expect(await register(form)).toBeUndefined();
  expect(jest.mocked(snackWarning).mock.calls).toEqual([[text]]);
  expect(snackSuccess).not.toHaveBeenCalled();
  // The set folds repeated requests into one and keeps the order in which they first came.
  const sent = new Set(office.received.map(({ name }) => name).filter((name) => name.includes('registrasi')));
  if (steps) expect([...sent]).toEqual(steps.map((step) => expect.stringContaining(step)));
});

test.each([
  ['at once', 1, ['registered']],
  ['with the next press, whatever was changed by then', 2, [undefined, 'registered']],
])('an application whose answer got lost is found %s, and made once', async (_, lost, outcomes) => {
  // The office stores the application, but `register` gets no answer to it.
  const trouble = { match: 'backend-data-registrasi/registrasi', does: 'answer-lost' } as const;
  office.trouble(trouble);
  const presses = [];
  for (const press of outcomes.keys()) {
    // The second press changes only the username. The email still matches the unanswered
    // application, so `register` asks after 'drsari' and does not apply again.
    const sent = register(press ? { ...form, username: 'drsaridewi' } : form);
    if (lost === 2 && press === 0) {
      // `register` also asks check-username before it sends, so this trouble must wait until the
      // application is stored; set earlier, it could stop the sign-up at that first check. Here it
      // hits the check after the lost answer, and the first press ends with undefined.
      while (!applications(office.world).length) await new Promise((done) => setTimeout(done, 1));
      office.trouble({ match: 'check-username', does: 'lost' });
    }
    presses.push(await sent);
  }
  expect(presses).toEqual(outcomes);
  expect(applications(office.world)).toHaveLength(1);
  // The alert has to name the username that was stored, not the 'drsaridewi' of the second press.
  if (lost === 2) expect(systemAlert).toHaveBeenCalledWith('', expect.stringContaining('"drsari" sudah tersimpan'));
});
