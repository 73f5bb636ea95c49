import type { Feature } from '@backoffice/server/contract';
import { itemOf } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';
import { pageOf } from '@backoffice/world/report';

import { counts } from './counts';
import { matching } from './matching';

export default {
  Query: {
    ...counts.Query,
    ...matching.Query,
    /** The item master. */
    MasterobatV2: ({ inputMasobat: { appid, cari, ...input } }, { world, user }) => {
      const items = [...booksOf(world, user, appid).items.values()];
      const { page } = pageOf(items, { ...input, filter: cari }, ['obatkode', 'obatnama', 'barcode']);
      return { status: 1, message: '', obat: page };
    },
    MasterobatDetailV2: ({ inputMasobat: { appid, obatid } }, { world, user }) => {
      const item = itemOf(booksOf(world, user, appid), obatid);
      return { status: true, obat: { ...item, obatkemasan: item.units.map(({ sonama }) => sonama).join(', ') } };
    },
  },
  Mutation: {
    ...counts.Mutation,
    ...matching.Mutation,
    UpdateFotoObatV2: ({ inputMasobat: { appid, obatid, obatfoto } }, { world, user }) => {
      const books = booksOf(world, user, appid);
      const item = itemOf(books, obatid);
      books.items.set(item.obatid, { ...item, obatfoto });
      return { status: true };
    },
  },
} satisfies Feature;
