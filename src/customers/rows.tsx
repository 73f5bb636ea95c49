import { memo, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

import { type CustomerRow, type DoctorRow, isMember } from './choices';

type Props<Row> = { row: Row; chosen: boolean; onChoose: (row?: Row) => void };

type CustomerProps = Props<CustomerRow> & {
  /** The member panel is open. */
  open: boolean;
  /** Gets the row when its name is tapped. */
  onPress: (row: CustomerRow) => void;
};

export const CustomerEntry = memo(({ row, open, chosen, onPress, onChoose }: CustomerProps) => {
  const member = isMember(row);
  return (
    <Entry
      name={row.pasnama}
      badge={member && <Icon solid name="star" size={14} color={themeobject.orange} />}
      facts={[row.pasalamat, row.pastelp]}
      chosen={chosen}
      onPress={() => onPress(row)}
      onChoose={row.pasid ? () => onChoose(chosen ? undefined : row) : undefined}
    >
      {open && member && (
        <View style={styles.panel}>
          <Line label="Status Member" value="Member" />
          <Line label="Kupon Member" value={`${row.jumKupon ?? 0} Kupon`} />
          <Line label="Poin Member" value={`${plainCurrency(row.saldoPoin)} Poin`} />
        </View>
      )}
    </Entry>
  );
});
CustomerEntry.displayName = 'CustomerEntry';

export const DoctorEntry = memo(({ row, chosen, onChoose }: Props<DoctorRow>) => {
  const choose = row.dokid ? () => onChoose(chosen ? undefined : row) : undefined;
  return <Entry name={row.doknama} facts={[row.dokspesialis]} chosen={chosen} onPress={choose} onChoose={choose} />;
});
DoctorEntry.displayName = 'DoctorEntry';

type EntryProps = {
  name: string | null;
  badge?: ReactNode;
  facts: (string | null)[];
  chosen: boolean;
  onPress?: () => void;
  /** Nothing for who can't be chosen. */
  onChoose?: () => void;
  children?: ReactNode;
};

const Entry = ({ name, badge, facts, chosen, onPress, onChoose, children }: EntryProps) => (
  <View style={styles.entry}>
    <View style={styles.row}>
      <Pressable role="button" android_ripple={{ color: look.line }} style={styles.texts} onPress={onPress}>
        <View style={styles.title}>
          {badge}
          <Text style={styles.name}>{name || '-'}</Text>
        </View>
        {facts.map((fact, at) => (
          <Text key={at} style={styles.fact}>
            {fact || '-'}
          </Text>
        ))}
      </Pressable>
      <Pressable
        role="button"
        aria-label={`Pilih ${name || '-'}`}
        aria-selected={chosen}
        disabled={!onChoose}
        android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }}
        style={[styles.choose, chosen && styles.chosen, !onChoose && styles.disabled]}
        onPress={onChoose}
      >
        <Text style={styles.chooseText}>Pilih</Text>
      </Pressable>
    </View>
    {children}
  </View>
);

const Line = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.line}>
    <Text style={styles.label}>{label}</Text>
    <Text style={styles.value}>: {value}</Text>
  </View>
);

const styles = StyleSheet.create({
  entry: { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: look.line, backgroundColor: 'white' },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: 12 },
  texts: { flex: 1, gap: 2, paddingHorizontal: 14, paddingVertical: 10 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { flexShrink: 1, fontSize: 16, fontWeight: 'bold', color: look.ink },
  fact: { fontSize: 14, color: look.muted },
  choose: {
    minWidth: 76,
    minHeight: look.touch,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.main,
  },
  chosen: { backgroundColor: themeobject.orange },
  disabled: { opacity: 0.4 },
  chooseText: { fontSize: 15, fontWeight: 'bold', color: 'white' },
  panel: { gap: 4, marginHorizontal: 14, marginBottom: 12, padding: 12, borderRadius: 8, backgroundColor: look.soft },
  line: { flexDirection: 'row' },
  label: { width: 130, fontSize: 14, color: look.muted },
  value: { flex: 1, fontSize: 14, color: look.ink },
});
