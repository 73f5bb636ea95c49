import type { ApolloClient } from '@apollo/client';

import { getDataCustom as readFeatures } from '#/core/server/customFeatures';
import { joinUrl, postForm } from '#/core/server/post';
import { defaultWarehouse, loadWarehouses } from '#/core/server/warehouses';
import { getIdentitas } from '#/core/session/identity';
import { branch } from '#/core/stage/branch';
import { BASE_API_PENJUALAN } from '#/core/stage/config';
import { inSession } from '#/core/store/inSession';
import type { AppDispatch, RootState } from '#/core/store/store';
import { snackWarning } from '#/core/ui/toast';
import { loadMembership, loadSettings } from '#/sale/settings';
import { setState, setStgMembership } from '#/sale/state';
import type { Id, SalesPerson, Warehouse, WarehouseChoice } from '#/sale/types';

// What the till asks for when it opens. None of these fails: each answers for itself, and the others go on.

type Client = { client: ApolloClient };

/** On a dead connection the till says so in the end, instead of waiting for good. */
const patience = { done: 'any', timeout: 20_000 } as const;

const saleOf = (getState: () => RootState) => getState().transaksipenjualanReducer;

const log = (what: string) => (error: Error) => console.log(what, error.message);

/** Fees and tax. Gives them with the bank accounts. */
export const getLocaldataSetting =
  ({ client }: Client) =>
  (dispatch: AppDispatch) =>
    dispatch(
      inSession(
        () => loadSettings({ client }),
        (found) => (found?.stgApp ? setState({ stgApp: found.stgApp }) : undefined),
      ),
    );

export const getDataCustom =
  ({ client }: Client) =>
  async (dispatch: AppDispatch): Promise<void> => {
    // an empty list may be one that couldn't be had
    await dispatch(
      inSession(
        () => readFeatures({ client }),
        (listCustom) => (listCustom.length ? setState({ listCustom }) : undefined),
      ),
    );
  };

export const getStgMembership =
  () =>
  async (dispatch: AppDispatch): Promise<void> => {
    await dispatch(inSession(loadMembership, setStgMembership)).catch(log('member promotions:'));
  };

/** Whether the cashier has a shift open. */
export const getDataShift =
  () =>
  async (dispatch: AppDispatch): Promise<'open' | 'closed' | 'unknown'> => {
    type Shift = { shfkode: string; shfid: Id };
    const ask = async () => {
      const { appid: a, uid: id, reg } = await getIdentitas();
      const answer = await postForm<{ status: number; data?: Shift[] }>(
        joinUrl(branch.serverUrl, 'apgantishift/index'),
        { a, id, reg },
        patience,
      );
      const { status, data } = answer.kind === 'done' ? Object(answer.data) : {};
      return { closed: String(status) === '0', shift: (data as Shift[] | undefined)?.[0] };
    };
    const { closed, shift } = await dispatch(
      inSession(ask, (found) =>
        !found.closed && found.shift ? setState({ shift: { shfkode: found.shift.shfkode, shfid: found.shift.shfid } }) : undefined,
      ),
    );
    if (closed) return 'closed';
    return shift ? 'open' : 'unknown';
  };

/** A user may have a warehouse of their own, and then sells from no other. */
async function ownWarehouse(): Promise<WarehouseChoice | false | undefined> {
  const { appid: a, reg, uid } = await getIdentitas();
  const setting = await postForm<{ gudid: Id } | null>(
    joinUrl(BASE_API_PENJUALAN(), 'appenjualanobat-batch/pengaturan-gudang'),
    { a, reg, uid },
    patience,
  );
  if (setting.kind !== 'done') console.log('PJ001');
  if (setting.kind !== 'done' || !setting.data) return undefined;
  const url = joinUrl(branch.serverUrl, `apgudang/view?id=${encodeURIComponent(setting.data.gudid)}`);
  const answer = await postForm<Warehouse | null>(url, { a, reg }, patience);
  if (answer.kind !== 'done' || !answer.data) {
    console.log('PJ002');
    return false;
  }
  const { gudid, gudnama } = answer.data;
  return { gudlist: [answer.data], gudid, gudiddefault: gudid, gudnama };
}

/** The tenant's warehouses with its default one chosen; nothing when it has none. */
async function tenantWarehouses(client: ApolloClient): Promise<WarehouseChoice | undefined> {
  const { appid: affid, reg } = await getIdentitas();
  const gudlist = await loadWarehouses(client, { affid, reg });
  const first = defaultWarehouse(gudlist);
  return first && { gudlist, gudid: first.gudid, gudiddefault: first.gudid, gudnama: first.gudnama };
}

export const getGudang =
  ({ client }: Client) =>
  async (dispatch: AppDispatch, getState: () => RootState): Promise<void> => {
    const ask = async () => (await ownWarehouse()) ?? (await tenantWarehouses(client));
    const store = (found: WarehouseChoice | false | undefined) => {
      if (!found) return undefined;
      // lines that wait in the cart were priced and counted in the warehouse that was chosen for them
      const { cart, gudang } = saleOf(getState);
      const chosen = cart.length > 0 && found.gudlist.find(({ gudid }) => String(gudid) === String(gudang.gudid));
      return setState({ gudang: chosen ? { ...found, gudid: chosen.gudid, gudnama: chosen.gudnama } : found });
    };
    await dispatch(inSession(ask, store)).catch(log('warehouses:'));
  };

/** The people who can be credited with a sale; says whether they could be had. */
export const getSales =
  () =>
  async (dispatch: AppDispatch, getState: () => RootState): Promise<boolean> => {
    const ask = async () => {
      const { appid: a, reg, uid } = await getIdentitas();
      return postForm<SalesPerson[] | null>(joinUrl(BASE_API_PENJUALAN(), 'appenjualanobat-batch/datasales'), { a, reg, uid }, patience);
    };
    const answer = await dispatch(
      inSession(ask, (found) =>
        found.kind === 'done' && Array.isArray(found.data)
          ? setState({ sales: { ...saleOf(getState).sales, saleslist: found.data } })
          : undefined,
      ),
    );
    if (answer.kind === 'done' && Array.isArray(answer.data)) return true;
    snackWarning(`${answer.kind === 'failed' ? '[PJ003]' : '[PJ004]'} Gagal mengambil data sales!`);
    return false;
  };
