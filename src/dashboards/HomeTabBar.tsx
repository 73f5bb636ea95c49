import type { MaterialTopTabBarProps } from '@react-navigation/material-top-tabs';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { IncomingOrders } from '#/online-store/IncomingOrders';

import { tabs } from './tabs/routes';

export const HomeTabBar = ({ state: { index }, navigation }: Pick<MaterialTopTabBarProps, 'state' | 'navigation'>) => (
  <View>
    <IncomingOrders />
    <View role="tablist" style={styles.bar}>
      {tabs.map(({ route, label, icon }, at) => {
        const color = at === index ? themeobject.main : 'grey';
        return (
          <Pressable key={route} role="tab" aria-selected={at === index} style={styles.tab} onPress={() => navigation.navigate(route)}>
            <Icon name={icon} size={20} color={color} />
            <Text numberOfLines={1} style={[styles.label, { color }]}>
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  </View>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: 'lightgrey', backgroundColor: 'white' },
  tab: { flex: 1, minHeight: look.touch + 12, alignItems: 'center', justifyContent: 'center', gap: 4 },
  label: { fontSize: 12, textAlign: 'center' },
});
