import { StatusBar } from 'expo-status-bar';
import { useEffect } from 'react';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';

import { AlertHost } from '#/core/device/alert';
import { PrintedPaper } from '#/core/device/PrintedPaper';
import { startPush } from '#/core/device/push';
import { onSessionChanged } from '#/core/session/session';
import { resetForSession, store } from '#/core/store/store';
import { loadPoppins } from '#/core/ui/fonts';
import { ToastHost } from '#/core/ui/toast';

import { App } from './App';

onSessionChanged(() => store.dispatch(resetForSession()));
void loadPoppins();

export const AppRoot = () => {
  useEffect(() => {
    startPush();
    // the first screen doesn't wait for what only this needs
    void import('#/core/cloud/serviceAccount').then(({ signInToCloud }) => signInToCloud());
  }, []);
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <Provider store={store}>
        <StatusBar style="auto" />
        <App />
        <ToastHost />
        <AlertHost />
        <PrintedPaper />
      </Provider>
    </SafeAreaProvider>
  );
};
