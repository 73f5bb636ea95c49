import { useIsFocused } from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';

import { Area } from '#/core/navigation/Area';
import type { Routes } from '#/core/navigation/types';
import { Boundary } from '#/core/ui/Boundary';
import { PageFailed } from '#/core/ui/PageFailed';

/** The area of a screen inside a navigator. */
export const Layer = ({ name, children }: { name: string; children: ReactNode }) => (
  <Area name={name} covered={!useIsFocused()}>
    <Boundary failed={(again) => <PageFailed title="Terjadi kesalahan pada halaman ini" onRetry={again} />}>{children}</Boundary>
  </Area>
);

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
