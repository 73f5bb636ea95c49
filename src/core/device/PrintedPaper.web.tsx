import { createPortal } from 'react-dom';
import { ScrollView, StyleSheet, View } from 'react-native';

import { paper } from '#/core/printing/paper';
import { Button } from '#/core/ui/Button';
import { look, shadow } from '#/core/ui/look';

import { PaperRow } from './PaperRow';

/** What the browser's printer has printed: 58 mm paper with 32 characters a line. The root component holds one. */
export const PrintedPaper = () => {
  const rows = paper.use();
  if (!rows) return null;
  // above every dialog
  return createPortal(
    <View style={styles.place}>
      <ScrollView role="region" aria-label="Struk tercetak" style={styles.paper}>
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
});
