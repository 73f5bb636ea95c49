import type { Feature } from '@backoffice/server/contract';

export default {
  Query: {
    customAll: () => ({ items: [{ cst_id: 82 }] }),
  },
  Mutation: {
    ravklogout: () => ({ status: 1, message: 'ok' }),
  },
  open: ['ravklogout'],
} satisfies Feature;
