import { View } from 'react-native';

import { navigation } from '#/core/navigation/container';
import { branch } from '#/core/stage/branch';
import { store } from '#/core/store/store';

import { RootNavigator } from './RootNavigator';
import { StageBadge } from './StageBadge';

// a developer's way to any screen, from the browser's console: ravika.navigate('Home', { screen: 'menuBank' }); ravika.store is the state
if (branch.stage === 'local') Object.assign(globalThis, { ravika: Object.assign(navigation, { store }) });

export const App = () => (
  <View style={{ flex: 1 }}>
    <RootNavigator />
    <StageBadge />
  </View>
);
