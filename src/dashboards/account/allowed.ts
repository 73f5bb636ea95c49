import type { ApolloClient } from '@apollo/client';

import { getItem, setItem } from '#/core/device/keyValue';
import { loadFeatures } from '#/core/server/customFeatures';
import { hasFeature } from '#/core/server/featureNames';
import type { MenuUser } from '#/dashboards/menu/entries';

import { isWhiteListed } from './whiteList';

/** What the back office allows the outlet. */
export type Allowed = Pick<MenuUser, 'isWhiteList' | 'customPenjualanbatch' | 'customRekamMedisGigi'>;

export const nothingYet: Allowed = { isWhiteList: false, customPenjualanbatch: false, customRekamMedisGigi: false };

const keyOf = (appid: string) => `allowed-${appid}`;

/** As it was last known, so that the menu opens with the rows that it had. */
export async function lastAllowed(appid: string): Promise<Allowed> {
  try {
    return { ...nothingYet, ...(JSON.parse((await getItem(keyOf(appid))) ?? '{}') as Allowed) };
  } catch {
    return nothingYet;
  }
}

/** As it is now; what can't be had stays as it was. */
export async function askAllowed(client: ApolloClient, { appid, domain }: Record<'appid' | 'domain', string>): Promise<Allowed> {
  const [last, isWhiteList, features] = await Promise.all([
    lastAllowed(appid),
    isWhiteListed(client, domain),
    loadFeatures({ client }).catch(() => undefined),
  ]);
  const allowed = {
    isWhiteList: isWhiteList ?? last.isWhiteList,
    customPenjualanbatch: features ? hasFeature(features, 'batches') : last.customPenjualanbatch,
    customRekamMedisGigi: features ? hasFeature(features, 'dentalRecords') : last.customRekamMedisGigi,
  };
  await setItem(keyOf(appid), JSON.stringify(allowed)).catch(() => undefined);
  return allowed;
}
