import { isTablet } from '#/core/device/info';
import type { RouteName } from '#/core/navigation/types';
import { branch } from '#/core/stage/branch';
import type { MenuItem } from '#/dashboards/menu/catalogue';
import { fa, fa5, type MenuIcon } from '#/dashboards/menu/entries';

type Entry = MenuItem & { mn_url: string };

/** Passed to the page's host; what isn't told is the host's own choice. */
type PageOptions = { useHeader?: boolean; useLoading?: boolean; siteTitle?: string };

const screen = (mnnama: string, icon: MenuIcon, mn_url: string, mnroute: RouteName): Entry => ({ ...icon, mnnama, mn_url, mnroute });

/** The places of an address are filled when it is opened: `dctid=VAL`, `/dctid`, `username=VAL`. */
const page = (
  mnnama: string,
  icon: MenuIcon,
  mn_url: string,
  path: string,
  options: PageOptions = {},
  mnroute: RouteName = 'screenWebView',
) => ({
  ...screen(mnnama, icon, mn_url, mnroute),
  params: { url: branch.serverReactDokter + path, showScrollIndicator: false, useBackHandler: true, ...options },
});

const bare = { useHeader: false, useLoading: false };
const titled = (siteTitle: string) => ({ useHeader: true, useLoading: false, siteTitle });

const care: Entry[] = [
  screen('Jadwal Praktek', fa('calendar'), '/prd-mas-jadwal-praktek', 'screenJadwalDokter'),
  page('Data Diagnosa', fa('heartbeat'), '/prd-mas-data-diagnosa', 'prd-mas-data-diagnosa?dctid=VAL', { siteTitle: 'Data Diagnosa' }),
  screen('Registrasi Pasien', fa('wheelchair'), '/prd-tra-registrasi-pasien', 'menuRegistrasiPasienDokterPribadi'),
  page('Pemeriksaan Pasien', fa('pencil-square-o'), '/prd-tra-pemeriksaan-pasien', 'prd-tra-pemeriksaan-pasien/index?dctid=VAL', {
    useHeader: false,
    siteTitle: 'Pemeriksaan Pasien',
  }),
  page(
    'Laporan Kunjungan',
    fa('list-alt'),
    '/prd-lap-kunjungan',
    'prd-lap-kunjungan-pasien?dctid=VAL',
    { siteTitle: 'Laporan Kunjungan' },
    'screenLaporanKunjungan',
  ),
  page(
    'Laporan Rekam Medis',
    fa('list-alt'),
    '/prd-lap-rekammedis',
    'prd-lap-rekammedis?dctid=VAL',
    { ...bare, siteTitle: 'Laporan Rekam Medis' },
    'screenLaporanRekammedis',
  ),
  page('Laporan Data Pasien', fa('list-alt'), '/prd-lap-pasien', 'prd-lap-pasien?dctid=VAL', titled('Laporan Data Pasien')),
  page(
    'Laporan Statistik Diagnosa',
    fa('list-alt'),
    '/prd-lap-statistik-diagnosa',
    'prd-lap-statistik-diagnosa?dctid=VAL',
    titled('Laporan Statistik Diagnosa'),
  ),
  page('Laporan Rujukan', fa('list-alt'), '/prd-lap-rujukan', 'prd-lap-rujukan?dctid=VAL', { ...bare, siteTitle: 'Laporan Rujukan' }),
];

const billing: Entry[] = [
  page('Perawatan / Tindakan', fa('stethoscope'), '/prd-mas-biaya-pemeriksaan', 'prd-mas-biaya-pemeriksaan?dctid=VAL', {
    siteTitle: 'Perawatan / Tindakan',
  }),
  page('Pembayaran Pemeriksaan', fa('money'), '/prd-tra-pembayaran', `prd-tra-pembayaran/${isTablet() ? 'web' : 'phone'}/dctid`, {
    ...bare,
    siteTitle: 'Pembayaran Pemeriksaan',
  }),
  page('Laporan Pembayaran', fa('bar-chart'), '/prd-lap-pembayaran', 'prd-lap-pembayaran?dctid=VAL', bare, 'screenLaporanPembayaran'),
  page('Pengaturan Struk', fa('gears'), '/prd-struk-setting', 'prd-struk-setting/dctid', bare),
];

const prescriptions: Entry[] = [
  page('Mitra Apotek / Klinik', fa5('handshake'), '/prd-pengajuan-dokter', 'prd-pengajuan-dokter/dctid', bare),
  page(
    'Penjualan Obat Resep',
    { icontype: 'Fontisto', iconname: 'prescription' },
    '/prd-penjualan-obat-resep',
    'prd-penjualan-obat-resep/dctid',
    bare,
  ),
  page('Laporan Resep Dokter', fa5('receipt'), '/prd-lap-resep', 'prd-lap-penjualan-obat-resep?dctid=VAL', bare),
  page('Pengaturan Cetak Resep', fa('gears'), '/pengaturan-resep', 'pengaturan-resep/dctid', bare),
];

const deletion = page('Hapus Akun', fa('user-times'), '/hapus-reg-akun', '', bare);
const system: Entry[] = [
  page('Ubah Profil', fa5('user-edit'), '/ap-user-dokter', 'ap-user-dokter/dctid', bare),
  page('Laporan Aktivitas', fa('server'), '/prd-lap-aktivitas-user', 'prd-lap-aktivitas-user/dctid', bare),
  { ...deletion, params: { ...deletion.params, url: `${branch.serverReactMob}hapus-akun?domain=dokter&username=VAL` } },
];

const pcare: Entry[] = [
  page('Pengaturan PCare', fa('gears'), '/pcare-pengaturan', 'prd-pengaturan-pcare?dctid=VAL', bare),
  page('Data Entri Pendaftaran', fa('bar-chart'), '/pcare-data-entri-pendaftaran', 'pcare-data-entri-pendaftaran/dctid', bare),
  page('Data Entri Kunjungan', fa('bar-chart'), '/pcare-data-entri-kunjungan', 'pcare-data-entri-kunjungan/dctid', bare),
  page(
    'Data Kelompok Prolanis',
    fa('bar-chart'),
    '/pcare-kelompok-prolanis',
    'pcare-kelompok-prolanis/dctid',
    titled('Data Kelompok Prolanis'),
  ),
];

const satuSehat: Entry[] = [
  page('Verifikasi Profil - KYC', fa('check-circle'), '/prd-satusehat-kyc', 'satu-sehat/kyc/dctid', titled('Verifikasi Profil - KYC')),
  page('Pengaturan Satu Sehat', fa('gears'), '/pengaturan-satu-sehat', 'pengaturan-satu-sehat?dctid=VAL', bare),
];

/** The menu of a private doctor. `names`: what the server calls an entry, by its `mn_url`. */
export function lstMenuDokter({ hasPcare, names }: { hasPcare: boolean; names: ReadonlyMap<string, string> }): MenuItem[] {
  const section = (mnnama: string, icon: MenuIcon, entries: Entry[]): MenuItem => ({
    ...icon,
    mnnama,
    mnroute: '',
    childmn: entries.map(({ mn_url, ...entry }) => ({ ...entry, mnnama: names.get(mn_url)?.trim() || entry.mnnama })),
  });
  return [
    section('Pelayanan', fa('star'), care),
    section('Billing', fa('money'), billing),
    section('Resep Dokter Online', fa5('user-md'), prescriptions),
    section('Sistem', fa('gears'), system),
    ...(hasPcare ? [section('PCare', fa('heartbeat'), pcare)] : []),
    section('SatuSehat', fa('medkit'), satuSehat),
  ];
}
