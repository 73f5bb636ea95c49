import type { RouteName } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import type { IconFamily } from '#/core/ui/Icon';

/** Who the menu is for: texts of the session, and what the back office allows the outlet. */
export type MenuUser = Record<
  'appid' | 'reg' | 'uid' | 'username' | 'domain' | 'kl_id' | 'app_jenis' | 'gr_id' | 'dokid' | 'lvl' | 'aksesMenu' | 'dataDokterPG',
  string
> & {
  /** May order trainers. */
  isWhiteList: boolean;
  /** Sells and buys by batch. */
  customPenjualanbatch: boolean;
  /** Keeps dental records. */
  customRekamMedisGigi: boolean;
};

export type MenuIcon = { iconname: string; icontype: IconFamily };
const family =
  (icontype: IconFamily) =>
  (iconname: string): MenuIcon => ({ iconname, icontype });
export const fa = family('FontAwesome');
export const fa5 = family('FontAwesome5');
const mci = family('MaterialCommunityIcons');
export const entypo = family('Entypo');
export const foundation = family('Foundation');
const evil = family('EvilIcons');

/** The lists that the sections of the menu are made of. */
export type List =
  | 'registration'
  | 'clinic'
  | 'clinicCashier'
  | 'transactions'
  | 'utilities'
  | 'reports'
  | 'finance'
  | 'buyOnline'
  | 'master'
  | 'purchase'
  | 'sales'
  | 'stock'
  | 'statistics'
  | 'ordersOnline'
  | 'store'
  | 'items'
  | 'kpi'
  | 'attendance'
  | 'payroll'
  | 'trainer'
  | 'system';

export type Entry = {
  /** The menu paths (or a menu code) that a user needs one of. */
  rights: string[];
  list: List;
  position: number;
  /** The back office's own name of the right, unless told. */
  label?: string;
  icon: MenuIcon;
  route: RouteName;
  /** The page's address, with places for values of the user: `kpi/laporan/<uid>`. */
  page?: { base: 'serverReactPbf' | 'serverReactMob'; address: string; title?: string };
  needs?: (user: MenuUser) => boolean;
};

export const isWholesaler = ({ app_jenis }: MenuUser): boolean => isOutlet(app_jenis, 'wholesaler');
const isOther = (user: MenuUser) => !isWholesaler(user);
const buysByBatch = ({ customPenjualanbatch, app_jenis }: MenuUser) => customPenjualanbatch && !isOutlet(app_jenis, 'drugstore');

const native =
  (list: List) =>
  (position: number, rights: string, label: string | undefined, route: RouteName, icon: MenuIcon, needs?: Entry['needs']): Entry => ({
    rights: rights.split(' '),
    list,
    position,
    label,
    route,
    icon,
    needs,
  });

/** An address that begins with its query, or is empty, has the path of the right itself. */
const page =
  (base: 'serverReactPbf' | 'serverReactMob', list: List, needs?: Entry['needs']) =>
  (position: number, rights: string, address: string, icon: MenuIcon, label?: string, title?: string): Entry => {
    const path = address === '' || address.startsWith('?') ? rights.slice(1) : '';
    return { ...native(list)(position, rights, label, 'screenWebView', icon, needs), page: { base, address: path + address, title } };
  };

const registration = native('registration');
const clinic = native('clinic');
const clinicCashier = native('clinicCashier');
const transactions = native('transactions');
const utilities = native('utilities');
const reports = native('reports');
const finance = native('finance');
const purchase = native('purchase');
const sales = native('sales');
const stock = native('stock');
const ordersOnline = native('ordersOnline');
const store = native('store');
const items = native('items');

const refusals = '?a=<appid>&reg=<reg>&username=<username>&uid=<uid>&edit=null';

