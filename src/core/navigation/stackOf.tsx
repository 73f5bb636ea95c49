import { useIsFocused } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { type ReactNode, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import type { Routes } from '#/core/navigation/types';
import { look } from '#/core/ui/look';

/**
 * A screen under another one is still drawn, but no screen reader and no tap may find it. A screen ends above the phone's
 * own buttons at the bottom; what it holds need not leave room for them.
 */
export const Layer = ({ name, children }: { name: string; children: ReactNode }) => {
  const focused = useIsFocused();
  const insets = use(SafeAreaInsetsContext);
  return (
    <View
      style={[StyleSheet.absoluteFill, { borderBottomWidth: insets?.bottom, borderBottomColor: look.white }]}
      testID={focused ? `screen ${name}` : undefined}
      aria-hidden={!focused}
      importantForAccessibility={focused ? 'auto' : 'no-hide-descendants'}
      pointerEvents={focused ? 'auto' : 'none'}
    >
      <SafeAreaInsetsContext value={insets && { ...insets, bottom: 0 }}>{children}</SafeAreaInsetsContext>
    </View>
  );
};

/** A stack without headers that starts at its first route. */
export function stackOf(routes: Routes, options: NativeStackNavigationOptions = {}) {
  const Stack = createNativeStackNavigator();
  const entries = Object.entries(routes).map(([name, entry]) => (
    <Stack.Screen
      key={name}
      name={name}
      getComponent={typeof entry === 'function' ? entry : loadStack(entry)}
      layout={({ children }) => <Layer name={name}>{children}</Layer>}
    />
  ));
  return function StackNavigator() {
    return <Stack.Navigator screenOptions={{ headerShown: false, ...options }}>{entries}</Stack.Navigator>;
  };
}

function loadStack(routes: Routes) {
  const Stack = stackOf(routes);
  return () => Stack;
}
