import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { Dimensions } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';

import { AlertHost } from '#/core/device/alert';
import { startPush } from '#/core/device/push';
import { onSessionChanged } from '#/core/session/session';
import { resetForSession, store } from '#/core/store/store';
import { loadPoppins } from '#/core/ui/fonts';
import { ToastHost } from '#/core/ui/toast';

import { App } from './App';

onSessionChanged(() => store.dispatch(resetForSession()));

/** A browser measures its edges after the first drawing; it has none. */
const metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, width: Dimensions.get('window').width, height: Dimensions.get('window').height },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
};

export const AppRoot = () => {
  useEffect(() => {
    void loadPoppins();
    startPush();
    // the first screen comes first
    const timer = setTimeout(() => void import('./afterStart').then(({ signInToCloud }) => signInToCloud()), 500);
    return () => clearTimeout(timer);
  }, []);
  return (
    <SafeAreaProvider initialMetrics={metrics}>
      <Provider store={store}>
        <StatusBar style="auto" />
        <App />
        <ToastHost />
        <AlertHost />
      </Provider>
    </SafeAreaProvider>
  );
};
