import { addNetworkStateListener } from 'expo-network';
import { AppState } from 'react-native';

/** Runs when open connections may have died in silence: the phone has changed its network, or the app comes back to the front. */
export function onConnectionDoubtful(run: () => void): void {
  let network: string | undefined;
  addNetworkStateListener(({ type, isConnected }) => {
    const before = network;
    network = isConnected ? type : 'none';
    if (isConnected && before !== undefined && before !== network) run();
  });
  let away = false;
  AppState.addEventListener('change', (state) => {
    if (state === 'active' && away) run();
    away = state === 'background' || (away && state !== 'active');
  });
}
