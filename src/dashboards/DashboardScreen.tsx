import { createMaterialTopTabNavigator } from '@react-navigation/material-top-tabs';
import { useEffect } from 'react';

import { pagerSwipes, SideSwipe } from '#/core/device/SideSwipe';
import { Layer } from '#/core/navigation/stackOf';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';

import { HomeTabBar } from './HomeTabBar';
import { tabs } from './tabs/routes';

const Tab = createMaterialTopTabNavigator();

/** The home of an outlet's staff. */
export const DashboardScreen = () => {
  const dispatch = useAppDispatch();
  useEffect(() => {
    dispatch(sistemCheckNotif());
  }, [dispatch]);
  return (
    <Tab.Navigator
      tabBarPosition="bottom"
      tabBar={(props) => <HomeTabBar {...props} />}
      // a tap goes straight to its tab: sliding there would build every page on the way
      screenOptions={{ lazy: true, animationEnabled: false, swipeEnabled: pagerSwipes }}
      layout={({ state, navigation, children }) => (
        <SideSwipe
          onSwipe={(step) => {
            const next = tabs[state.index + step];
            if (next) navigation.navigate(next.route);
          }}
        >
          {children}
        </SideSwipe>
      )}
      screenLayout={({ route, children }) => <Layer name={route.name}>{children}</Layer>}
    >
      {tabs.map(({ route, page }) => (
        <Tab.Screen key={route} name={route} getComponent={page} />
      ))}
    </Tab.Navigator>
  );
};
