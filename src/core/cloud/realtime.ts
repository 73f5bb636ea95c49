import { type FirebaseApp, getApps, initializeApp } from 'firebase/app';
import { type Database, type DatabaseReference, forceWebSockets, getDatabase, goOffline, goOnline, ref } from 'firebase/database';

import { onConnectionDoubtful } from '#/core/device/network';
import { onSessionChanged } from '#/core/session/session';
import { firebaseKORAConfig, firebasePELAConfig } from '#/core/stage/config';

export {
  child,
  type DatabaseReference,
  type DataSnapshot,
  equalTo,
  get,
  onChildAdded,
  onChildChanged,
  onChildRemoved,
  onValue,
  orderByChild,
  push,
  query,
  ref,
  remove,
  serverTimestamp,
  set,
  update,
} from 'firebase/database';

forceWebSockets();

const named = (name: string, config: object): FirebaseApp => getApps().find((app) => app.name === name) ?? initializeApp(config, name);

/** The patient app's project, signed in with the service account. */
export const firebasePELA = named('firebasePELA', firebasePELAConfig());
/** The staff app's project, signed in with the service account. */
export const firebaseKORA = named('firebaseKORA', firebaseKORAConfig());

const used = new Set<Database>();
const databaseOf = (app: FirebaseApp): Database => {
  const database = getDatabase(app);
  used.add(database);
  return database;
};

// a payment must not wait until the client notices by itself that nothing can arrive any more
onConnectionDoubtful(() => {
  for (const database of used) {
    goOffline(database);
    goOnline(database);
  }
});

/** The staff app's realtime database. */
export const getDBKORA = (): Database => databaseOf(firebaseKORA);
export const getRefKORA = (path: string): DatabaseReference => ref(getDBKORA(), path);
/** A place in the patient app's realtime database; its root without a path. */
export const getRefPELA = (path?: string): DatabaseReference => ref(databaseOf(firebasePELA), path);

/**
 * Ends a listener with the session, if nobody ended it before. Gives the end of it.
 *
 *   const stop = watch(onChildChanged(getRefKORA(path), paid));
 */
export function watch(stop: () => void): () => void {
  const end = () => {
    forget();
    stop();
  };
  const forget = onSessionChanged(end);
  return end;
}
