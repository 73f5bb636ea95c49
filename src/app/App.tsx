import { View } from 'react-native';

import { navigation } from '#/core/navigation/container';
import { branch } from '#/core/stage/branch';

import { RootNavigator } from './RootNavigator';
import { StageBadge } from './StageBadge';

// a developer's way to any screen, from the browser's console: ravika.navigate('Home', { screen: 'menuBank' })
if (branch.stage === 'local') Object.assign(globalThis, { ravika: navigation });

export const App = () => (
  <View style={{ flex: 1 }}>
    <RootNavigator />
    <StageBadge />
  </View>
);
