import { StatusBar } from 'expo-status-bar';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { App } from './App';

export const AppRoot = () => (
  <SafeAreaProvider>
    <StatusBar style="auto" />
    <App />
  </SafeAreaProvider>
);
