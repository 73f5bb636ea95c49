import type { FirebaseApp } from 'firebase/app';
import { connectAuthEmulator, initializeAuth, inMemoryPersistence, signInWithEmailAndPassword } from 'firebase/auth';

import { firebaseKORA, firebasePELA } from '#/core/cloud/realtime';
import { firebaseKORAUserAuth, outside } from '#/core/stage/config';

const pause = 60_000;

async function signIn(app: FirebaseApp, label: string): Promise<void> {
  // signed in anew at each start, so no token has to be kept on the phone
  const auth = initializeAuth(app, { persistence: inMemoryPersistence });
  if (outside.firebaseAuth) connectAuthEmulator(auth, outside.firebaseAuth, { disableWarnings: true });
  const { email, password } = firebaseKORAUserAuth();
  try {
    await signInWithEmailAndPassword(auth, email, password);
    console.log(`Berhasil [${label}]`);
  } catch (error) {
    const { code, message } = error as { code?: string; message: string };
    console.log(message);
    if (code === 'auth/network-request-failed') setTimeout(() => void signIn(app, label), pause);
  }
}

/** Signs both projects in with the service account. Nothing waits for it. */
export function signInToCloud(): void {
  void signIn(firebaseKORA, '1');
  void signIn(firebasePELA, '2');
}
