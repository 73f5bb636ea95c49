import { createMaterialTopTabNavigator } from '@react-navigation/material-top-tabs';
import { useEffect } from 'react';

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
      screenOptions={{ lazy: true }}
      screenLayout={({ route, children }) => <Layer name={route.name}>{children}</Layer>}
    >
      {tabs.map(({ route, page }) => (
        <Tab.Screen key={route} name={route} getComponent={page} />
      ))}
    </Tab.Navigator>
  );
};
