import { StyleSheet, Text, View } from 'react-native';

import { tglDMY_HMS } from '#/core/format/dates';
import { readAmount } from '#/core/format/numbers';
import { look } from '#/core/ui/look';
import { paper } from '#/payment/look';
import { reportDate, type ShiftReport, type ShiftSection, shiftSections } from '#/payment/print/shiftReport';

/** 1.250.000,00 */
export const shiftMoney = (value: unknown): string =>
  readAmount(value).toLocaleString('de-DE', { minimumFractionDigits: 2, maximumFractionDigits: 3 });

/** A shift's figures, its transactions where the report has them, and who signs. */
export const ShiftReportBody = ({ report }: { report: ShiftReport }) => {
  const { strukdetail: shift } = report;
  return (
    <>
      <Labelled label="Nama User" value={shift.nama_lengkap} />
      <Labelled label="Jam Buka" value={tglDMY_HMS(shift.shfbuka)} />
      <Labelled label="Jam Tutup" value={tglDMY_HMS(shift.shftutup)} />
      <Labelled label="Diserahkan Kepada" value={shift.username} />
      <Labelled label="Saldo Awal" amount={shift.shfawal} />
      <Labelled label="Total Transaksi" amount={shift.totaltransaksi} />
      <Labelled label="Jumlah Total" amount={shift.jumlahtotal} />
      <Labelled label="Uang di Kasir" amount={shift.shfakhir} />
      <Labelled label="Selisih" amount={shift.selisih} />
      <Labelled label="Catatan" value="" />
      <Text style={styles.note}>{shift.catatan}</Text>
      {shiftSections(report).map((section) => (
        <Section key={section.title} {...section} />
      ))}
      <Text style={styles.centred}>{`${shift.kl_kota ?? ''}, ${reportDate(shift.curdate)}`}</Text>
      <Signature title="Yang Menyerahkan :" name={shift.nama_lengkap} />
      <View style={styles.rule} />
      <Signature title="Yang Menerima :" name={shift.username} />
    </>
  );
};

const Labelled = ({ label, value, amount }: { label: string; value?: string; amount?: number }) => (
  <View style={styles.row}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.text}>{' : '}</Text>
    <Text style={[styles.text, styles.value, amount !== undefined && styles.right]}>
      {amount === undefined ? value : shiftMoney(amount)}
    </Text>
  </View>
);

const Section = ({ title, heads, rows, total }: ShiftSection) => (
  <View style={styles.section}>
    <Text style={[styles.centred, styles.bold]}>{title}</Text>
    <View style={[styles.row, styles.heads]}>
      {heads.map((head) => (
        <Text key={head} style={[styles.cell, styles.bold, head === 'Total' && styles.right]}>
          {head}
        </Text>
      ))}
    </View>
    {rows.map((row, index) => (
      <View key={index} style={styles.row}>
        <Text style={styles.cell}>{tglDMY_HMS(row.date)}</Text>
        <Text style={styles.cell}>{row.invoice}</Text>
        <Text style={styles.cell}>{row.name}</Text>
        <Text style={[styles.cell, styles.right]}>{shiftMoney(row.amount)}</Text>
      </View>
    ))}
    <View style={[styles.row, styles.heads]}>
      <Text style={[styles.text, styles.bold]}>GRAND TOTAL</Text>
      <Text style={[styles.text, styles.bold, styles.value, styles.right]}>{shiftMoney(total)}</Text>
    </View>
  </View>
);

const Signature = ({ title, name }: { title: string; name: string }) => (
  <View style={styles.signature}>
    <Text style={styles.centred}>{title}</Text>
    <Text style={[styles.centred, styles.signed]}>{name}</Text>
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 4 },
  text: paper.text,
  label: { ...paper.text, width: 132, fontWeight: 'bold' },
  value: { flex: 1 },
  right: { textAlign: 'right' },
  bold: { fontWeight: 'bold' },
  centred: { ...paper.text, textAlign: 'center' },
  note: { ...paper.text, minHeight: 48, padding: 10, borderWidth: 1, borderColor: look.edge, borderRadius: look.radius },
  section: { gap: 6, marginTop: 14 },
  heads: { paddingVertical: 6, borderTopWidth: 1, borderBottomWidth: 1, borderColor: look.muted },
  cell: { ...paper.small, flex: 1 },
  rule: { height: 1, backgroundColor: look.muted },
  signature: { gap: 60, marginVertical: 10 },
  signed: { fontWeight: 'bold', textDecorationLine: 'underline' },
});
