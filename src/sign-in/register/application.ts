/*
 * Defines the registration form, the checks on it and the shape in which it is sent. The screen
 * starts from `emptyForm`; on sending, `complaint` walks through `rules` and gives the first
 * message that applies. `applicationOf` checks nothing itself: it turns the form and the names of
 * its stored scans into a record and a mail.
 */
import { empty, escapeHtml, isValidUsername } from '#/core/format/text';
import { nowhere } from '#/core/regions/RegionFields';
import { site } from '#/core/stage/config';

/**
 * An empty `uri` stands for no picture; the upload rules test that and not the name.
 */
export type Scan = { name: string; uri: string };

/**
 * The three scan fields start with this one object, so a pick has to replace it and must not write
 * into it.
 */
const scan: Scan = { name: '', uri: '' };

/** What a doctor tells to get an account. */
export const emptyForm = {
  nama_lengkap: '',
  spesialisasi: '',
  nowa: '',
  alamat: '',
  ...nowhere,
  email: '',
  username: '',
  password: '',
  confirm_password: '',
  noktp: '',
  nostr: '',
  nosip: '',
  fileKtp: scan,
  fileStr: scan,
  fileSip: scan,
  agree: false,
};

/**
 * Derived from the value, so a field added to `emptyForm` joins the type at once, and a text field
 * also becomes a name that `fields` accepts.
 */
export type Form = typeof emptyForm;

/**
 * The order counts, since only the first broken rule is told; it follows the pages from top to
 * bottom. 'dr' stops at the length rule, while '1dokter' is long enough and fails the next one
 * because it begins with a digit. `empty` also takes a lone blank or '0' for nothing.
 */
const rules: [broken: (form: Form) => boolean, message: string][] = [
  [({ nama_lengkap }) => empty(nama_lengkap), 'Nama Lengkap harus diisi'],
  [({ spesialisasi }) => empty(spesialisasi), 'Spesialisasi harus diisi'],
  [({ nowa }) => empty(nowa), 'No WA harus diisi'],
  [({ alamat }) => empty(alamat), 'Alamat harus diisi'],
  [({ kecamatan }) => !kecamatan.id, 'Provinsi, Kota, dan Kecamatan harus diisi'],
  [({ email }) => empty(email), 'Email harus diisi'],
  [({ username }) => empty(username) || username.length < 3, 'Username harus diisi minimal 3 karakter'],
  [
    ({ username }) => !isValidUsername(username),
    'Username harus terdiri atas angka dan huruf dan diawali huruf, tidak boleh mengandung special karakter kecuali underscore ( _ )',
  ],
  [({ password }) => empty(password), 'Password harus diisi'],
  [({ password, confirm_password }) => password !== confirm_password, 'Konfirmasi Password harus sama dengan Password'],
  [({ noktp }) => empty(noktp), 'Nomor KTP harus diisi'],
  [({ nostr }) => empty(nostr), 'Nomor STR harus diisi'],
  [({ nosip }) => empty(nosip), 'Nomor SIP harus diisi'],
  [({ fileKtp }) => !fileKtp.uri, 'Upload Scan KTP harus diisi'],
  [({ fileStr }) => !fileStr.uri, 'Upload Scan STR harus diisi'],
  [({ fileSip }) => !fileSip.uri, 'Upload Scan SIP harus diisi'],
  [({ agree }) => !agree, 'Anda harus menyetujui Syarat dan Ketentuan beserta Kebijakan Privasi'],
];

/** The first thing that is missing or wrong. */
export const complaint = (form: Form): string | undefined => rules.find(([broken]) => broken(form))?.[1];

/** The application as the back office takes it, with the notice that it mails to the support desk. `scans`: the names of the stored pictures. */
export function applicationOf(form: Form, scans: { ktp: string; str: string; sip: string }) {
  const { nama_lengkap, username, spesialisasi, nostr, nosip, nowa, alamat, kota } = form;
  // Each pair becomes one line of the mail with its own break in front, so the parts can be joined
  // without a separator. The values are what the doctor typed and are escaped, so that a '<' in an
  // address shows as text instead of opening a tag.
  const lines = [
    ['Nama Dokter  : ', nama_lengkap],
    ['Username  : ', username],
    ['Spesialisasi : Spesialis ', spesialisasi],
    ['Nomor STR    : ', nostr],
    ['Nomor SIP    : ', nosip],
    ['Nomor WA     : ', nowa],
    ['Alamat       : ', alamat],
    ['Kota         : ', kota.nama],
  ].map(([label, value = '']) => `<br>${label}${escapeHtml(value)}`);
  // Regions go in by id, while the mail gives the city by name. The scan names arrive without an
  // ending: 'drsari_ktp_' and its time stamp get '.jpeg' here.
  const model = {
    password_hash: form.password,
    username,
    nama_lengkap,
    email: form.email,
    // the back office keeps specialty and STR number in fields of other names
    ket_suspend: spesialisasi,
    user_noktp: form.noktp,
    user_nosip: nosip,
    keterangan: nostr,
    user_ktp: `${scans.ktp}.jpeg`,
    user_str: `${scans.str}.jpeg`,
    user_sip: `${scans.sip}.jpeg`,
    alamat2: alamat,
    klprovinsi: form.provinsi.id,
    klkota: kota.id,
    klkecamatan: form.kecamatan.id,
    user_wa: nowa,
  };
  const email2 = {
    setFrom: site.supportEmail,
    setTo: [site.supportEmail],
    setSubject: 'Registrasi Dokter Ravika',
    setHtmlBody: [
      'Halo RAVIKA,<br>',
      'Ada Dokter yang melakukan Registrasi Portal Referral Dokter : ',
      ...lines,
      '<br>Silakan di aktivasi melalui menu "Portal Referral Dokter -&gt; Konfirmasi Dokter"',
    ].join(''),
  };
  return { model, email2 };
}
