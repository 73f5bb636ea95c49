import { CommonActions } from '@react-navigation/native';

import { systemAlert } from '#/core/device/alert';
import { navigation } from '#/core/navigation/container';
import { isOutlet } from '#/core/session/outlet';
import { readSession, sessionCount } from '#/core/session/session';

/** The session whose user has been told. */
let told = -1;

/** Whoever works on without signing in is told again after that long: nothing can be had from the server. */
const rest = 60_000;
const tellAgain = () => {
  const session = told;
  setTimeout(() => {
    if (told === session) told = -1;
  }, rest);
};

/** Tells, once, that the server has ended the session, and leads to the login of that account. */
export async function signInAgain(): Promise<void> {
  if (told === sessionCount() || navigation.getCurrentRoute()?.name === 'loginScreen') return;
  told = sessionCount();
  const { domain, username, app_jenis, nama_lengkap } = await readSession('domain', 'username', 'app_jenis', 'nama_lengkap');
  const kind = domain === 'dokter' ? 'Praktik Mandiri' : isOutlet(app_jenis, 'wholesaler') ? 'PBF' : 'Apotek / Klinik';
  const type = domain === 'dokter' ? 'zuLoginDctr' : 'zulogin';
  const login = () => {
    tellAgain();
    navigation.dispatch(CommonActions.navigate('loginScreen', { type, title: kind, account: { domain, username } }));
  };
  systemAlert('', `Sesi akun ${nama_lengkap} sudah berakhir. Silakan masuk kembali.`, [
    { text: 'Tutup', onPress: tellAgain },
    { text: 'Masuk', onPress: login },
  ]);
}
