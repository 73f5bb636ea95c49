import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Image, StyleSheet, View } from 'react-native';

import { pushId } from '#/core/device/push';
import { leaveSecrets } from '#/core/device/secrets';
import type { Navigation, RouteName } from '#/core/navigation/types';
import { readSession } from '#/core/session/session';
import { look } from '#/core/ui/look';
import logo from '#img/logo.png';

/** A start waits so long for the push service to name a new phone, and for the stored session to be readable. */
const patience = 5000;

/** The route that the stored session opens; nothing while it `waits` for the phone's first push id, or to read it. */
export async function readTarget(waits = true): Promise<RouteName | undefined> {
  try {
    const { token, domain, deviceid } = await readSession('token', 'domain', 'deviceid');
    if (waits && !deviceid && !(await pushId())) return undefined;
    if (!token || !domain) return 'roleScreen';
    return domain === 'dokter' ? 'HomeDokter' : 'Home';
  } catch (error) {
    console.log('start:', (error as Error).message);
    if (waits) return undefined;
    leaveSecrets();
    return 'roleScreen';
  }
}

/** The app starts here, and again whenever an account has come or gone: it opens the home that fits, or the sign-in. */
export const AuthScreen = ({ navigation }: { navigation: Pick<Navigation, 'reset'> }) => {
  // no screen of an earlier account stays below
  const open = useEffectEvent((name: RouteName) => navigation.reset({ index: 0, routes: [{ name }] }));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    let left = false;
    const attempt = async (waits: boolean) => {
      const target = await readTarget(waits);
      if (left) return;
      left = Boolean(target);
      if (target) open(target);
      else timer = setTimeout(() => void attempt(waits), 500);
    };
    void attempt(true);
    const late = setTimeout(() => {
      clearTimeout(timer);
      void attempt(false);
    }, patience);
    return () => {
      left = true;
      clearTimeout(timer);
      clearTimeout(late);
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
