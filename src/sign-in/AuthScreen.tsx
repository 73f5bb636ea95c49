import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import { pushId } from '#/core/device/push';
import type { Navigation, RouteName } from '#/core/navigation/types';
import { readSession } from '#/core/session/session';
import { look } from '#/core/ui/look';
import logo from '#img/logo.png';

/** The route that the stored session opens; nothing as long as the push service has never had a name for this phone. */
export async function readTarget(): Promise<RouteName | undefined> {
  try {
    const { token, domain, deviceid } = await readSession('token', 'domain', 'deviceid');
    if (!deviceid && !(await pushId())) return undefined;
    if (!token || !domain) return 'roleScreen';
    return domain === 'dokter' ? 'HomeDokter' : 'Home';
  } catch (error) {
    console.log('start:', (error as Error).message);
    return undefined;
  }
}

/** The app starts here, and again whenever an account has come or gone: it opens the home that fits, or the sign-in. */
export const AuthScreen = ({ navigation }: { navigation: Pick<Navigation, 'reset'> }) => {
  // no screen of an earlier account stays below
  const open = useEffectEvent((name: RouteName) => navigation.reset({ index: 0, routes: [{ name }] }));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let left = false;
    const attempt = async () => {
      const target = await readTarget();
      if (left) return;
      if (target) open(target);
      else timer = setTimeout(attempt, 500);
    };
    void attempt();
    return () => {
      left = true;
      clearTimeout(timer);
    };
  }, []);
  return <Starting />;
};

export const Starting = () => (
  <View style={styles.page}>
    <Image source={logo} resizeMode="contain" style={styles.logo} accessibilityLabel="Ravika" />
    <ActivityIndicator aria-label="Memuat" size="large" color={look.brand} />
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, backgroundColor: look.white },
  logo: { width: 170, height: 145 },
});
