import type { Feature } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import type { Account, Books } from '@backoffice/world/books';
import { cash, sumOf } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { ownTenant } from '@backoffice/world/people';

/** People who follow an outlet in the patients' app, by tenant. */
const followers = part(
  () =>
    new Map([
      ['101', { totalapotek: 128, totalklinik: 0 }],
      ['102', { totalapotek: 54, totalklinik: 211 }],
    ]),
);

/** What lies on the outlet's accounts of a kind. */
const balance = (books: Books, wanted: Account['group']) => {
  const money = cash(books);
  return sumOf(books.accounts.values(), ({ akid, group }) => (group === wanted ? money.get(akid)! : 0));
};

/** Tenants, by domain, whose staff may order trainers. */
const whiteList = part(() => new Set(['melati']));

export default {
  Mutation: {
    mainMenuWhiteList: ({ t }, { world }) => ({ status: whiteList(world).has(t) ? 1 : 0 }),
    mutFollowerCount: ({ appid }, { world, user }) => {
      const { affid } = ownTenant(user, { affid: appid });
      const books = booksOf(world, user);
      return {
        status: 1,
        message: 'ok',
        data: [followers(world).get(affid) ?? { totalapotek: 0, totalklinik: 0 }],
        saldoDompi: balance(books, 'dompi'),
        saldoTikro: balance(books, 'tikro'),
      };
    },
  },
} satisfies Feature;
