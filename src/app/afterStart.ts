import { signInToCloud } from '#/core/cloud/serviceAccount';
import { graphClient } from '#/core/server/graphClient';
import { sendLogouts } from '#/core/session/serverLogout';
import { onSessionChanged } from '#/core/session/session';
import { resetForSession, store } from '#/core/store/store';

// All that the first two screens don't need, in one piece.

export { App } from './App';

onSessionChanged((sameUser) => store.dispatch(resetForSession(sameUser)));
setTimeout(signInToCloud, 500);
// those that got lost
graphClient()
  .then(sendLogouts)
  .catch((error: Error) => console.log('server logout:', error.message));
