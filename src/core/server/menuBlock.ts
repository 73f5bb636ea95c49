import type { ApolloClient } from '@apollo/client';

import { waitFor } from '#/core/server/graphClient';
import { graphql } from '#/core/server/graphql';

const mutBlokMenu = graphql(`
  mutation BlokMenu($input: reqStateMenu!) {
    mutcekMn(inputStateMenu: $input) {
      status
      menu {
        mnnama
        mnstatus
        mnheader
        mntitle
        mnmessage
      }
    }
  }
`);

/** What users are told of a menu under maintenance: its name, a heading and a message. */
export type MenuNotice = Record<'mnheader' | 'mntitle' | 'mnmessage', string>;

/** The notice of a menu that is under maintenance, false for one that isn't; nothing when the server doesn't say. Rejects when it can't be asked. */
export async function blockedMenu(client: ApolloClient, mnnama: string): Promise<MenuNotice | false | undefined> {
  // a screen waits for this
  const context = waitFor(20_000);
  const { data } = await client.mutate({ mutation: mutBlokMenu, variables: { input: { mnnama } }, context, fetchPolicy: 'no-cache' });
  if (!data) return undefined;
  const { status, menu } = data.mutcekMn ?? {};
  return status === true && { mnheader: menu?.mnheader ?? '', mntitle: menu?.mntitle ?? '', mnmessage: menu?.mnmessage ?? '' };
}
