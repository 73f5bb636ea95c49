import { useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/ModalWrapper';

export const periodKinds = [
  { title: 'Tanggal', value: 0 },
  { title: 'Bulan', value: 1 },
  { title: 'Tahun', value: 2 },
] as const;

export type PeriodKind = (typeof periodKinds)[number];

/** Shows whether a period is two dates, a month or a year, and lets the user choose another kind. */
export const PeriodKindButton = ({ kind, onChange }: { kind: PeriodKind; onChange: (kind: PeriodKind) => void }) => {
  const chooser = useRef<ModalWrapperHandle>(null);
  const choose = (chosen: PeriodKind) => {
    onChange(chosen);
    chooser.current?.hide();
  };
  return (
    <>
      <Pressable role="button" aria-label={`Periode ${kind.title}`} style={styles.button} onPress={() => chooser.current?.show()}>
        <Text style={styles.text}>{kind.title}</Text>
        <Icon name="chevron-down" size={12} color={look.muted} />
      </Pressable>
      <ModalWrapper
        onRef={chooser}
        label="Pilih Periode"
        content={() => (
          <View style={styles.card}>
            <Text role="heading" style={styles.title}>
              Pilih Periode
            </Text>
            {periodKinds.map((one) => {
              const current = one.value === kind.value;
              return (
                <Pressable
                  key={one.value}
                  role="radio"
                  aria-checked={current}
                  style={[styles.row, current && styles.current]}
                  onPress={() => choose(one)}
                >
                  <Text style={styles.text}>{one.title}</Text>
                  {current && <Icon name="check" size={15} />}
                </Pressable>
              );
            })}
          </View>
        )}
      />
    </>
  );
};

const styles = StyleSheet.create({
  button: {
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    marginBottom: 8,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: look.soft,
  },
  text: { fontSize: 15, color: look.ink },
  card: { gap: 10, padding: 16, borderRadius: 12, backgroundColor: 'white' },
  title: { fontSize: 17, fontWeight: 'bold', color: themeobject.main },
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeobject.lightgray,
  },
  current: { borderWidth: 2, borderColor: themeobject.main },
});
