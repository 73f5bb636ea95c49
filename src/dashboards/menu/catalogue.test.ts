import { branch } from '#/core/stage/branch';

import { ListMenu } from './catalogue';
import type { MenuUser } from './entries';

const cashier: MenuUser = {
  appid: '101',
  reg: '1',
  uid: '2',
  username: 'siti & co',
  domain: 'sehat',
  kl_id: '11',
  app_jenis: '1',
  gr_id: '5',
  dokid: '0',
  lvl: '2',
  aksesMenu: '[]',
  dataDokterPG: '',
  isWhiteList: false,
  customPenjualanbatch: true,
  customRekamMedisGigi: true,
};
const owner = { gr_id: '1', lvl: '1' };
const wholesaler = { app_jenis: '12' };
const admin = { app_jenis: '2', gr_id: '0' };

/** A right is its path; after a blank its code. Its name is its path's last part, in capitals. */
const menuOf = (user: Partial<MenuUser>, rights: string) =>
  ListMenu({
    ...cashier,
    ...user,
    aksesMenu: JSON.stringify(
      rights
        .split(', ')
        .filter(Boolean)
        .map((text) => {
          const [mn_url = '', mn_kode = '1'] = text.split(' ');
          return { mn_url, mn_kode, mn_nama: mn_url.split('/').at(-1)!.toUpperCase() };
        }),
    ),
  });

/** Sections with their entries; a section that is a link stands alone. */
const shown = (user: Partial<MenuUser>, rights: string) =>
  menuOf(user, rights).map(({ mnnama, childmn }) => (childmn ? `${mnnama}: ${childmn.map((item) => item.mnnama).join(', ')}` : mnnama));

const ofOwner = ['Manajemen Order Online: Pengaturan Notifikasi', 'Sistem: Pengaturan Bank, Hapus Akun'];

test.each<[string, Partial<MenuUser>, string, string[]]>([
  ['nothing without rights', {}, '', []],
  ['an owner without rights', owner, '', ['Dashboard Dokter', ...ofOwner]],
  ['an owner of kind 11', { ...owner, app_jenis: '11' }, '/pembelian-obat', ofOwner],
  ["a wholesaler's owner", { ...owner, ...wholesaler }, '', ['Sistem: Pengaturan Bank, Hapus Akun']],
  [
    'three ways to sell are one entry',
    {},
    '/penjualan-obat, /gantishift, /penjualan-obat-v4',
    ['Transaksi: Penjualan Obat, Buka/Tutup Shift'],
  ],
  [
    'entries and sections keep their places',
    {},
    '/obatexpired, /stokopname, /laporan-transaksi-bayar-hutang, /janji',
    ['Pelayanan Klinik: Laporan Janji Dengan Dokter', 'Utilitas: Stok Opname', 'Laporan Apotek: Laporan Hutang Obat, Laporan Obat Expired'],
  ],
  [
    'buying and dental records need their features',
    { customPenjualanbatch: false, customRekamMedisGigi: false },
    '/pembelian-obat, /apt-tra-verifikasi-pembelian, /pemeriksaan-utama-gigi-mob',
    [],
  ],
  [
    'the same with them',
    {},
    '/pembelian-obat, /apt-tra-verifikasi-pembelian, /pemeriksaan-utama-gigi-mob',
    ['Pelayanan Klinik: Pemeriksaan Utama Gigi', 'Transaksi: Pembelian Obat, Verifikasi Pembelian'],
  ],
  ['best sellers of a pharmacy', {}, '/lap-obatlaris', ['Laporan Apotek: Laporan Obat Terlaris', 'Laporan Grafik']],
  ['best sellers of a wholesaler', wholesaler, '/lap-obatlaris, /gantishift', ['Laporan Statistik: Laporan Obat Terlaris']],
  [
    'reports that a wholesaler finds among the sales',
    wholesaler,
    '/laporan-gantishift, /laporan-piutang-obat, /pbf-sales/pbf-pelanggan',
    ['Sales: LAPORAN-GANTISHIFT, LAPORAN-PIUTANG-OBAT, PBF-PELANGGAN'],
  ],
  [
    "a wholesaler's customers",
    wholesaler,
    '/pbf-jenis-pelanggan, /pbf-pelanggan',
    ['Master Data: PBF-JENIS-PELANGGAN, PBF-PELANGGAN, Data PBF Kompetitor'],
  ],
  ['nobody else has them', {}, '/pbf-jenis-pelanggan, /pbf-sales/pbf-pelanggan', []],
  ["a clinic's right of a wholesaler", wholesaler, '/janji', ['Pelayanan Klinik: Laporan Janji Dengan Dokter']],
  ['gives way to the finance reports', wholesaler, '/janji, /laporan-laba-rugi', ['Laporan Keuangan: Laporan Laba (Rugi)']],
  [
    "a wholesaler's orders and items",
    wholesaler,
    '/ubah-gambar-obat, /pbf-kirim-pesanan-online-mobile',
    ['Pesanan Online: Pengiriman Pesanan Online', 'Data Obat: Ubah Gambar Obat'],
  ],
  ['only the attendance of the staff', {}, '/mob-absensi', ['KPI (Key Performance Indicator): Dashboard KPI']],
  ['trainers need the first level', {}, '/x 60.01, /y 60.02', []],
  ['or the white list', { isWhiteList: true }, '/x 60.01, /user 60.02', ['Trainer: Cari Trainer, Laporan Order']],
  [
    "a path before a trainer's code",
    { isWhiteList: true },
    '/stokopname 60.01, /user',
    ['Utilitas: Stok Opname', 'Sistem: Manajemen User'],
  ],
  ['an administrator', admin, '', ['Dashboard Dokter', 'Manajemen Pasien: Jadwal Home Care']],
  [
    'an administrator with the online store',
    admin,
    '/mob-pasro-diskusi, /mob-pasro-status',
    [
      'Dashboard Dokter',
      'Manajemen Pasien: MOB-PASRO-STATUS, Jadwal Home Care',
      'Manajemen Order Online: MOB-PASRO-STATUS, MOB-PASRO-DISKUSI',
    ],
  ],
  [
    'a damaged record of the linked doctor takes away the schedule only',
    { ...admin, dataDokterPG: '{"dokid":' },
    '/mob-pasro-status',
    ['Dashboard Dokter', 'Manajemen Pasien: MOB-PASRO-STATUS', 'Manajemen Order Online: MOB-PASRO-STATUS'],
  ],
  ['a doctor', { dokid: '7' }, '', ['Dashboard Dokter']],
])('%s', (_, user, rights, menu) => {
  expect(shown(user, rights)).toEqual(menu);
});

