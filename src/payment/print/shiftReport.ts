import dayjs, { type Dayjs } from 'dayjs';

import { readAmount } from '#/core/format/numbers';
import type { Numeric } from '#/sale/types';

type Text = string | null | undefined;
type Amount = Numeric | null | undefined;

export type Letterhead = {
  kl_nama?: Text;
  kl_no_reg?: Text;
  kl_alamat?: Text;
  kl_kota?: Text;
  kl_tlp?: Text;
  kl_email?: Text;
  kl_website?: Text;
};

type ShiftSale = { pjtanggal?: Text; pjnofaktur?: Text; pasnama?: Text; grand?: Amount };
type ShiftDebtPayment = { piudotanggal?: Text; pjnofaktur?: Text; pasnama?: Text; piudobayar?: Amount };
type ShiftReturn = {
  retpjotanggal?: Text;
  pjnofaktur?: Text;
  pjdnama?: Text;
  retdpjototal?: Amount;
  /** Percent. */
  retpjodiskon?: Amount;
  /** Percent. */
  retpjopajak?: Amount;
};

type Rows<T> = readonly (T | null)[] | null | undefined;

/** The transactions of a shift, as the server lists them. */
export type ShiftTransactions = {
  datapenjualan?: Rows<ShiftSale>;
  datapiutang?: Rows<ShiftDebtPayment>;
  dataretur?: Rows<ShiftReturn>;
  dataqris?: Rows<ShiftSale>;
};

/** The figures of a closed shift, from the screen that closed it. */
export type ShiftFigures = {
  /** Who closes it, and who takes over. */
  nama_lengkap: string;
  username: string;
  shfawal: number;
  totaltransaksi: number;
  shfakhir: number;
  catatan: string;
};

/** What the printout of a shift is made from. */
export type ShiftReport = {
  strukidentitas: Letterhead;
  strukdetail: ShiftFigures & {
    shfbuka: Text;
    shftutup: Text;
    jumlahtotal: number;
    selisih: number;
    kl_kota: Text;
    /** When the report was drawn. */
    curdate: Dayjs;
    datapj?: ShiftSale[];
    totalpj?: number;
    datapiu?: ShiftDebtPayment[];
    totalpiu?: number;
    dataret?: ShiftReturn[];
    datapjqris?: ShiftSale[];
    totalpjqris?: number;
  };
};

const filled = <T>(rows: Rows<T>): T[] => (rows ?? []).filter((row): row is T => row !== null);
const sum = <T>(rows: T[], amount: (row: T) => Amount): number => rows.reduce((total, row) => total + readAmount(amount(row)), 0);

export function shiftReport(
  letterhead: Letterhead,
  view: { shfbuka?: Text; shftutup?: Text; username1?: Text },
  figures: ShiftFigures,
  transactions?: ShiftTransactions,
): ShiftReport {
  const jumlahtotal = figures.shfawal + figures.totaltransaksi;
  const strukdetail = {
    ...figures,
    username: view.username1 || figures.username,
    shfbuka: view.shfbuka,
    shftutup: view.shftutup,
    jumlahtotal,
    selisih: figures.shfakhir - jumlahtotal,
    kl_kota: letterhead.kl_kota,
    curdate: dayjs(),
  };
  if (!transactions) return { strukidentitas: letterhead, strukdetail };
  const datapj = filled(transactions.datapenjualan);
  const datapiu = filled(transactions.datapiutang);
  const datapjqris = filled(transactions.dataqris);
  return {
    strukidentitas: letterhead,
    strukdetail: {
      ...strukdetail,
      datapj,
      totalpj: sum(datapj, (row) => row.grand),
      datapiu,
      totalpiu: sum(datapiu, (row) => row.piudobayar),
      dataret: filled(transactions.dataretur),
      datapjqris,
      totalpjqris: sum(datapjqris, (row) => row.grand),
    },
  };
}

/** What a returned line pays back: less its discount, with the tax on the rest. */
function returnAmount({ retdpjototal, retpjodiskon, retpjopajak }: ShiftReturn): number {
  const net = readAmount(retdpjototal) * (1 - readAmount(retpjodiskon) / 100);
  return net + (net * readAmount(retpjopajak)) / 100;
}

export type ShiftSection = {
  title: string;
  heads: [string, string, string, string];
  rows: { date: Text; invoice: Text; name: Text; amount: Amount }[];
  total: number;
};

/** The lists of a detailed report; one without rows is left out. */
export function shiftSections({ strukdetail: detail }: ShiftReport): ShiftSection[] {
  const sales = (rows: ShiftSale[] = []) =>
    rows.map((row) => ({ date: row.pjtanggal, invoice: row.pjnofaktur, name: row.pasnama, amount: row.grand }));
  const returns = (detail.dataret ?? []).map((row) => ({
    date: row.retpjotanggal,
    invoice: row.pjnofaktur,
    name: row.pjdnama,
    amount: returnAmount(row),
  }));
  const payments = (detail.datapiu ?? []).map((row) => ({
    date: row.piudotanggal,
    invoice: row.pjnofaktur,
    name: row.pasnama,
    amount: row.piudobayar,
  }));
  const section = (title: string, rows: ShiftSection['rows'], total = 0, third = 'Pasien'): ShiftSection => ({
    title,
    heads: ['Tanggal', 'Faktur', third, 'Total'],
    rows,
    total,
  });
  return [
    section('TRANSAKSI PENJUALAN APOTEK', sales(detail.datapj), detail.totalpj),
    section('TRANSAKSI PEMBAYARAN PIUTANG', payments, detail.totalpiu),
    section(
      'TRANSAKSI RETUR PENJUALAN',
      returns,
      sum(returns, (row) => row.amount),
      'Obat',
    ),
    section('TRANSAKSI PENJUALAN QRIS', sales(detail.datapjqris), detail.totalpjqris),
  ].filter((one) => one.rows.length);
}

/** 20 December 2026 */
export const reportDate = (date: Dayjs): string => date.locale('en').format('DD MMMM YYYY');
