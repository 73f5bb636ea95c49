import type { Feature } from '@backoffice/server/contract';

export default {
  Mutation: {
    ravklogout: () => ({ status: 1, message: 'ok' }),
  },
  open: ['ravklogout'],
} satisfies Feature;
