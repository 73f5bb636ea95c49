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

export const AppRoot = () => {
  useEffect(() => {
    void loadPoppins();
    startPush();
    // the first screens don't wait for what only this needs
    setTimeout(() => void import('#/core/cloud/serviceAccount').then(({ signInToCloud }) => signInToCloud()), 2000);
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
