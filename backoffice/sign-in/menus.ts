import type { User } from '@backoffice/world/people';

/**
 * The menus of the back office, in groups: code and name, for which kinds of outlet (p pharmacy, c clinic, w wholesaler),
 * and each menu's code, address and name. Owners and administrators have them all, others only those with a star.
 */
const groups = `
10 Transaksi (pc)
  10.1 /penjualan-obat * Penjualan Obat
  10.2 /gantishift * Buka/Tutup Shift
  10.3 /pembelian-obat Pembelian Obat
  10.4 /apt-tra-verifikasi-pembelian Verifikasi Pembelian
  10.5 /penolakan-obat * Penolakan Obat
11 Utilitas Apotek (pc)
  11.1 /stokopname Stok Opname
  11.2 /stokopnamekonsinyasi Stok Opname Konsinyasi
  11.3 /ubah-gambar-obat Ubah Gambar Obat
  11.4 /integrasi-data-ravika Integrasi Data Ravika
  11.5 /hutang-obat Hutang Obat
  11.6 /piutang-obat Piutang Obat
12 Laporan Transaksi Apotek (pc)
  12.1 /laporan-transaksi-pembelian-obat Laporan Pembelian Obat
  12.2 /laporan-transaksi-bayar-hutang Laporan Hutang Obat
  12.3 /laporan-penjualan-obat Laporan Penjualan Obat
  12.4 /laporan-piutang-obat Laporan Piutang Obat
  12.5 /obathabis * Laporan Obat Habis
  12.6 /obatexpired * Laporan Obat Expired
  12.7 /lap-obatlaris Laporan Obat Terlaris
  12.8 /laporan-stokopname Laporan Stok Opname
  12.9 /lap-stok * Laporan Stok Obat
  12.10 /laporan-gantishift * Laporan Pergantian Shift
  12.11 /ap-lap-penolakan-obat Laporan Penolakan Obat
  12.12 /laporan-super-pareto Laporan Super Pareto
  12.13 /lap-stoklengkap Laporan Nilai Stok
  12.14 /laporan-pareto-pasien Laporan Pareto Pasien
13 Keuangan (pcw)
  13.1 /laporan-neraca-normal Laporan Neraca Umum
  13.2 /laporan-laba-rugi Laporan Laba Rugi
14 Laporan Master Apotek (pc)
  14.1 /laporan-master-pasien-apotik Laporan Master Pasien
20 Pendaftaran Klinik (c)
  20.1 /laporan-master-pasien Laporan Registrasi Pasien
  20.2 /laporan-transaksi-kunjungan Laporan Kunjungan Pasien
21 Pelayanan Klinik (c)
  21.1 /pemeriksaan-utama-gigi-mob * Pemeriksaan Utama Gigi
  21.2 /janji * Janji Dengan Dokter
22 Billing Kasir (c)
  22.1 /kln-piutang Laporan Piutang Klinik
  22.2 /kl-lap-pembayarankasir-v2 * Laporan Pembayaran Kasir
  22.3 /laporan-penjualan-obat-klinik Laporan Penjualan Obat Klinik
  22.4 /laporan-tagihan-jaminan-pasien Laporan Tagihan Jaminan
  22.5 /laporan-pendapatan-petugas-medis Laporan Pendapatan Petugas Medis
30 Master Data (w)
  30.1 /pbf-jenis-pelanggan Jenis Pelanggan
  30.2 /pbf-pelanggan Data Pelanggan
  30.3 /pbf-laporan-pelanggan Laporan Pelanggan
31 Purchase (w)
  31.1 /laporan-transaksi-pembelian-obat-batch Laporan Pembelian
  31.2 /laporan-transaksi-retur-obat-batch Laporan Retur Pembelian
  31.3 /pbf-tagihan-hutang Laporan Tagihan Hutang
  31.4 /hutang-obat Laporan Pembayaran Hutang
32 Sales (w)
  32.1 /laporan-gantishift Laporan Pergantian Shift
  32.2 /pbf-laporan-penjualan-batch Laporan Penjualan
  32.3 /pbf-laporan-retur-penjualan-batch Laporan Retur Penjualan
  32.4 /pbf-tagihan-piutang Laporan Tagihan Piutang
  32.5 /laporan-piutang-obat Laporan Pembayaran Piutang
  32.6 /pbf-sales/pbf-pelanggan * Pelanggan Sales
  32.7 /pbf-sales/pbf-tra-po-online * PO Online
  32.8 /pbf-sales/pbf-tra-kunjungan-pel * Kunjungan Pelanggan
  32.9 /pbf-sales/pbf-tra-produk-kompetitor * Produk Kompetitor
  32.10 /pbf-sales/pbf-tra-kompetitor * Kompetitor
  32.11 /pbf-sales/pbf-lap-po-online Laporan PO Online
  32.12 /pbf-sales/pbf-lap-kunjungan-per-sales Laporan Kunjungan per Sales
  32.13 /pbf-sales/pbf-lap-kunjungan-detail Laporan Detail Kunjungan
  32.14 /pbf-sales/pbf-lap-konfirmasi-cod Laporan Konfirmasi COD
  32.15 /pbf-laporan-pareto-pasien Laporan Pareto Pelanggan
33 Stok PBF (w)
  33.1 /lap-stok-batch * Laporan Stok Obat
  33.2 /obathabis-batch * Laporan Obat Habis
  33.3 /obatexpired-batch * Laporan Obat Expired
  33.4 /laporan-stokopname-batch Laporan Stok Opname
  33.5 /lap-obatlaris Laporan Obat Terlaris
  33.6 /lap-stoklengkap-batch Laporan Nilai Stok
  33.7 /laporan-super-pareto Laporan Super Pareto
34 Pesanan Online PBF (w)
  34.1 /pbf-kirim-pesanan-online-mobile * Pengiriman Pesanan Online
  34.2 /pbf-lap-pesanan-online * Laporan Pesanan Online
40 Pesan Obat Online (pc)
  40.1 /pbf-lap-pesanan-obat Laporan Pesanan Obat
54 Manajemen Order Online (pc)
  54.1 /mob-pasro-status Status Toko
  54.2 /mob-pasro-diskusi Diskusi Produk
  54.3 /mob-pasro-chat * Tanya Pasien
  54.4 /mob-pasro-kirim * Pengiriman Obat
  54.5 /mob-pasro-ulasan Ulasan
  54.6 /mob-pasro-lap-order * Data Order Online
  54.7 /mob-jadwal-homecare Jadwal Home Care
  54.8 /mob-jadwal-operasional Jadwal Operasional
  54.9 /mob-jadwal-libur Jadwal Libur
56 Kepegawaian (pcw)
  56.1 /mob-verifikasi-kpi Verifikasi KPI
  56.2 /mob-lap-kpi Laporan KPI
  56.3 /mob-verifikasi-absensi Verifikasi Absensi
  56.4 /mob-absensi * Absensi
  56.5 /ap-lap-absensi-pegawai Laporan Absensi Pegawai
  56.6 /ap-lap-gaji Laporan Gaji
60 Trainer (pc)
  60.01 /mob-cari-trainer Cari Trainer
  60.02 /mob-lap-order-trainer Laporan Order Trainer
90 Sistem (pcw)
  90.1 /user Manajemen User`;

