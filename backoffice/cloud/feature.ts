import type { Feature } from '@backoffice/server/contract';
import { identityPool, readObject, removeObject, writeObject } from './storage';

export default {
  routes: {
    'POST cognito/': identityPool,
    'GET s3/:bucket/*': readObject,
    'PUT s3/:bucket/*': writeObject,
    'DELETE s3/:bucket/*': removeObject,
  },
} satisfies Feature;
