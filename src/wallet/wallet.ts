import { set, slice } from '#/core/store/slice';
import { types } from '#/core/store/types';

/** Where money is paid out to, as the back office keeps it. */
export type PayoutAccount = {
  bankid: number | null;
  bankkode: string | null;
  banknama: string | null;
  bankpemilik: string | null;
  banknorek: string | null;
};

type State = {
  /** The account that money is paid out to; false when none is chosen. */
  dataBank: false | PayoutAccount;
  /** The balances, once the back office has told them. */
  saldo: number | undefined;
  tikro: number | undefined;
  /** After a payout whose answer never came: the numbers of those that were in the ledger before it. */
  unanswered: readonly (string | null)[] | undefined;
};

export const dompi = slice<State>(() => ({ dataBank: false, saldo: undefined, tikro: undefined, unanswered: undefined }), {
  [types.dompiDataBank]: set('dataBank'),
  [types.dompiSaldo]: set('saldo'),
  [types.tikroSaldo]: set('tikro'),
  [types.dompiUnanswered]: set('unanswered'),
});

export const setSaldoDompi = (payload: State['saldo']) => ({ type: types.dompiSaldo, payload });
export const setSaldoTikro = (payload: State['tikro']) => ({ type: types.tikroSaldo, payload });
export const setDataBank = (payload: State['dataBank']) => ({ type: types.dompiDataBank, payload });
export const setUnanswered = (payload: State['unanswered']) => ({ type: types.dompiUnanswered, payload });
