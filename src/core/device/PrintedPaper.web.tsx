import { createPortal } from 'react-dom';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { showPaper, usePaper } from '#/core/printing/paper';

import { PaperRow } from './PaperRow';

/** What the browser's printer has printed: 58 mm paper with 32 characters a line. The root component holds one. */
export const PrintedPaper = () => {
  const rows = usePaper();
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
      <Pressable role="button" style={styles.tear} onPress={() => showPaper(undefined)}>
        <Text style={styles.tearText}>Sobek struk</Text>
      </Pressable>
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
    backgroundColor: '#FFFEF8',
    boxShadow: '0 4px 20px rgba(0, 0, 0, 0.4)',
  },
  // what 32 characters take
  width: { width: 232 },
  tear: { minHeight: 44, paddingHorizontal: 18, justifyContent: 'center', borderRadius: 22, backgroundColor: '#1F2933' },
  tearText: { color: 'white', fontWeight: 'bold' },
});