type Menu = { mn_id: number; mn_kode: string; mn_url: string; mn_nama: string };

const kindOf: Record<string, string> = { 1: 'p', 2: 'c', 3: 'c', 12: 'w' };

/** What a user group may open at a kind of outlet. */
export function menuRights({ gr_id, app_jenis }: { gr_id: User['gr_id']; app_jenis: string }) {
  const all = ['0', '1', '2'].includes(gr_id);
  const Items: { mn_kode: string; mn_nama: string }[] = [];
  const Items1: Menu[] = [];
  for (const text of groups.trim().split(/\n(?=\d)/)) {
    const [head = '', ...rows] = text.split('\n');
    const [, mn_kode = '', mn_nama = '', kinds = ''] = /^(\d+) (.*) \((\w+)\)$/.exec(head) ?? [];
    if (!kinds.includes(kindOf[app_jenis] ?? '?')) continue;
    const menus = rows.flatMap((row): Menu[] => {
      const [, code = '', mn_url = '', star, name = ''] = /^ +(\S+) (\S+) (\* )?(.*)$/.exec(row) ?? [];
      return all || star ? [{ mn_id: Number(code.replace('.', '')), mn_kode: code, mn_url, mn_nama: name }] : [];
    });
    if (menus.length) Items.push({ mn_kode, mn_nama });
    Items1.push(...menus);
  }
  return { gak: false, Items, Items1, menumini: Items1 };
}
