import { useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';

import type { StripRow } from '#/core/printing/strip';
import { font, look } from '#/core/ui/look';

const places = ['flex-start', 'center', 'flex-end'] as const;

/** One row of what the browser's printer has printed. */
export const PaperRow = ({ row }: { row: StripRow }) => {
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
  line: { ...font.label, fontFamily: 'monospace', color: look.ink, transformOrigin: 'top left', ...({ whiteSpace: 'pre' } as object) },
});
