import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { printShift } from '#/payment/print/printShift';
import type { ShiftFigures } from '#/payment/print/shiftReport';
import { ShiftReportPreview } from '#/payment/shift/ShiftReportPreview';
import { useShiftPrinter } from '#/payment/shift/useShiftPrinter';

export type ShiftReportsProps = {
  appid: string;
  reg: string;
  shfid: number;
  /** Name and logo of the outlet, as the shift screen shows them. */
  kl_nama: string;
  kl_logo: string;
  figures: ShiftFigures;
};

/** The two reports of a closed shift: each is looked at first, and printed from there. */
export const ShiftReports = (props: ShiftReportsProps) => {
  const [cetakheader, setHeader] = useState(false);
  const [cetakdetail, setDetail] = useState(false);
  const { cetak, printerWindow } = useShiftPrinter();
  const preview = { ...props, onCetak: (report: Parameters<typeof printShift>[1]) => void cetak(() => printShift(props.kl_nama, report)) };
  return (
    <>
      <View style={styles.row}>
        <Button text="Cetak Rekap" style={styles.half} onPress={() => setHeader(true)} />
        <Button text="Cetak Detail" style={styles.half} onPress={() => setDetail(true)} />
      </View>
      <ShiftReportPreview {...preview} jenis="rekap" visible={cetakheader} onClose={() => setHeader(false)} />
      <ShiftReportPreview {...preview} jenis="detail" visible={cetakdetail} onClose={() => setDetail(false)} />
      {printerWindow}
    </>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  half: { flex: 1 },
});
