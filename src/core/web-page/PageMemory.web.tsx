import { useEffect } from 'react';

import { onSessionChanged } from '#/core/session/session';

export const noteIdentityGiven = (): void => undefined;

/** In a browser the pages lie beside the app, in the same storage. */
export const PageMemory = () => {
  useEffect(() => onSessionChanged(() => ['usrInfo', 'usr'].forEach((key) => localStorage.removeItem(key))), []);
  return null;
};
