import type { Feature } from '@backoffice/server/contract';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';
import { uploadJson } from '@backoffice/world/uploads';

import { lookups, unitsAnswer } from './lookups';
import { purchases } from './purchases';

export default {
  Mutation: {
    TransSatuanObatV2: ({ inputTransaksi }, { world, user }) =>
      ownTenant(user, inputTransaksi) && unitsAnswer(booksOf(world, user), inputTransaksi.obatid),
  },
  routes: { 'POST purchasing/sys/upload-json': uploadJson, ...lookups, ...purchases },
} satisfies Feature;
