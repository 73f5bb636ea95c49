import type { ApolloClient } from '@apollo/client';

import { asAccount } from '#/core/server/graphClient';
import type { VariablesOf } from '#/core/server/graphql';
import type { Account, MenuRights } from '#/core/session/accounts';
import { mutatGroupUser } from '#/sign-in/documents';

/**
 * The account with what its user group may open, and with the tokens that the server has renewed meanwhile; nothing when no
 * rights are known for it. Fails when there is no answer.
 */
export async function withMenuRights(client: ApolloClient, { datalogin, token }: Account): Promise<Account | undefined> {
  const { affid, gr_id, app_jenis, app_reg } = datalogin;
  // each value goes back as the login answer gave it
  const inputMenuGroup = { affid, gr_id, app_jenis, time: '', reg: app_reg ?? '' };
  const variables = { inputMenuGroup } as VariablesOf<typeof mutatGroupUser>;
  let tokens = token;
  // a switch of accounts holds up the whole app
  const context = asAccount(token, { timeout: 20_000, renewed: (fresh) => (tokens = { ...tokens, ...fresh }) });
  const { data } = await client.mutate({ mutation: mutatGroupUser, variables, context, fetchPolicy: 'no-cache' });
  if (!data) throw new Error('the answer is empty');
  const rights = data.mutGroupUserV2;
  if (!rights) return undefined;
  const { Items1, Items, menumini } = rights;
  // a group may have none; where some were known, half an answer would take the whole menu away
  if (!Items1 && datalogin.aksesMenu?.length) throw new Error('the answer holds no rights');
  const known = { aksesMenu: Items1 ?? [], aksesMenuHead: Items ?? [], aksesMenuMini: menumini ?? [] } as MenuRights;
  return { datalogin: { ...datalogin, ...known }, token: tokens };
}