/** A right opens these by its path. */
export const entries: Entry[] = [
  registration(0, '/laporan-master-pasien', 'Laporan Registrasi Pasien', 'menuKlregistrasipasien', fa('bar-chart')),
  registration(1, '/laporan-transaksi-kunjungan', 'Laporan Kunjungan Pasien', 'menuKllapkunjunganpasien', fa('bar-chart')),
  clinic(
    0,
    '/pemeriksaan-utama-gigi-mob',
    'Pemeriksaan Utama Gigi',
    'menuRekamMedisGigiIndex',
    fa5('tooth'),
    (user) => user.customRekamMedisGigi,
  ),
  clinic(1, '/janji', 'Laporan Janji Dengan Dokter', 'menuKllapjanjidengandokter', fa('bar-chart')),
  clinicCashier(0, '/kln-piutang', 'Laporan Piutang Klinik', 'menuKllappiutangobat', fa('bar-chart')),
  clinicCashier(1, '/kl-lap-pembayarankasir-v2', 'Laporan Pembayaran Kasir', 'menuKllappembayarankasir', fa('bar-chart')),
  clinicCashier(2, '/laporan-penjualan-obat-klinik', 'Laporan Penjualan Obat Klinik', 'menuKllappenjualanobat', fa('bar-chart')),
  clinicCashier(3, '/laporan-tagihan-jaminan-pasien', 'Laporan Tagihan Jaminan', 'menuKllaptagihanjaminan', fa('bar-chart')),
  clinicCashier(
    4,
    '/laporan-pendapatan-petugas-medis',
    'Laporan Pendapatan Petugas Medis',
    'menuKllappendapatanpetugasmedis',
    fa('bar-chart'),
  ),

  transactions(0, '/pembelian-obat', 'Pembelian Obat', 'menuPembelianObat', fa5('dolly'), buysByBatch),
  transactions(1, '/apt-tra-verifikasi-pembelian', 'Verifikasi Pembelian', 'menuVerifikasiPembelian', fa5('tasks'), buysByBatch),
  transactions(2, '/penjualan-obat /penjualan-obat-v2 /penjualan-obat-v4', 'Penjualan Obat', 'menuTransPenjualanObat', fa('shopping-cart')),
  transactions(3, '/gantishift', 'Buka/Tutup Shift', 'menuGantishift', mci('clock-outline'), isOther),
  page('serverReactPbf', 'transactions')(4, '/penolakan-obat', refusals, fa('medkit'), 'Penolakan Obat'),
  utilities(0, '/stokopname', 'Stok Opname', 'menuStokopnamebatch', fa5('sync')),
  utilities(1, '/stokopnamekonsinyasi', 'Stok Opname Konsinyasi', 'menuStokOpnamekonsinyasibatch', fa5('sync-alt')),

  reports(0, '/laporan-transaksi-pembelian-obat', 'Laporan Pembelian', 'menuLapPembelian', fa5('shopping-bag')),
  reports(1, '/laporan-transaksi-bayar-hutang', 'Laporan Hutang Obat', 'menuLapHutang', foundation('clipboard-pencil')),
  reports(2, '/laporan-penjualan-obat', 'Laporan Penjualan Obat', 'menuLapPenjualan', entypo('line-graph')),
  reports(3, '/laporan-piutang-obat', 'Laporan Piutang Obat', 'menuLapPiutang', entypo('credit-card')),
  reports(4, '/obathabis', 'Laporan Obat Stok Habis', 'menuLapstokHabis', entypo('warning')),
  reports(5, '/obatexpired', 'Laporan Obat Expired', 'menuLapObatExpired', fa('calendar')),
  reports(6, '/lap-obatlaris', 'Laporan Obat Terlaris', 'menuObatTerlaris', evil('star'), isOther),
  reports(7, '/laporan-stokopname', 'Laporan Stok Opname', 'menuLapStokOpname', entypo('shield')),
  reports(8, '/lap-stok', 'Laporan Stok Obat', 'menuLapStokObat', fa('medkit')),
  reports(9, '/laporan-gantishift', 'Laporan Pergantian Shift', 'menuLapgantishift', mci('clock-outline')),
  page('serverReactPbf', 'reports')(10, '/ap-lap-penolakan-obat', refusals, fa('medkit'), 'Laporan Penolakan Obat'),
  finance(0, '/laporan-neraca-normal', 'Laporan Neraca Umum', 'menuLapKeuanganNeraca', fa('bar-chart')),
  finance(1, '/laporan-laba-rugi', 'Laporan Laba (Rugi)', 'menuLapKeuanganLabaRugi', fa('line-chart')),
  native('buyOnline')(0, '/pbf-lap-pesanan-obat', undefined, 'menuLaporanPesananPbf', fa('file-pdf-o')),

  purchase(0, '/laporan-transaksi-pembelian-obat-batch', 'Laporan Pembelian', 'menuLapPembelianPbf', fa('bar-chart')),
  purchase(1, '/laporan-transaksi-retur-obat-batch', 'Laporan Retur Pembelian', 'menuLapReturPembelianPbf', fa('bar-chart')),
  purchase(2, '/pbf-tagihan-hutang', 'Laporan Tagihan Hutang', 'menuLapTagihanHutangPbf', fa5('money-bill-wave')),
  purchase(3, '/hutang-obat', 'Laporan Pembayaran Hutang', 'menuLapPembayaranHutangPbf', fa5('file-invoice-dollar')),
  sales(0, '/laporan-gantishift', undefined, 'menuLapgantishift', mci('clock-outline')),
  sales(1, '/pbf-laporan-penjualan-batch', undefined, 'menuLapPenjualanPBF', entypo('line-graph')),
  sales(2, '/pbf-laporan-retur-penjualan-batch', undefined, 'menuLapReturPenjualanPBF', fa5('cart-arrow-down')),
  sales(3, '/pbf-tagihan-piutang', undefined, 'menuLapTagihanPiutang', fa5('money-bill-wave')),
  sales(4, '/laporan-piutang-obat', undefined, 'menuLapPembayaranPiutangPBF', fa5('file-invoice-dollar')),
  stock(0, '/lap-stok-batch', 'Laporan Stok Obat', 'menuLapStokObatPbf', fa('medkit')),
  stock(1, '/obathabis-batch', 'Laporan Obat Habis', 'menuLapstokHabisPbf', entypo('warning')),
  stock(2, '/obatexpired-batch', 'Laporan Obat Expired', 'menuLapObatExpiredPbf', fa('calendar')),
  stock(3, '/laporan-stokopname-batch', 'Laporan Stok Opname', 'menuLapStokOpnamePbf', entypo('shield')),
  native('statistics')(1, '/lap-obatlaris', 'Laporan Obat Terlaris', 'menuObatTerlarisPbf', evil('star'), isWholesaler),
  ordersOnline(0, '/pbf-kirim-pesanan-online-mobile', 'Pengiriman Pesanan Online', 'menuAntarPBF', fa('paper-plane')),
  ordersOnline(1, '/pbf-lap-pesanan-online', undefined, 'menuLaporanPesananPbf', fa('file-pdf-o')),

  store(0, '/mob-pasro-status', undefined, 'menuStatus', fa('info')),
  store(1, '/mob-pasro-diskusi', undefined, 'menuDiskusiProduk', entypo('message')),
  store(2, '/mob-pasro-chat', undefined, 'menuChat', entypo('chat')),
  store(3, '/mob-pasro-kirim', undefined, 'menuAntar', fa('paper-plane')),
  store(4, '/mob-pasro-ulasan', undefined, 'menuUlasan', fa('reply-all')),
  store(5, '/mob-pasro-lap-order', undefined, 'menuTransPas', fa5('shopping-bag')),
  store(6, '/mob-jadwal-homecare', undefined, 'menuHomeCare', fa('user-md')),
  store(7, '/mob-jadwal-operasional', undefined, 'menuJadwalOperasional', fa('history')),
  store(8, '/mob-jadwal-libur', undefined, 'menuJadwalLibur', fa('calendar-times-o')),
  items(0, '/ubah-gambar-obat', 'Ubah Gambar Obat', 'menuDataGambarObat', fa5('images')),
  items(1, '/integrasi-data-ravika', 'Integrasi Data Ravika', 'menuDataMatchingObat', mci('swap-vertical-bold')),
  native('system')(0, '/user', 'Manajemen User', 'menuManageUser', fa('users')),
];

