import { tglDMY_HMS } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { align, centre, columns, emptyLine, left, line, type PrinterCommand, right, singleRule } from '#/core/printing/commands';
import { reportDate, type ShiftReport, type ShiftSection, shiftSections } from '#/payment/print/shiftReport';

const money = (value: unknown) => toCurrency(value, 2);
const labelled = columns([13, 2, 16], [left, centre, left]);
const labelledAmount = columns([13, 2, 16], [left, centre, right]);
const heads = columns([8, 8, 8, 8], [centre, centre, centre, centre]);
const cells = columns([8, 8, 8, 8], [left, left, left, right]);
const total = columns([16, 15], [left, right]);

/** The recap of a shift on 58 mm paper; a report with transactions lists them. */
export function printShift(kl_nama: string, report: ShiftReport): PrinterCommand[] {
  const { strukidentitas: outlet, strukdetail: shift } = report;
  return [
    align(centre),
    line(kl_nama),
    line(`No. Izin Praktik : ${outlet.kl_no_reg ?? ''}`),
    line(`${outlet.kl_alamat ?? ''}, ${outlet.kl_kota ?? ''}`),
    line(`Telp. ${outlet.kl_tlp ?? ''}, Website : ${outlet.kl_website ?? ''}`),
    emptyLine,
    singleRule,
    line('LAPORAN REKAP PERGANTIAN SHIFT'),
    singleRule,
    align(left),
    ...figureRows(report),
    singleRule,
    line(shift.catatan || ' '),
    singleRule,
    emptyLine,
    ...shiftSections(report).flatMap(sectionRows),
    align(centre),
    shift.kl_kota ? line(`${shift.kl_kota}, ${reportDate(shift.curdate)}`) : emptyLine,
    line('Yang Menyerahkan :'),
    emptyLine,
    emptyLine,
    emptyLine,
    line(shift.nama_lengkap || ' '),
    singleRule,
    emptyLine,
    line('Yang Menerima :'),
    emptyLine,
    emptyLine,
    emptyLine,
    line(shift.username || ' '),
    emptyLine,
    emptyLine,
    emptyLine,
  ];
}

function figureRows({ strukdetail: shift }: ShiftReport): PrinterCommand[] {
  const texts = [
    ['Nama User', shift.nama_lengkap],
    ['Jam Buka', tglDMY_HMS(shift.shfbuka)],
    ['Jam Tutup', tglDMY_HMS(shift.shftutup)],
    ['Diserahkan Kepada', shift.username],
  ] as const;
  const amounts = [
    ['Saldo Awal', shift.shfawal],
    ['Total Transaksi', shift.totaltransaksi],
    ['Jumlah Total', shift.jumlahtotal],
    ['Uang di Kasir', shift.shfakhir],
    ['Selisih', shift.selisih],
  ] as const;
  return [
    ...texts.flatMap(([label, value]) => (value ? [labelled(label, ':', value)] : [])),
    ...amounts.map(([label, value]) => labelledAmount(label, ':', money(value))),
    labelledAmount('Catatan', ':', ' '),
  ];
}

const sectionRows = (section: ShiftSection): PrinterCommand[] => [
  align(centre),
  line(section.title),
  singleRule,
  align(left),
  heads(...section.heads),
  singleRule,
  ...section.rows.map((row) =>
    cells(tglDMY_HMS(row.date) || ' ', row.invoice || ' ', row.name || ' ', row.amount == null ? ' ' : money(row.amount)),
  ),
  singleRule,
  total('GRAND TOTAL', money(section.total)),
  emptyLine,
];
