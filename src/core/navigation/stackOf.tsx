import {
  type NavigationAction,
  type ParamListBase,
  type Router,
  type StackNavigationState,
  useIsFocused,
  useNavigationState,
  useRoute,
} from '@react-navigation/native';
import { createNativeStackNavigator, type NativeStackNavigationOptions } from '@react-navigation/native-stack';
import type { ReactNode } from 'react';

import { Area } from '#/core/navigation/Area';
import type { Routes } from '#/core/navigation/types';
import { Boundary } from '#/core/ui/Boundary';
import { PageFailed } from '#/core/ui/PageFailed';

type LayerProps = { name: string; buried?: boolean; children: ReactNode };

/** The area of a screen inside a navigator. */
export const Layer = ({ name, buried, children }: LayerProps) => (
  <Area name={name} covered={!useIsFocused()} buried={buried}>
    <Boundary failed={(again) => <PageFailed title="Terjadi kesalahan pada halaman ini" onRetry={again} />}>{children}</Boundary>
  </Area>
);

/** Only the screen right below the open one may be seen: while that slides in, or has nothing to show yet. */
const StackLayer = (props: LayerProps) => {
  const { key } = useRoute();
  const buried = useNavigationState(({ routes }) => routes.slice(0, -2).some((route) => route.key === key));
  return <Layer {...props} buried={buried} />;
};

/** Whoever leaves a screen while it saves something isn't led back once more when that ends: it has no way back any more. */
function router<A extends NavigationAction>(original: Router<StackNavigationState<ParamListBase>, A>): Partial<typeof original> {
  // a screen of an inner stack goes back here, too, and was never among these
  const seen = new Set<string>();
  return {
    getStateForAction: (state, action, options) => {
      const keys = state.routes.map(({ key }) => key);
      keys.forEach((key) => seen.add(key));
      const { type, source = '' } = action;
      return type === 'GO_BACK' && seen.has(source) && !keys.includes(source) ? state : original.getStateForAction(state, action, options);
    },
  };
}

/** A stack without headers that starts at its first route. */
export function stackOf(routes: Routes, options: NativeStackNavigationOptions = {}) {
  const Stack = createNativeStackNavigator();
  const entries = Object.entries(routes).map(([name, entry]) => (
    <Stack.Screen
      key={name}
      name={name}
      getComponent={typeof entry === 'function' ? entry : loadStack(entry)}
      layout={({ children }) => <StackLayer name={name}>{children}</StackLayer>}
    />
  ));
  return function StackNavigator() {
    return (
      <Stack.Navigator UNSTABLE_router={router} screenOptions={{ headerShown: false, ...options }}>
        {entries}
      </Stack.Navigator>
    );
  };
}

function loadStack(routes: Routes) {
  const Stack = stackOf(routes);
  return () => Stack;
}