test.each<[string, Partial<MenuUser>, string]>([
  ['/ap-lap-penolakan-obat', {}, 'ap-lap-penolakan-obat?a=101&reg=1&username=siti%20%26%20co&uid=2&edit=null'],
  ['/pbf-sales/pbf-tra-kompetitor', wholesaler, 'pbf-sales/pbf-tra-kompetitor?a=101&reg=1&klid=11&uid=2&kunid=null'],
  ['/pbf-sales/pbf-lap-konfirmasi-cod', wholesaler, 'pbf-sales/pbf-lap-konfirmasi-cod'],
  ['/mob-lap-kpi', {}, 'kpi/laporan/2'],
  ['/ap-lap-gaji', {}, 'penggajian/mob-lap-penggajian?a=101&reg=1&id=2&domain=sehat'],
])('the page of %s knows the user', (right, user, address) => {
  const [item] = menuOf(user, right)[0]!.childmn!;
  expect(item).toMatchObject({ mnroute: 'screenWebView', params: { useHeader: false, useBackHandler: true } });
  expect([branch.serverReactPbf + address, branch.serverReactMob + address]).toContain(item!.params!.url);
});

test('the home care schedule is that of the doctor who is signed in', () => {
  const doctor = { dokid: 7, pgdokid: 8, doknama: 'dr. Ratna', dokspesialis: 'Anak', doknostr: '1', dokfoto: '' };
  const schedule = (dataDokterPG: string) => menuOf({ ...admin, dataDokterPG }, '')[1]!.childmn![0];
  expect(schedule(JSON.stringify({ ...doctor, other: 1 }))).toMatchObject({
    stack: 'menuHomeCare',
    mnroute: 'detailJadwalHomeCare',
    params: doctor,
  });
  for (const none of ['', 'null']) expect(schedule(none)!.params).toEqual({ pgdokid: 0 });
});
