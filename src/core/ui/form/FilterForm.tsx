import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { column, font, look } from '#/core/ui/look';

type Props = {
  title: string;
  /** The button that puts the filter into force. */
  apply: string;
  onApply: () => void;
  onReset: () => void;
  children: ReactNode;
};

/** What a list can be filtered by; it stands in a `BottomSheet`. */
export const FilterForm = ({ title, apply, onApply, onReset, children }: Props) => (
  <>
    <View style={styles.head}>
      <Text role="heading" style={[font.title, styles.grow]}>
        {title}
      </Text>
      <Button kind="quiet" place="row" text="Reset" onPress={onReset} />
    </View>
    <ScrollView keyboardShouldPersistTaps="handled" style={styles.grow} contentContainerStyle={styles.content}>
      {children}
    </ScrollView>
    <View style={styles.foot}>
      <Button kind="go" text={apply} onPress={onApply} />
    </View>
  </>
);

const styles = StyleSheet.create({
  grow: { flex: 1 },
  head: { ...column, flexDirection: 'row', alignItems: 'center', paddingHorizontal: look.margin },
  content: { ...column, gap: 16, padding: look.margin },
  foot: { ...column, padding: look.margin },
});