/** These three give way to the trainer's when a right has both such a path and such a code. */
export const yielding = ['/user', '/pbf-lap-pesanan-obat', '/pbf-lap-pesanan-online'];
const trainer = native('trainer');
/** A right opens these by its code. */
export const trainerEntries: Entry[] = [
  trainer(0, '60.01', 'Cari Trainer', 'menuOrderTrainer', mci('account-search')),
  trainer(1, '60.02', 'Laporan Order', 'menuLapOrderTrainer', fa5('chart-bar')),
];

const salesPage = page('serverReactPbf', 'sales', isWholesaler);
const masterPage = page('serverReactPbf', 'master', isWholesaler);
const kpiPage = page('serverReactMob', 'kpi');
const attendancePage = page('serverReactMob', 'attendance');
const here = '?a=<appid>&uid=<uid>';
const competitor = '?a=<appid>&reg=<reg>&klid=<kl_id>&uid=<uid>&kunid=null';
const verification = '?a=<appid>&uid=<uid>&reg=<reg>';

/** The wholesalers' pages and those for the staff; a right opens them whatever else it opens. */
export const pageEntries: Entry[] = [
  salesPage(5, '/pbf-sales/pbf-pelanggan', '', entypo('credit-card')),
  salesPage(6, '/pbf-sales/pbf-tra-po-online', '', fa5('cart-plus')),
  salesPage(7, '/pbf-sales/pbf-tra-kunjungan-pel', '', fa5('users')),
  salesPage(8, '/pbf-sales/pbf-tra-produk-kompetitor', competitor, fa5('pills')),
  salesPage(9, '/pbf-sales/pbf-tra-kompetitor', competitor, fa5('industry')),
  salesPage(10, '/pbf-sales/pbf-lap-po-online', `${here}&reg=<reg>`, fa5('shopping-cart')),
  salesPage(11, '/pbf-sales/pbf-lap-kunjungan-per-sales', here, fa('bar-chart')),
  salesPage(12, '/pbf-sales/pbf-lap-kunjungan-detail', '', entypo('credit-card')),
  salesPage(13, '/pbf-sales/pbf-lap-konfirmasi-cod', '', fa5('file-invoice-dollar')),
  masterPage(0, '/pbf-jenis-pelanggan', here, entypo('credit-card')),
  masterPage(1, '/pbf-pelanggan', here, fa5('user')),
  masterPage(2, '/pbf-jenis-pelanggan', `pbf-mas-kompetitor${here}`, fa5('users'), 'Data PBF Kompetitor', 'Data PBF Kompetitor'),

  kpiPage(
    0,
    '/mob-verifikasi-kpi /mob-isi-pencapaian-kpi /mob-verifikasi-absensi /mob-absensi /ap-lap-absensi-pegawai',
    'kpi/dashboard/<uid>',
    fa5('tachometer-alt'),
    'Dashboard KPI',
    'Dashboard KPI',
  ),
  kpiPage(1, '/mob-verifikasi-kpi', `kpi/mob-verifikasi-kpi${verification}`, fa5('clipboard-check')),
  kpiPage(2, '/mob-lap-kpi', 'kpi/laporan/<uid>', fa('bar-chart')),
  attendancePage(0, '/mob-verifikasi-absensi', `absensi-pegawai/mob-verifikasi-absensi${verification}`, fa5('calendar-check')),
  attendancePage(
    1,
    '/ap-lap-absensi-pegawai',
    'absensi-pegawai/mob-lap-absensi?a=<appid>&reg=<reg>&uid=<uid>&id=<uid>&lvl=<lvl>',
    fa('bar-chart'),
  ),
  page('serverReactMob', 'payroll')(
    3,
    '/ap-lap-gaji',
    'penggajian/mob-lap-penggajian?a=<appid>&reg=<reg>&id=<uid>&domain=<domain>',
    fa('bar-chart'),
  ),
];

const isFirst = ({ lvl }: MenuUser) => lvl === '1';
/** Those that no right is asked for. */
export const freeEntries: Entry[] = [
  native('system')(1, '', 'Pengaturan Bank', 'menuBank', fa('bank'), isFirst),
  page('serverReactMob', 'system', isFirst)(
    2,
    '',
    'hapus-akun?domain=<domain>&username=<username>',
    fa5('user-times'),
    'Hapus Akun',
    'Hapus Akun Ravika',
  ),
  store(10, '', 'Pengaturan Notifikasi', 'menuPengaturanNotifikasiOrder', fa('volume-up'), (user) => isFirst(user) && isOther(user)),
];
