import type { Feature } from '@backoffice/server/contract';
import { booksOf } from '@backoffice/world/outlets';
import { pageOf } from '@backoffice/world/report';

export default {
  Query: {
    /** The item master. */
    MasterobatV2: ({ inputMasobat: { appid, cari, ...input } }, { world, user }) => {
      const items = [...booksOf(world, user, appid).items.values()];
      const { page } = pageOf(items, { ...input, filter: cari }, ['obatkode', 'obatnama', 'barcode']);
      return { status: 1, message: '', obat: page };
    },
  },
} satisfies Feature;
