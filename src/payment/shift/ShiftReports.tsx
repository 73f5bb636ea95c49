import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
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
        <Button text="Cetak Rekap" onPress={() => setHeader(true)} />
        <Button text="Cetak Detail" onPress={() => setDetail(true)} />
      </View>
      <ShiftReportPreview {...preview} jenis="rekap" visible={cetakheader} onClose={() => setHeader(false)} />
      <ShiftReportPreview {...preview} jenis="detail" visible={cetakdetail} onClose={() => setDetail(false)} />
      {printerWindow}
    </>
  );
};

const Button = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={styles.button} onPress={onPress}>
    <Text style={styles.text}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 12 },
  button: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeobject.main,
    overflow: 'hidden',
  },
  text: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});
