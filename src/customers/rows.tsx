import { memo, type ReactNode, useRef } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { themeobject } from '#/core/stage/theme';
import { Button } from '#/core/ui/Button';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import { type CustomerRow, type DoctorRow, isMember } from './choices';

type Props<Row> = { row: Row; chosen: boolean; onChoose: (row?: Row) => void };

/** Chooses, or takes the choice back, but not with the second tap of a double one. */
function useChoice<Row>({ row, chosen, onChoose }: Props<Row>) {
  const tapped = useRef(-Infinity);
  return () => {
    const now = performance.now();
    if (now - tapped.current > 500) onChoose(chosen ? undefined : row);
    tapped.current = now;
  };
}

type CustomerProps = Props<CustomerRow> & {
  /** Somebody else looks the same: the record number tells them apart. */
  numbered: boolean;
  /** The member panel is open. */
  open: boolean;
  /** Gets the row when its name is tapped. */
  onPress: (row: CustomerRow) => void;
};

export const CustomerEntry = memo(({ row, numbered, open, chosen, onPress, onChoose }: CustomerProps) => {
  const member = isMember(row);
  const choose = useChoice({ row, chosen, onChoose });
  return (
    <Entry
      name={row.pasnama}
      badge={member && <Icon solid name="star" size={14} color={themeobject.orange} />}
      facts={[row.pasalamat, row.pastelp, ...(numbered ? [`No. RM ${row.pasrm || '-'}`] : [])]}
      chosen={chosen}
      onPress={() => onPress(row)}
      onChoose={row.pasid ? choose : undefined}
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
  const choice = useChoice({ row, chosen, onChoose });
  const choose = row.dokid ? choice : undefined;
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
  <View style={[styles.entry, chosen && styles.current]}>
    <View style={styles.row}>
      <Pressable role="button" android_ripple={{ color: look.line }} style={styles.texts} onPress={onPress}>
        <View style={styles.title}>
          {badge}
          <Text style={styles.name}>{name || '-'}</Text>
        </View>
        {facts.map((fact, at) => (
          <Text key={at} style={font.small}>
            {fact || '-'}
          </Text>
        ))}
      </Pressable>
      <Button
        place="row"
        text="Pilih"
        label={`Pilih ${name || '-'}`}
        selected={chosen}
        textColor={chosen ? look.ink : undefined}
        disabled={!onChoose}
        style={chosen && styles.chosen}
        onPress={onChoose}
      />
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
  entry: { borderBottomWidth: 1, borderBottomColor: look.line, backgroundColor: look.white },
  current: { backgroundColor: look.tint },
  row: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingRight: look.margin },
  texts: { flex: 1, minHeight: 56, justifyContent: 'center', paddingLeft: look.margin, paddingVertical: 8 },
  title: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  name: { ...font.strong, flexShrink: 1 },
  chosen: { borderColor: themeobject.orange, backgroundColor: themeobject.orange },
  panel: { gap: 4, marginHorizontal: look.margin, marginBottom: 12, padding: 12, borderRadius: look.radius, backgroundColor: look.soft },
  line: { flexDirection: 'row' },
  label: { ...font.small, width: 130 },
  value: { ...font.small, flex: 1, color: look.ink },
});
