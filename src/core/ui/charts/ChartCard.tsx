import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type ViewProps } from 'react-native';

import { look } from '#/core/ui/look';

type Props = ViewProps & {
  title: string;
  onPressTitle?: () => void;
  /** The title doesn't respond to taps. */
  isDisabled?: boolean;
  children: ReactNode;
};

/** A white card with a chart under its title; the title leads to the report behind the chart. */
export const ChartCard = ({ title, onPressTitle, isDisabled, style, children, ...props }: Props) => (
  <View {...props} style={[styles.card, style]}>
    <Pressable role={isDisabled ? 'heading' : 'button'} disabled={isDisabled} style={styles.head} onPress={onPressTitle}>
      <Text style={styles.title}>{title}</Text>
    </Pressable>
    {children}
  </View>
);

const styles = StyleSheet.create({
  card: { borderRadius: 12, backgroundColor: 'white' },
  head: { minHeight: look.touch, justifyContent: 'center', marginHorizontal: 12, borderBottomWidth: 1, borderBottomColor: look.line },
  title: { fontSize: 17, fontWeight: 'bold', color: look.ink },
});
