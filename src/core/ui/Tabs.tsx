import { Pressable, StyleSheet, Text, View } from 'react-native';

import { font, look } from '#/core/ui/look';

type Props<V> = { tabs: readonly { value: V; text: string }[]; value: V; onChange: (value: V) => void };

/** Parts of one screen, side by side. */
export const Tabs = <V extends string | number>({ tabs, value, onChange }: Props<V>) => (
  <View role="tablist" style={styles.tabs}>
    {tabs.map((tab) => {
      const chosen = tab.value === value;
      return (
        <Pressable
          key={tab.value}
          role="tab"
          aria-selected={chosen}
          android_ripple={{ color: look.line }}
          style={[styles.tab, chosen && styles.chosen]}
          onPress={() => onChange(tab.value)}
        >
          <Text style={[styles.text, chosen && styles.chosenText]}>{tab.text}</Text>
        </Pressable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: look.line, backgroundColor: look.white },
  tab: {
    flex: 1,
    minHeight: 48,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    borderBottomWidth: 3,
    borderBottomColor: 'transparent',
  },
  chosen: { borderBottomColor: look.brand },
  text: { ...font.body, textAlign: 'center', color: look.muted },
  chosenText: { fontWeight: 'bold', color: look.deep },
});
