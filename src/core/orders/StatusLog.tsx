import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { column, font, look } from '#/core/ui/look';

export type LoggedStep = { icon: string; text: string; time?: string };

/** The steps that an order has gone through, under its number. */
export const StatusLog = ({ number, steps }: { number: string; steps: readonly LoggedStep[] }) => (
  <View style={column}>
    <Text style={styles.number}>No. Pesanan {number}</Text>
    {steps.map(({ icon, text, time }, at) => (
      <View key={at} style={styles.step}>
        <View style={styles.icon}>{icon !== '' && <Icon name={icon} size={24} />}</View>
        <View style={styles.texts}>
          <Text style={font.body}>{text}</Text>
          {time !== undefined && <Text style={font.small}>{time}</Text>}
        </View>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  number: { ...font.small, padding: look.margin, backgroundColor: look.soft, color: look.ink },
  step: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: look.margin,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  icon: { width: 32, alignItems: 'center' },
  texts: { flex: 1 },
});
