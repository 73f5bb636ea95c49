import { createMaterialTopTabNavigator, type MaterialTopTabBarProps } from '@react-navigation/material-top-tabs';
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { pagerSwipes, SideSwipe } from '#/core/device/SideSwipe';
import { Layer } from '#/core/navigation/stackOf';
import type { Load } from '#/core/navigation/types';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

/** A page is loaded when it is first shown. */
export type HomeTab = { route: string; label: string; icon: string; page: Load };

type Props = {
  /** From left to right; it starts at the first. */
  tabs: readonly HomeTab[];
  /** Stands above the names of the tabs. */
  children?: ReactNode;
};

const Tab = createMaterialTopTabNavigator();

/** A home with its tabs at the foot. */
export const TabHome = ({ tabs, children }: Props) => (
  <Tab.Navigator
    tabBarPosition="bottom"
    tabBar={(props) => (
      <View>
        {children}
        <TabBar {...props} tabs={tabs} />
      </View>
    )}
    // a tap goes straight to its tab: sliding there would build every page on the way
    screenOptions={{ lazy: true, animationEnabled: false, swipeEnabled: pagerSwipes }}
    layout={({ state, navigation, children: pages }) => (
      <SideSwipe
        onSwipe={(step) => {
          const next = tabs[state.index + step];
          if (next) navigation.navigate(next.route);
        }}
      >
        {pages}
      </SideSwipe>
    )}
    screenLayout={({ route, children: page }) => <Layer name={route.name}>{page}</Layer>}
  >
    {tabs.map(({ route, page }) => (
      <Tab.Screen key={route} name={route} getComponent={page} />
    ))}
  </Tab.Navigator>
);

const TabBar = ({ state: { index }, navigation, tabs }: MaterialTopTabBarProps & Pick<Props, 'tabs'>) => (
  <View role="tablist" style={styles.bar}>
    {tabs.map(({ route, label, icon }, at) => {
      const chosen = at === index;
      const color = chosen ? look.deep : look.muted;
      return (
        <Pressable key={route} role="tab" aria-selected={chosen} style={styles.tab} onPress={() => navigation.navigate(route)}>
          <Icon name={icon} size={20} color={color} />
          <Text numberOfLines={1} allowFontScaling={false} style={[styles.label, { color }, chosen && styles.chosen]}>
            {label}
          </Text>
        </Pressable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', borderTopWidth: 1, borderTopColor: look.line, backgroundColor: look.white },
  tab: { flex: 1, minHeight: look.touch + 12, alignItems: 'center', justifyContent: 'center', gap: 4 },
  label: { ...font.label, textAlign: 'center' },
  chosen: { fontWeight: 'bold' },
});
