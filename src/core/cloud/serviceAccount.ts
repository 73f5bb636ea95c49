import type { FirebaseApp } from 'firebase/app';
import { connectAuthEmulator, initializeAuth, inMemoryPersistence, signInWithEmailAndPassword } from 'firebase/auth';

import { firebaseKORA, firebasePELA } from '#/core/cloud/realtime';
import { firebaseKORAUserAuth, outside } from '#/core/stage/config';

const pause = 60_000;

let answered = () => {};
const answer = new Promise<void>((done) => (answered = done));
/** Resolves once the staff project has answered the sign-in, or doesn't: what its rules keep from strangers is open then. */
export const cloudSignedIn = (): Promise<void> => Promise.race([answer, new Promise<void>((done) => setTimeout(done, 15_000))]);

async function signIn(app: FirebaseApp, label: string, done = () => {}): Promise<void> {
  // signed in anew at each start, so no token has to be kept on the phone
  const auth = initializeAuth(app, { persistence: inMemoryPersistence });
  if (outside.firebaseAuth) connectAuthEmulator(auth, outside.firebaseAuth, { disableWarnings: true });
  const { email, password } = firebaseKORAUserAuth();
  try {
    await signInWithEmailAndPassword(auth, email, password);
    console.log(`Berhasil [${label}]`);
    done();
  } catch (error) {
    const { code, message } = error as { code?: string; message: string };
    console.log(message);
    if (code === 'auth/network-request-failed') setTimeout(() => void signIn(app, label, done), pause);
    else done();
  }
}

/** Signs both projects in with the service account. Nothing waits for it. */
export function signInToCloud(): void {
  void signIn(firebaseKORA, '1', answered);
  void signIn(firebasePELA, '2');
}
