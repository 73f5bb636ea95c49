import type { MaterialTopTabBarProps } from '@react-navigation/material-top-tabs';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { IncomingOrders } from '#/online-store/IncomingOrders';

import { tabs } from './tabs/routes';

export const HomeTabBar = ({ state: { index }, navigation }: Pick<MaterialTopTabBarProps, 'state' | 'navigation'>) => (
  <View>
    <IncomingOrders />
    <View role="tablist" style={styles.bar}>
      {tabs.map(({ route, label, icon }, at) => {
        const chosen = at === index;
        const color = chosen ? look.deep : look.muted;
        return (
          <Pressable key={route} role="tab" aria-selected={chosen} style={styles.tab} onPress={() => navigation.navigate(route)}>
            <Icon name={icon} size={20} color={color} />
            <Text numberOfLines={1} style={[styles.label, { color }, chosen && styles.chosen]}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  </View>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: look.line, backgroundColor: look.white },
  tab: { flex: 1, minHeight: look.touch + 12, alignItems: 'center', justifyContent: 'center', gap: 4 },
  label: { ...font.label, textAlign: 'center' },
  chosen: { fontWeight: 'bold' },
});
