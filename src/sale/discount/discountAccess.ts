import type { ApolloClient } from '@apollo/client';

import { uploadJSONS3 } from '#/core/cloud/jsonCache';
import { getIdentitas, type Identitas } from '#/core/session/identity';
import { inSession } from '#/core/store/inSession';
import type { AppDispatch, RootState } from '#/core/store/store';
import { mCekAksesDiskon, mCloseAksesDiskon, mOpenAksesDiskon } from '#/sale/documents';
import { type SaleState, setState } from '#/sale/state';
import type { Id } from '#/sale/types';

// A failure is logged by its text alone: the request may hold a password.

type Client = { client: ApolloClient };
type Answer = { status: number | null; message: string | null; open_id?: Id | null };

const device = 'kora';
const granted = (answer: Answer) => Number(answer.status) === 1;

/** Asks whether the user may give discounts, and opens or locks them accordingly. Without an answer all stays as it is. */
export const getAksesDiskon =
  ({ client }: Client) =>
  async (dispatch: AppDispatch): Promise<void> => {
    const ask = async () => {
      const { appid, reg, uid } = await getIdentitas();
      const cekdiskon = JSON.stringify({ a: appid, reg, uid, device });
      const answer = (await client.mutate({ mutation: mCekAksesDiskon, variables: { cekdiskon } })).data?.cekAksesDiskon;
      if (!answer) throw new Error('no answer');
      void uploadJSONS3({ affid: appid, name: `aksesDiskon/${uid}`, data: answer });
      return granted(answer);
    };
    const store = (may: boolean) => setState({ activeDiskonUser: may, activeDiskon: may });
    await dispatch(inSession(ask, store)).catch((error: Error) => console.log('discount right:', error.message));
  };

/** Gives what went wrong, or nothing once the server has said yes and the store knows. */
const attempt =
  (
    ask: (user: Identitas) => Promise<Answer | null | undefined>,
    change: (answer: Answer) => Partial<SaleState>,
    refused: string,
    failed: string,
  ) =>
  async (dispatch: AppDispatch): Promise<string | undefined> => {
    try {
      const store = (answer?: Answer | null) => (answer && granted(answer) ? setState(change(answer)) : undefined);
      const answer = await dispatch(inSession(async () => ask(await getIdentitas()), store));
      return answer && granted(answer) ? undefined : answer?.message || refused;
    } catch (error) {
      console.log(failed, (error as Error).message);
      return failed;
    }
  };

/** Opens discounts with the name and password of a user who may give them. */
export const bukaDiskon = ({ client, username, password }: Client & { username: string; password: string }) =>
  attempt(
    async ({ appid, reg, uid, domain }) => {
      const uname = username.trim();
      const missing = [!uname && 'username', !password && 'password'].filter(Boolean);
      if (missing.length) return { status: 0, message: `${missing.join(' dan ')} tidak boleh kosong!` };
      const cekdiskon = JSON.stringify({ a: appid, reg, usid: uid, uname, upass: password, umain: domain, device });
      return (await client.mutate({ mutation: mOpenAksesDiskon, variables: { cekdiskon } })).data?.openAksesDiskon;
    },
    ({ open_id }) => ({ activeDiskon: true, open_id }),
    '[0AD] Gagal membuka diskon!',
    '[0CAD] Gagal membuka diskon!',
  );

/** Locks discounts again. */
export const kunciDiskon =
  ({ client }: Client) =>
  (dispatch: AppDispatch, getState: () => RootState) =>
    dispatch(
      attempt(
        async ({ appid, reg, uid }) => {
          const open_id = getState().transaksipenjualanReducer.open_id ?? '';
          const cekdiskon = JSON.stringify({ a: appid, reg, uid, open_id, device });
          return (await client.mutate({ mutation: mCloseAksesDiskon, variables: { cekdiskon } })).data?.closeAksesDiskon;
        },
        () => ({ activeDiskon: false }),
        'Gagal menutup akses diskon!',
        '[CCA1] Gagal menutup akses diskon!',
      ),
    );
