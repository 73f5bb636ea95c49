import { type ApolloClient, CombinedGraphQLErrors } from '@apollo/client';

import { readNote, writeNote } from '#/core/device/notes';
import { asAccount, isRefusal } from '#/core/server/graphClient';
import { graphql } from '#/core/server/graphql';
import type { Account, Tokens } from '#/core/session/accounts';
import { readAccounts } from '#/core/session/session';
import { practiceTenant } from '#/core/stage/config';

const qLogout = graphql(`
  mutation Logout($appid: String, $deviceid: String) {
    ravklogout(appid: $appid, deviceid: $deviceid) {
      status
      message
    }
  }
`);

const qLogoutDokter = graphql(`
  mutation LogoutDokter($appid: String, $deviceid: String) {
    ravklogoutDokter(appid: $appid, deviceid: $deviceid) {
      status
      message
    }
  }
`);

/** An account that has left this phone, until its tenant's server knows: it would go on sending its notifications here. */
type Left = Tokens & { appid: string; deviceid: string };

const key = 'serverLogouts';

let last: Promise<unknown> = Promise.resolve();
/** Changes run one after the other. On a phone without room they hold until the app closes: whoever wants to leave can. */
function change(edit: (all: Left[]) => Left[]): Promise<void> {
  const run = last.then(async () => writeNote(key, JSON.stringify(edit(await readLeft()))));
  last = run.catch(() => undefined);
  return run;
}

const readLeft = async (): Promise<Left[]> => JSON.parse((await readNote(key)) || '[]') as Left[];

/** Notes that these accounts are about to leave, each once. */
export const noteLogout = (accounts: Account[]): Promise<void> =>
  change((all) => [
    ...all.filter((one) => !accounts.some(({ token }) => token.token === one.token)),
    ...accounts.map(({ datalogin: { affid, deviceid }, token }) => ({ appid: String(affid), deviceid: String(deviceid ?? ''), ...token })),
  ]);

/** Signs this phone out of a tenant on the server, as the account that has left. */
async function hapusLog(client: ApolloClient, { appid, deviceid, ...tokens }: Left): Promise<void> {
  const mutation = appid === practiceTenant ? qLogoutDokter : qLogout;
  await client.mutate({ mutation, variables: { appid, deviceid }, context: asAccount(tokens, { timeout: 15_000 }) });
}

const isLost = (request: Promise<void>): Promise<boolean> =>
  request.then(
    () => false,
    // tokens that were refused once are never taken again
    (error) => !CombinedGraphQLErrors.is(error) && !isRefusal(error),
  );

let underWay: Promise<unknown> = Promise.resolve();
/** Resolves once no logout is under way: one that arrives after the next login to the same tenant would sign that out. */
export const logoutsSent = (): Promise<unknown> => underWay;

/** Tells the servers who has left; what gets lost is sent again at the next start. A tenant that another account still uses hears nothing. */
export function sendLogouts(client: ApolloClient): Promise<void> {
  const sent = sendAll(client);
  underWay = Promise.allSettled([underWay, sent]);
  return sent;
}

async function sendAll(client: ApolloClient): Promise<void> {
  const { list } = await readAccounts();
  const inUse = new Set(list.map(({ datalogin }) => String(datalogin.affid)));
  const send = async (one: Left) => {
    if (!inUse.has(one.appid) && (await isLost(hapusLog(client, one)))) return;
    await change((all) => all.filter(({ token }) => token !== one.token));
  };
  await Promise.all((await readLeft()).map(send));
}
