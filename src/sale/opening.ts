import type { ApolloClient } from '@apollo/client';

import { loadFeatures } from '#/core/server/customFeatures';
import { wait } from '#/core/server/inTime';
import { joinUrl, postForm } from '#/core/server/post';
import { defaultWarehouse, loadWarehouses } from '#/core/server/warehouses';
import { getIdentitas } from '#/core/session/identity';
import { sessionCount } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { BASE_API_PENJUALAN } from '#/core/stage/config';
import { inSession } from '#/core/store/inSession';
import type { AppDispatch, RootState } from '#/core/store/store';
import { snackWarning } from '#/core/ui/toast';
import { loadMembership, loadSettings } from '#/sale/settings';
import { setState, setStgMembership } from '#/sale/state';
import type { Id, SalesPerson, Warehouse, WarehouseChoice } from '#/sale/types';

type Client = { client: ApolloClient };

/** On a dead connection the till says so in the end, instead of waiting for good. */
const patience = { done: 'any', timeout: 20_000 } as const;

const saleOf = (getState: () => RootState) => getState().transaksipenjualanReducer;

/** Fees and tax. */
const getLocaldataSetting = ({ client }: Client) =>
  inSession(
    () => loadSettings({ client }),
    ({ stgApp }) => (stgApp ? setState({ stgApp }) : undefined),
  );

const getDataCustom = ({ client }: Client) =>
  inSession(
    () => loadFeatures({ client }),
    (listCustom) => setState({ listCustom }),
  );

const getStgMembership = () => inSession(loadMembership, setStgMembership);

/** Whether the cashier has a shift open. One request that gets lost doesn't close the till: there are three tries, within the patience of one. */
export const getDataShift =
  () =>
  async (dispatch: AppDispatch): Promise<'open' | 'closed' | 'unknown'> => {
    type Shift = { shfkode: string; shfid: Id };
    const ask = async () => {
      const { appid: a, uid: id, reg } = await getIdentitas();
      const began = Date.now();
      for (let tries = 1; ; tries++) {
        const url = joinUrl(branch.serverUrl, 'apgantishift/index');
        const answer = await postForm<{ status: number; data?: Shift[] }>(url, { a, id, reg }, patience);
        const { status, data } = answer.kind === 'done' ? Object(answer.data) : {};
        const found = { closed: String(status) === '0', shift: (data as Shift[] | undefined)?.[0] };
        if (found.closed || found.shift || tries === 3 || Date.now() - began >= patience.timeout) return found;
        await wait(1000);
      }
    };
    const { closed, shift } = await dispatch(
      inSession(ask, (found) =>
        !found.closed && found.shift ? setState({ shift: { shfkode: found.shift.shfkode, shfid: found.shift.shfid } }) : undefined,
      ),
    );
    if (closed) return 'closed';
    return shift ? 'open' : 'unknown';
  };

/** A user may have a warehouse of their own, and then sells from no other. Rejects when that can't be found out. */
async function ownWarehouse(): Promise<WarehouseChoice | undefined> {
  const { appid: a, reg, uid } = await getIdentitas();
  const setting = await postForm<{ gudid?: Id } | string | null>(
    joinUrl(BASE_API_PENJUALAN(), 'appenjualanobat-batch/pengaturan-gudang'),
    { a, reg, uid },
    patience,
  );
  // who has none gets an empty answer; a text is a page that came instead of one
  if (setting.kind !== 'done' || (typeof setting.data === 'string' && setting.data.trim())) throw new Error('PJ001');
  const own = typeof setting.data === 'object' && setting.data?.gudid;
  if (!own) return undefined;
  const url = joinUrl(branch.serverUrl, `apgudang/view?id=${encodeURIComponent(own)}`);
  const answer = await postForm<Warehouse | null>(url, { a, reg }, patience);
  const found = answer.kind === 'done' ? answer.data : null;
  if (!found?.gudid) throw new Error('PJ002');
  const { gudid, gudnama } = found;
  return { gudlist: [found], gudid, gudiddefault: gudid, gudnama };
}

/** The tenant's warehouses with its default one chosen; nothing when it has none. */
async function tenantWarehouses(client: ApolloClient): Promise<WarehouseChoice | undefined> {
  const { appid: affid, reg } = await getIdentitas();
  const gudlist = await loadWarehouses(client, { affid, reg });
  const first = defaultWarehouse(gudlist);
  return first && { gudlist, gudid: first.gudid, gudiddefault: first.gudid, gudnama: first.gudnama };
}

const getGudang =
  ({ client }: Client) =>
  (dispatch: AppDispatch, getState: () => RootState) => {
    const ask = async () => {
      // most users have none of their own: nobody waits for one answer after the other
      const ofTenant = tenantWarehouses(client);
      ofTenant.catch(() => undefined);
      return (await ownWarehouse()) ?? ofTenant;
    };
    const store = (found: WarehouseChoice | undefined) => {
      if (!found) return undefined;
      // lines that wait in the cart were priced and counted in the warehouse that was chosen for them
      const { cart, gudang } = saleOf(getState);
      const chosen = cart.length > 0 && found.gudlist.find(({ gudid }) => String(gudid) === String(gudang.gudid));
      return setState({ gudang: chosen ? { ...found, gudid: chosen.gudid, gudnama: chosen.gudnama } : found });
    };
    return dispatch(inSession(ask, store));
  };

let asking: { session: number; end: Promise<void> } | undefined;

/**
 * Asks for all that a line's price hangs on, again and again until it is known: see `settings` of the sale. Rejects when its
 * session is over.
 */
export const loadTill =
  ({ client }: Client) =>
  (dispatch: AppDispatch): Promise<void> => {
    const session = sessionCount();
    if (asking?.session === session) return asking.end;
    const known = async (ask: () => Promise<unknown>) => {
      for (let pause = 1000; ; pause = Math.min(2 * pause, 10_000)) {
        const trouble = await ask().then(
          () => undefined,
          (error: Error) => error.message,
        );
        if (session !== sessionCount()) throw new Error('the session is over');
        if (trouble === undefined) return;
        console.log('sale settings:', trouble);
        dispatch(failing);
        await wait(pause);
      }
    };
    const all = [
      () => dispatch(getLocaldataSetting({ client })),
      () => dispatch(getDataCustom({ client })),
      () => dispatch(getStgMembership()),
      () => dispatch(getGudang({ client })),
    ];
    const end = Promise.all(all.map(known))
      .then(() => void dispatch(setState({ settings: 'known' })))
      .finally(() => (asking = undefined));
    asking = { session, end };
    return end;
  };

/** What was known before still holds while it is asked for anew. */
const failing = (dispatch: AppDispatch, getState: () => RootState) => {
  if (saleOf(getState).settings !== 'known') dispatch(setState({ settings: 'failing' }));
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
