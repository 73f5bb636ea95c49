import { addNetworkStateListener } from 'expo-network';
import { AppState } from 'react-native';

let offline = false;
addNetworkStateListener(({ isConnected }) => (offline = isConnected === false));
/** The phone itself says that it has no network: what is asked now doesn't even leave it. */
export const isOffline = (): boolean => offline;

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
