import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';

/** Routes are known by their names: `navigate('menuSearchObat', {...})`, `replace`, `push`, `reset`, `goBack`. */
export type Navigation = NativeStackNavigationProp<ParamListBase>;

/** What every screen gets. `P` is what its route's parameters hold. */
export type ScreenProps<P extends object = object> = {
  navigation: Navigation;
  route: Omit<RouteProp<ParamListBase>, 'params'> & { params?: P };
};

/**
 * The screens that a feature gives to the navigators, by route name. Each is loaded when it is first opened:
 *
 *   export const routes: Routes = {
 *     menuManageUser: () => require('./UsersScreen').UsersScreen,
 *   };
 */
// a screen may ask for parameters of its own
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Routes = Record<string, () => ComponentType<any>>;
