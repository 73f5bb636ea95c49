import { FlatList, Pressable, StyleSheet, Text } from 'react-native';

import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';
import { SmallLoading } from '#/core/ui/Progress';

import { qKlTraRekMedGigiPopulateDataHistory } from './documents';
import type { DentalRecord } from './fields';
import type { DentalSession } from './useDentalRecord';

type Props = {
  session: DentalSession;
  record: DentalRecord;
  /** The records up to this day. */
  kuntgl: string | null;
  onOpen: (kunid: string, rmid: string | null) => void;
};

/** The patient's records, side by side. */
export const RecordHistory = ({ session: { appid, reg }, record: { pasid, rmid }, kuntgl, onOpen }: Props) => {
  const { state, rows, more, loadMore, refresh } = usePagedQuery({
    query: qKlTraRekMedGigiPopulateDataHistory,
    variables: pasid && kuntgl ? { affid: appid, reg, pasid, kuntgl, limit: 10, offset: 0 } : undefined,
    rows: ({ qKlTraRekMedGigiPopulateDataHistory: field }) => rowsIn(field),
  });
  if (!pasid || !kuntgl) return null;
  if (state === 'loading') return <Text style={styles.text}>Memuat Riwayat Rekam Medis...</Text>;
  if (state === 'failed') {
    return <Button kind="quiet" place="row" icon="redo" text="Gagal Mengambil Riwayat Rekam Medis!" onPress={refresh} />;
  }
  return (
    <FlatList
      horizontal
      data={rows}
      keyExtractor={(row) => String(row.rmid)}
      style={styles.strip}
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      onEndReached={loadMore}
      onEndReachedThreshold={0.5}
      ListFooterComponent={more === 'loading' ? <SmallLoading /> : null}
      renderItem={({ item: { rmid: id, kunid, tgl, kunnomer } }) => {
        const current = id === rmid;
        return (
          <Pressable
            role="radio"
            aria-checked={current}
            disabled={current}
            android_ripple={{ color: look.line }}
            style={[styles.chip, current && styles.current]}
            onPress={() => kunid && onOpen(kunid, id)}
          >
            <Text style={[font.body, current && styles.currentText]}>{tgl}</Text>
            <Text style={[font.label, current && styles.currentText]}>{kunnomer}</Text>
          </Pressable>
        );
      }}
    />
  );
};

const styles = StyleSheet.create({
  text: { ...font.small, padding: 12, textAlign: 'center' },
  strip: { flexGrow: 0 },
  chip: { minHeight: look.touch, justifyContent: 'center', alignItems: 'center', paddingHorizontal: 12, paddingVertical: 4 },
  current: { borderRadius: look.radius, backgroundColor: look.tint },
  currentText: { fontWeight: 'bold', color: look.deep },
});
