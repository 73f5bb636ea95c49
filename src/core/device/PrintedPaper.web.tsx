import { useMemo } from 'react';
import { createPortal } from 'react-dom';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';

import { paper } from '#/core/printing/paper';
import type { StripRow } from '#/core/printing/strip';
import { Button } from '#/core/ui/Button';
import { font, look, shadow } from '#/core/ui/look';

/** What the browser's printer has printed: 58 mm paper with 32 characters a line. The root component holds one. */
export const PrintedPaper = () => {
  const rows = paper.use();
  if (!rows) return null;
  // above every dialog
  return createPortal(
    <View style={styles.place}>
      <ScrollView keyboardShouldPersistTaps="handled" role="region" aria-label="Struk tercetak" style={styles.paper}>
        <View style={styles.width}>
          {rows.map((row, index) => (
            <PaperRow key={index} row={row} />
          ))}
        </View>
      </ScrollView>
      <Button text="Sobek struk" onPress={() => paper.set(undefined)} />
    </View>,
    document.body,
  );
};

const places = ['flex-start', 'center', 'flex-end'] as const;

const PaperRow = ({ row }: { row: StripRow }) => {
  if (row.kind === 'text') {
    return (
      <Text style={[styles.line, { transform: [{ scaleX: row.width }, { scaleY: row.height }], lineHeight: 16 * row.height }]}>
        {row.text || ' '}
      </Text>
    );
  }
  const place = { alignSelf: places[row.align] };
  if (row.kind === 'code') {
    return (
      <View style={place}>
        <QRCode value={row.content} size={120} />
      </View>
    );
  }
  return <Picture {...row} />;
};

/** 384 dots are as wide as 32 characters. */
const Picture = ({ width, height, align, black }: Extract<StripRow, { kind: 'picture' }>) => {
  const source = useMemo(() => {
    const canvas = document.createElement('canvas');
    Object.assign(canvas, { width, height });
    const context = canvas.getContext('2d')!;
    for (let y = 0; y < height; y++) for (let x = 0; x < width; x++) if (black(x, y)) context.fillRect(x, y, 1, 1);
    return canvas.toDataURL();
  }, [width, height, black]);
  return <img src={source} alt="Gambar" style={{ alignSelf: places[align], width: `${(width / 384) * 100}%`, display: 'block' }} />;
};

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 12, right: 12, bottom: 12, zIndex: 10000, alignItems: 'flex-end', gap: 8, pointerEvents: 'box-none' },
  paper: {
    flexGrow: 0,
    paddingHorizontal: 12,
    paddingVertical: 16,
    ...shadow,
    backgroundColor: look.white,
  },
  // what 32 characters take
  width: { width: 232 },
  line: { ...font.label, fontFamily: 'monospace', color: look.ink, transformOrigin: 'top left', ...({ whiteSpace: 'pre' } as object) },
});
