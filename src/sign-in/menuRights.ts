import type { ApolloClient } from '@apollo/client';

import { waitFor } from '#/core/server/graphClient';
import type { VariablesOf } from '#/core/server/graphql';
import type { Account, MenuRights } from '#/core/session/accounts';
import { mutatGroupUser } from '#/sign-in/documents';

/** What an account's user group may open; nothing when that isn't known for it. Fails when there is no answer. */
export async function loadMenuRights(
  client: ApolloClient,
  { affid, gr_id, app_jenis, app_reg }: Account['datalogin'],
): Promise<MenuRights | undefined> {
  // each value goes back as the login answer gave it
  const inputMenuGroup = { affid, gr_id, app_jenis, time: '', reg: app_reg ?? '' };
  const variables = { inputMenuGroup } as VariablesOf<typeof mutatGroupUser>;
  // a switch of accounts holds up the whole app
  const context = waitFor(20_000);
  const { data } = await client.mutate({ mutation: mutatGroupUser, variables, context, fetchPolicy: 'no-cache' });
  if (!data) throw new Error('the answer is empty');
  const rights = data.mutGroupUserV2;
  if (!rights) return undefined;
  const { Items1, Items, menumini } = rights;
  return { aksesMenu: Items1 ?? [], aksesMenuHead: Items ?? [], aksesMenuMini: menumini ?? [] } as MenuRights;
}
