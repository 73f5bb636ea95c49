import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { Button } from '#/core/ui/Button';
import { BottomSheet } from '#/core/ui/dialog/BottomSheet';
import type { Dialog } from '#/core/ui/dialog/useDialog';
import { Select } from '#/core/ui/form/Field';
import { ListRow } from '#/core/ui/ListRow';
import { font, look } from '#/core/ui/look';

import { type Period, periods, shown, today } from './period';

type Props = { dialog: Dialog; onApply: (period: Period) => void };

/** Which visits are listed; the choice stays in here until it is applied. */
export const PeriodSheet = ({ dialog, onApply }: Props) => {
  const [period, setPeriod] = useState(today);
  const { choice, start, end } = period;
  const pickEnd = async (which: 'start' | 'end') => {
    const limits = which === 'start' ? { maximumDate: end } : { minimumDate: start, maximumDate: new Date() };
    const day = await pickDate({ value: period[which], ...limits });
    if (day) setPeriod((now) => ({ ...now, [which]: day }));
  };
  return (
    <BottomSheet dialog={dialog} label="Pilih Periode Kunjungan" share={1 / 1.41}>
      <Text role="heading" style={styles.title}>
        Pilih Periode Kunjungan
      </Text>
      <ScrollView keyboardShouldPersistTaps="handled" role="radiogroup" aria-label="Periode">
        {periods.map((name) => (
          <ListRow key={name} name={name} chosen={name === choice} onPress={() => setPeriod((now) => ({ ...now, choice: name }))} />
        ))}
        {choice === 'Pilih Tanggal Sendiri' && (
          <View style={styles.ends}>
            <Select label="Dari" icon="calendar-alt" value={shown(start)} style={styles.end} onPress={() => void pickEnd('start')} />
            <Select label="Sampai" icon="calendar-alt" value={shown(end)} style={styles.end} onPress={() => void pickEnd('end')} />
          </View>
        )}
      </ScrollView>
      <View style={styles.foot}>
        <Button
          kind="go"
          text="Terapkan"
          onPress={() => {
            onApply(period);
            dialog.close();
          }}
        />
      </View>
    </BottomSheet>
  );
};

const styles = StyleSheet.create({
  title: { ...font.title, textAlign: 'center', marginBottom: 8 },
  ends: { flexDirection: 'row', gap: 12, padding: look.margin },
  end: { flex: 1 },
  foot: { padding: look.margin },
});
