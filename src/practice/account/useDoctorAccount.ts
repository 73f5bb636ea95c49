import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useCallback, useState } from 'react';

import { getItem, setItem } from '#/core/device/keyValue';
import { useReload } from '#/core/hooks/useReload';
import { cekCustom } from '#/core/server/customFeatures';
import { joinUrl, postForm } from '#/core/server/post';
import type { Accounts } from '#/core/session/accounts';
import { readAccounts, readSession, sessionCount, updateAccount } from '#/core/session/session';
import { BASE_API_DOKTER, practiceTenant } from '#/core/stage/config';

import { mDashboardAkun } from './documents';

const readUser = () => readSession('appid', 'reg', 'uid', 'username', 'gr_id', 'nama_lengkap', 'logo', 'nostr', 'dr_spclst');
type User = Awaited<ReturnType<typeof readUser>>;

type Field = { status: number | null; message: string | null } | null | undefined;

/** What went wrong, each thing once. A practice that has none of something hasn't failed. */
const failuresOf = (fields: Field[]) => [
  ...new Set(
    fields
      .filter((field) => !field?.status)
      .map((field) => (field ? field.message || 'Null messages' : '[C0] Gagal mengambil data!'))
      .filter((message) => !message.includes('not found')),
  ),
];

async function askPractice(client: ApolloClient, { appid, uid, reg }: User) {
  const input = JSON.stringify({ a: appid, id: uid, reg, resGraph: 'message status count data' });
  const asked = client.mutate({ mutation: mDashboardAkun, variables: { input }, fetchPolicy: 'no-cache', errorPolicy: 'all' });
  const data = await asked.then(
    (answer) => answer.data,
    (error: Error) => console.log('practice:', error.message),
  );
  const [patients, partners, menu] = [data?.mDashboardAkunPasien, data?.mDashboardAkunMitra, data?.mDashboardAkunMenu];
  return {
    patients: patients?.count ?? undefined,
    partners: partners?.count ?? undefined,
    names: new Map((menu?.data ?? []).map((row) => [row?.mn_url ?? '', row?.mnnama ?? ''])),
    failures: failuresOf([patients, partners, menu]),
  };
}

type Profile = { data?: Partial<Record<'nama_lengkap' | 'keterangan' | 'logo' | 'ket_suspend', string>> };

/** The doctor may have changed the profile in a page. */
async function getDataAkun(username: string, asked: number): Promise<void> {
  const fields = { u: username, a: practiceTenant };
  const answer = await postForm<Profile>(joinUrl(BASE_API_DOKTER(), 'ap-user-dokter/get-profil'), fields);
  const profile = answer.kind === 'done' && answer.data.data;
  if (!profile) return;
  const { nama_lengkap, logo, keterangan: nostr, ket_suspend: dr_spclst } = profile;
  // half an answer takes nothing away
  const told = Object.entries({ nama_lengkap, logo, nostr, dr_spclst }).filter(([, text]) => text != null);
  await updateAccount(Object.fromEntries(told), asked);
}

const pcareKey = (uid: string) => `pcare-${uid}`;

/** Whether the doctor has the bridge to BPJS PCare; what can't be had stays as it was. */
async function askPcare(uid: string, last: boolean): Promise<boolean> {
  const has = await cekCustom(uid, 'pcare');
  if (has !== undefined) await setItem(pcareKey(uid), String(has)).catch(() => undefined);
  return has ?? last;
}

type Practice = Omit<Awaited<ReturnType<typeof askPractice>>, 'failures'>;

/** Who is signed in, and what the account tab knows of the practice. `tell` hears what could not be had. */
export function useDoctorAccount(tell: (failures: string[]) => void) {
  const client = useApolloClient();
  const [user, setUser] = useState<User>();
  const [accounts, setAccounts] = useState<Accounts>({ list: [], active: -1 });
  const [practice, setPractice] = useState<Practice>({ patients: undefined, partners: undefined, names: new Map() });
  const [hasPcare, setPcare] = useState(false);

  const load = useCallback(async () => {
    const asked = sessionCount();
    const isCurrent = () => asked === sessionCount();
    const session = await readUser();
    const showUser = async () => {
      const [now, saved] = await Promise.all([readUser(), readAccounts()]);
      if (!isCurrent()) return;
      setUser(now);
      setAccounts(saved);
    };
    const hadPcare = (await getItem(pcareKey(session.uid)).catch(() => null)) === 'true';
    if (isCurrent()) setPcare(hadPcare);
    await showUser();
    await Promise.all([
      askPractice(client, session).then(({ failures, ...found }) => {
        if (!isCurrent()) return;
        setPractice(found);
        if (failures.length) tell(failures);
      }),
      askPcare(session.uid, hadPcare).then((has) => isCurrent() && setPcare(has)),
      getDataAkun(session.username, asked).then(showUser),
    ]);
  }, [client, tell]);

  const { refreshing, refresh } = useReload(load);
  return { user, accounts, practice, hasPcare, refreshing, refresh };
}
