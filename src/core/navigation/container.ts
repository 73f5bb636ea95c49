import { createNavigationContainerRef, type ParamListBase } from '@react-navigation/native';

/** The app's one navigation container, for what happens outside a screen. */
export const navigation = createNavigationContainerRef<ParamListBase>();
