import type { Feature } from '@backoffice/server/contract';

import { accountCall, renewToken } from './accounts';
import { pushNotice } from './push';
import { openRealtime } from './realtime';
import { identityPool, readObject, removeObject, writeObject } from './storage';

export default {
  start: openRealtime,
  routes: {
    'POST identitytoolkit.googleapis.com/v1/:call': accountCall,
    'POST securetoken.googleapis.com/v1/token': renewToken,
    'POST onesignal/api/v1/notifications': pushNotice,
    'POST cognito/': identityPool,
    'GET s3/:bucket/*': readObject,
    'PUT s3/:bucket/*': writeObject,
    'DELETE s3/:bucket/*': removeObject,
  },
} satisfies Feature;
