import type { FirebaseApp } from 'firebase/app';
import { connectAuthEmulator, initializeAuth, inMemoryPersistence, signInWithEmailAndPassword } from 'firebase/auth';

import { firebaseKORA, firebasePELA } from '#/core/cloud/realtime';
import { inTime } from '#/core/server/inTime';
import { firebaseKORAUserAuth, outside } from '#/core/stage/config';

const pause = 60_000;

function gate() {
  let open = () => {};
  const opened = new Promise<void>((done) => (open = done));
  return { open: () => open(), opened };
}
const projects = { kora: gate(), pela: gate() };
/** Resolves once the project has answered the sign-in, or doesn't: what its rules keep from strangers is open then. */
export const cloudSignedIn = (project: keyof typeof projects = 'kora'): Promise<void> =>
  inTime(projects[project].opened).catch(() => undefined);

async function signIn(app: FirebaseApp, label: string, done: () => void): Promise<void> {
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
  void signIn(firebaseKORA, '1', projects.kora.open);
  void signIn(firebasePELA, '2', projects.pela.open);
}
