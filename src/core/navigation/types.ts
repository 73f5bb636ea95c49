import type { ParamListBase, RouteProp } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import type { ComponentType } from 'react';

/**
 * The routes that a feature adds, by name. A screen is loaded when it is first opened; what it takes can be told. An object is
 * a stack of its own, which starts at its first screen:
 *
 *   export const routes = {
 *     menuManageUser: () => require('./ManageUserScreen').ManageUserScreen,
 *     menuDetailObat: (): Screen<{ item: CartLine }> => require('./ItemEditorScreen').ItemEditorScreen,
 *     menuBank: { menuBankIndex: () => require('./BankIndexScreen').BankIndexScreen },
 *   };
 */
export type Routes = { [name: string]: Load | Routes };
// a screen may ask for parameters of its own
// eslint-disable-next-line @typescript-eslint/no-explicit-any
export type Load = () => ComponentType<any>;

/** A screen with the parameters that it takes; without this type they aren't checked. */
export type Screen<P extends object> = ReturnType<Load> & { takes?: P };

type Taken<S> = S extends { takes?: infer P extends object } ? (object extends P ? P | undefined : P) : object | undefined;
type Entries<R> = {
  [Name in keyof R]: R[Name] extends () => infer S
    ? [Name, Taken<S>]
    : [Name, { screen?: keyof R[Name]; params?: object } | undefined] | Entries<R[Name]>;
}[keyof R];

/** What each route of a table takes, those of its inner stacks too. A table that is annotated `: Routes` has forgotten its names. */
export type ParamsOf<R> = {
  [Entry in Entries<R> & [string, unknown] as string extends Entry[0] ? never : Entry[0]]: Entry[1];
};

/** Every route of the app with what it takes. `src/app/routes.ts` fills it in. */
export interface RouteParams {}
export type RouteName = keyof RouteParams;

/** A screen that is open, or to be opened. */
export type Place = { name: RouteName; params?: object };

type Go = <Name extends RouteName>(
  name: Name,
  ...rest: undefined extends RouteParams[Name]
    ? [params?: RouteParams[Name], options?: { pop?: boolean }]
    : [params: RouteParams[Name], options?: { pop?: boolean }]
) => void;
type Going = 'navigate' | 'push' | 'replace' | 'popTo';

/** Routes are known by their names: `navigate('menuSearchObat', {...})`, `replace`, `push`, `reset`, `goBack`. */
export type Navigation = Omit<NativeStackNavigationProp<ParamListBase>, Going | 'reset'> &
  Record<Going, Go> & { reset: (state: { index: number; routes: Place[] }) => void };

/** What every screen gets. `P` is what its route's parameters hold. */
export type ScreenProps<P extends object = object> = {
  navigation: Navigation;
  route: Omit<RouteProp<ParamListBase>, 'params'> & { params?: P };
};
