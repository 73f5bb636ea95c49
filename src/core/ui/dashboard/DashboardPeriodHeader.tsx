import { StatusBar } from 'expo-status-bar';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { font, look } from '#/core/ui/look';

export type PeriodHeaderProps<Period extends number> = {
  /** Left to right; the first is period 1. */
  captions?: readonly [string, string, string];
  active: Period;
  /** The time that the figures below are of. */
  date: string;
  setActive: (period: Period) => void;
};

/** Which time a dashboard shows. */
export const DashboardPeriodHeader = <Period extends number>({
  captions = ['Hari Ini', 'Bulan Ini', 'Tahun Ini'],
  active,
  date,
  setActive,
}: PeriodHeaderProps<Period>) => {
  const { top } = useSafeAreaInsets();
  return (
    <View style={[styles.head, { paddingTop: top + 12 }]}>
      <StatusBar style="light" />
      <View role="radiogroup" aria-label="Periode" style={styles.periods}>
        {captions.map((caption, at) => {
          const chosen = active === at + 1;
          return (
            <Pressable
              key={caption}
              role="radio"
              aria-checked={chosen}
              android_ripple={{ color: look.line }}
              style={[styles.period, !chosen && styles.other]}
              onPress={() => setActive((at + 1) as Period)}
            >
              <Text style={chosen ? styles.chosenText : styles.text}>{caption}</Text>
            </Pressable>
          );
        })}
      </View>
      <Text style={styles.date}>{date}</Text>
    </View>
  );
};

const styles = StyleSheet.create({
  head: {
    paddingHorizontal: look.margin,
    paddingBottom: 8,
    borderBottomLeftRadius: look.cardRadius,
    borderBottomRightRadius: look.cardRadius,
    backgroundColor: look.brand,
  },
  periods: { flexDirection: 'row', gap: 8 },
  period: {
    flex: 1,
    minHeight: look.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.radius,
    backgroundColor: look.white,
    overflow: 'hidden',
  },
  other: { backgroundColor: look.soft },
  text: { ...font.body, color: look.muted },
  chosenText: { fontSize: 18, fontWeight: 'bold', color: look.deep },
  date: { ...font.title, marginTop: 8, textAlign: 'center', color: look.white },
});
