import { set, slice } from './slice';
import { types } from './types';

type State = {
  /** The account that money is paid out to; false when none is chosen. */
  dataBank: false | Record<string, unknown>;
  saldo: number;
  tikro: number;
};

export const dompi = slice<State>(() => ({ dataBank: false, saldo: 0, tikro: 0 }), {
  [types.dompiDataBank]: set('dataBank'),
  [types.dompiSaldo]: set('saldo'),
  [types.tikroSaldo]: set('tikro'),
});
