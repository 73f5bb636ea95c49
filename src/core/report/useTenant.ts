import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useEffect, useState } from 'react';

import { GetFile, SaveFile } from '#/core/cloud/jsonCache';
import type { Branch } from '#/core/report/branches';
import { graphql } from '#/core/server/graphql';
import { onSessionChanged, readSession } from '#/core/session/session';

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

/** What was found since the sign-in, by tenant. Most have no branches, and each report would ask two servers about them. */
const known = new Map<string, Branch[]>();
onSessionChanged(() => known.clear());

/** The tenant's branches, from its file, else from the server; none when there are none, or when neither can be had. */
async function loadBranches(client: ApolloClient, appid: string): Promise<Branch[]> {
  const found = known.get(appid) ?? (await askForBranches(client, appid));
  known.set(appid, found);
  return found;
}

async function askForBranches(client: ApolloClient, appid: string): Promise<Branch[]> {
  const file = await GetFile<{ data: Branch[] }>({ path: appid, filename: cache });
  if (file && file.data?.length) return file.data;
  const { data } = await client.mutate({ mutation: mlistCabang, variables: { a: appid, device: 'mobile' }, fetchPolicy: 'no-cache' });
  const answer = data?.listCabang;
  if (!answer) throw new Error('the answer is empty');
  if (answer.status !== 1 || !answer.data?.length) return [];
  const branches = answer.data as Branch[];
  void SaveFile({ path: appid, filename: cache, object: JSON.stringify({ data: branches }), config: { contentType: 'application/json' } });
  return branches;
}

/** Whose report is shown: the signed-in tenant or one of its branches. */
export type Tenant = {
  affid: string;
  reg: string;
  /** The branch's kind of outlet. */
  app_jenis: string;
  /** The user's own kind of outlet, until the user chooses a branch. */
  ownJenis: string;
};

export type BranchMenu = {
  /** The report's menu address. */
  url: string;
  /** 1: for pharmacies, 2: for clinics; for both unless told. */
  mn_app_jenis?: 1 | 2;
  /** The report doesn't wait for the branches: it asks for the signed-in tenant first. */
  early?: boolean;
};

/** With a menu the tenant's branches can be chosen, and the first one is. `branch` is for a BranchButton. */
export function useTenant(menu?: BranchMenu) {
  const client = useApolloClient();
  const [branches, setBranches] = useState<Branch[]>([]);
  const [tenant, setTenant] = useState<Tenant & { nama?: string }>();
  const offered = Boolean(menu);
  const early = Boolean(menu?.early);
  useEffect(() => {
    const load = async () => {
      const { appid: affid, reg, app_jenis } = await readSession('appid', 'reg', 'app_jenis');
      const own = { affid, reg, app_jenis, ownJenis: app_jenis };
      if (early) setTenant(own);
      const found = offered ? await loadBranches(client, affid).catch(() => []) : [];
      const [first] = found;
      setBranches(found);
      setTenant(
        first ? { affid: first.appidinduk, reg: first.reg, app_jenis: String(first.appjenis), ownJenis: app_jenis, nama: first.nama } : own,
      );
    };
    void load();
  }, [client, offered, early]);
  const choose = ({ appidcabang, reg, appjenis, nama }: Branch) =>
    setTenant({ affid: appidcabang, reg, app_jenis: String(appjenis), ownJenis: String(appjenis), nama });
  return { tenant, branch: { menu, branches, choose, active: tenant } };
}
