import type { ApolloClient } from '@apollo/client';
import type { Dispatch } from '@reduxjs/toolkit';

import { answerOf } from '#/core/server/graphAnswer';
import { graphql } from '#/core/server/graphql';
import { readSession, sessionCount } from '#/core/session/session';
import { setSaldoDompi, setSaldoTikro } from '#/wallet/wallet';

const mutFollowerCount = graphql(`
  mutation FollowerCount($appid: String) {
    mutFollowerCount(appid: $appid) {
      status
      data {
        totalapotek
        totalklinik
      }
      saldoDompi
      saldoTikro
    }
  }
`);

/** Asks for both balances and keeps them; the outlet's followers come with them. Nothing when they can't be had. */
export async function loadFollower(client: ApolloClient, dispatch: Dispatch) {
  const asked = sessionCount();
  const { appid } = await readSession('appid');
  const request = client.mutate({ mutation: mutFollowerCount, variables: { appid }, fetchPolicy: 'no-cache' });
  const answer = await answerOf(request, 'mutFollowerCount');
  if (answer.kind !== 'done' || asked !== sessionCount()) return undefined;
  const { data, saldoDompi, saldoTikro } = answer.data;
  dispatch(setSaldoDompi(saldoDompi ?? undefined));
  dispatch(setSaldoTikro(saldoTikro ?? undefined));
  return { followers: data?.[0], saldo: saldoDompi, tikro: saldoTikro };
}

/** Something was paid: what was known of the balances no longer holds, also when the new ones can't be had. */
export function balancesChanged(client: ApolloClient, dispatch: Dispatch) {
  dispatch(setSaldoDompi(undefined));
  dispatch(setSaldoTikro(undefined));
  return loadFollower(client, dispatch);
}
