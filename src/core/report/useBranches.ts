import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';

import { GetFile, SaveFile } from '#/core/cloud/jsonCache';
import type { Branch } from '#/core/report/branches';
import { graphql } from '#/core/server/graphql';
import { readSession } from '#/core/session/session';

export const mlistCabang = graphql(`
  mutation ListCabang($a: String, $device: String) {
    listCabang(a: $a, device: $device) {
      status
      message
      data {
        cbid
        appidinduk
        appidcabang
        cbstatus
        domain
        reg
        appjenis
        nama
      }
    }
  }
`);

const cache = 'listCabang.json';

/** The tenant's branches, from its file, else from the server; none when there are none, or when neither can be had. */
async function loadBranches(client: ApolloClient, appid: string): Promise<Branch[]> {
  const file = await GetFile<{ data: Branch[] }>({ path: appid, filename: cache });
  if (file && file.data?.length) return file.data;
  const { data } = await client.mutate({ mutation: mlistCabang, variables: { a: appid, device: 'mobile' }, fetchPolicy: 'no-cache' });
  const answer = data?.listCabang;
  if (answer?.status !== 1 || !answer.data?.length) return [];
  const branches = answer.data as Branch[];
  void SaveFile({ path: appid, filename: cache, object: JSON.stringify({ data: branches }), config: { contentType: 'application/json' } });
  return branches;
}

/** Whose report is shown: the signed-in tenant or one of its branches. */
export type Tenant = { appid: string; reg: string; app_jenis: string; nama: string };

/** `tenant` is known once the branches are: a report's first request then already asks for the right one. */
export function useBranches(offered: boolean) {
  const client = useApolloClient();
  const [branches, setBranches] = useState<Branch[]>([]);
  const [tenant, setTenant] = useState<Tenant>();
  useEffect(() => {
    const load = async () => {
      const session = await readSession('appid', 'reg', 'app_jenis');
      const found = offered ? await loadBranches(client, session.appid).catch(() => []) : [];
      const [first] = found;
      setBranches(found);
      setTenant({ ...session, nama: '', ...(first && { appid: first.appidinduk, reg: first.reg, nama: first.nama }) });
    };
    void load();
  }, [client, offered]);
  const choose = ({ appidcabang, reg, appjenis, nama }: Branch) => setTenant({ appid: appidcabang, reg, app_jenis: String(appjenis), nama });
  return { branches, tenant, choose };
}
