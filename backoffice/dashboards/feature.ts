import type { Feature } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { ownTenant } from '@backoffice/world/people';

/** People who follow an outlet in the patients' app, by tenant. */
const followers = part(
  () =>
    new Map([
      ['101', { totalapotek: 128, totalklinik: 0 }],
      ['102', { totalapotek: 54, totalklinik: 211 }],
    ]),
);

/** What a tenant has in the Dompi wallet and in Tikro coins. */
export const wallets = part(
  () =>
    new Map([
      ['101', { saldoDompi: 1_250_000, saldoTikro: 75_500 }],
      ['102', { saldoDompi: 3_480_000, saldoTikro: 0 }],
      ['103', { saldoDompi: 12_900_000, saldoTikro: 150_000 }],
    ]),
);

/** Tenants, by domain, whose staff may order trainers. */
const whiteList = part(() => new Set(['melati']));

export default {
  Mutation: {
    mainMenuWhiteList: ({ t }, { world }) => ({ status: whiteList(world).has(t) ? 1 : 0 }),
    mutFollowerCount: ({ appid }, { world, user }) => {
      const { affid } = ownTenant(user, { affid: appid });
      return {
        status: 1,
        message: 'ok',
        data: [followers(world).get(affid) ?? { totalapotek: 0, totalklinik: 0 }],
        ...(wallets(world).get(affid) ?? { saldoDompi: 0, saldoTikro: 0 }),
      };
    },
  },
} satisfies Feature;
