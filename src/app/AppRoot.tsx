import { reloadAppAsync } from 'expo';
import { StatusBar } from 'expo-status-bar';
import { useEffect, useState } from 'react';
import { Dimensions } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';

import { startPush } from '#/core/device/push';
import { Area } from '#/core/navigation/Area';
import type { Navigation, Place } from '#/core/navigation/types';
import { Boundary } from '#/core/ui/Boundary';
import { loadPoppins } from '#/core/ui/fonts';
import { AuthScreen, readTarget, Starting } from '#/sign-in/AuthScreen';
import { RoleScreen } from '#/sign-in/RoleScreen';

import { StageBadge } from './StageBadge';
import { StartFailed } from './StartFailed';

// Until somebody presses LOGIN, or is signed in already, the app is these two screens. The navigators and all that other
// screens need come in one piece: with a second import() the page would load what both share before it starts.
const loadRest = () => import('./afterStart');
type Rest = Awaited<ReturnType<typeof loadRest>>;

/** A browser measures its edges after the first drawing; it has none. */
const metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, width: Dimensions.get('window').width, height: Dimensions.get('window').height },
  insets: { top: 0, bottom: 0, left: 0, right: 0 },
};

// a browser answers before the first drawing, a phone after it
let stored: Place | undefined;
void readTarget().then((name) => (stored = name && { name }));

export const AppRoot = () => {
  useEffect(() => {
    startPush();
    // the first screen comes first
    const timers = [setTimeout(() => void loadPoppins(), 50), setTimeout(() => void loadRest().catch(() => undefined), 500)];
    return () => timers.forEach(clearTimeout);
  }, []);
  return (
    <SafeAreaProvider initialMetrics={metrics}>
      <StatusBar style="auto" />
      <Boundary failed={(again) => <StartFailed text="Terjadi kesalahan." onRetry={again} />}>
        <Start />
      </Boundary>
    </SafeAreaProvider>
  );
};

const Start = () => {
  const [place, open] = useState<Place>(stored ?? { name: 'AuthLoading' });
  // after a failure, or when a phone opens the app again in the same process, the session may be another one
  useEffect(() => () => void (stored = undefined), []);
  const navigation: Pick<Navigation, 'reset' | 'replace' | 'goBack'> = {
    reset: ({ routes }) => open(routes[0]!),
    replace: (name, ...[params]) => open({ name, params: params as object | undefined }),
    goBack: () => undefined,
  };
  if (place.name !== 'AuthLoading' && place.name !== 'roleScreen') return <Main start={place} />;
  return (
    <>
      <Area name={place.name}>
        {place.name === 'AuthLoading' ? <AuthScreen navigation={navigation} /> : <RoleScreen navigation={navigation} route={{}} />}
      </Area>
      <StageBadge />
    </>
  );
};

const Main = ({ start }: { start: Place }) => {
  const [rest, setRest] = useState<Rest | Error>();
  useEffect(() => {
    if (!rest) loadRest().then(setRest, setRest);
  }, [rest]);
  if (rest instanceof Error) {
    // something else that came in its place is never asked for again
    const again = () => (rest.name === 'AsyncRequireError' ? setRest(undefined) : void reloadAppAsync());
    return <StartFailed text="Aplikasi belum termuat. Silakan cek koneksi internet Anda." onRetry={again} />;
  }
  return rest ? <rest.App start={start} /> : <Starting />;
};
