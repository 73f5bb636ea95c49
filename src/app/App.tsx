import '#/core/device/backButton';

import { NavigationContainer } from '@react-navigation/native';
import { View } from 'react-native';
import { Provider } from 'react-redux';

import { AlertHost } from '#/core/device/alert';
import { navigation } from '#/core/navigation/container';
import type { Place } from '#/core/navigation/types';
import { branch } from '#/core/stage/branch';
import { useAppSelector } from '#/core/store/hooks';
import { store } from '#/core/store/store';
import { ToastHost } from '#/core/ui/toast';
import { PageMemory } from '#/core/web-page/PageMemory';

import { RootStack } from './RootStack';
import { StageBadge } from './StageBadge';

// a developer's way to any screen, from the browser's console: ravika.navigate('Home', { screen: 'menuBank' }); ravika.store is the state
export type Ravika = typeof navigation & { store: typeof store };
if (branch.stage === 'local') Object.assign(globalThis, { ravika: Object.assign(navigation, { store }) satisfies Ravika });

const logRoute = () => console.log(navigation.getCurrentRoute()?.name);

const SaleBadge = () => (
  <StageBadge jj={useAppSelector(({ transaksipenjualanReducer: { detail } }) => `${detail.jenisharga}-${detail.jenissatuan}`)} />
);

export const App = ({ start }: { start: Place }) => (
  <Provider store={store}>
    <View style={{ flex: 1 }}>
      <NavigationContainer ref={navigation} initialState={{ routes: [start] }} documentTitle={{ enabled: false }} onStateChange={logRoute}>
        <RootStack />
      </NavigationContainer>
      <SaleBadge />
    </View>
    <ToastHost />
    <AlertHost />
    <PageMemory />
  </Provider>
);
