import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef, useState } from 'react';
import { useStore } from 'react-redux';

import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { takeNumber } from '#/core/ui/dialog/ScannedCodes';
import { type Typed, typeOn } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { changeUnit, type LineEdit } from '#/sale/cart/cart';
import { changeLevel, isService } from '#/sale/cart/lines';
import { withLoadingPJ } from '#/sale/cart/loading';
import { getHargaSatuan } from '#/sale/cart/prices';
import { fill, msg } from '#/sale/messages';
import type { CartLine, Id, ItemUnit, PriceLevel } from '#/sale/types';

import { editField, type Field, shownField } from './editField';

/** `total`: what the line comes to with what is being typed. */
type State = { line: CartLine; typed?: Typed & { field: Field }; total?: number };

/** A working copy of a cart line. The cart doesn't change until the copy is saved. */
export function useLineEditor(opened: CartLine, warn: Alerts['warn']) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const [state, setState] = useState<State>({ line: opened });
  // a button can be pressed before the screen has drawn what was just typed
  const now = useRef(state);
  const change = (next: State) => {
    now.current = next;
    setState(next);
  };
  const sale = () => store.getState().transaksipenjualanReducer;

  const apply = (edit: LineEdit, typed?: State['typed']): boolean => {
    change({ line: edit.kind === 'update' ? edit.line : now.current.line, typed });
    if (edit.kind === 'refuse') warn(edit.message);
    return edit.kind !== 'refuse';
  };
  /** What was typed counts when its field is left, or when a button is pressed. Says no when it was refused. */
  const onEndEditing = (): boolean => {
    const { line, typed } = now.current;
    if (!typed) return true;
    change({ line });
    // no fee has twelve digits
    return takeNumber(typed, 12, (text) => apply(editField({ cart: sale().cart, opened, line }, typed.field, text)));
  };

  const lastUnit = useRef(0);
  const [unitOnTheWay, setUnitOnTheWay] = useState<Id | null>(null);
  useEffect(
    () => () => {
      lastUnit.current += 1;
    },
    [],
  );
  /** Only the last choice counts. */
  const onEditSatuan = async (unit: ItemUnit) => {
    const { line } = now.current;
    if (isService(line) || !onEndEditing()) return;
    const mine = (lastUnit.current += 1);
    const current = String(unit.sodid) === String(line.sodid);
    setUnitOnTheWay(current ? null : unit.sodid);
    if (current) return;
    const { gudang, listCustom } = sale();
    const asked = { client, obatid: line.obatid, sodid: unit.sodid, gudid: gudang.gudid, listCustom };
    const priced = await dispatch(withLoadingPJ(() => getHargaSatuan(asked)));
    if (mine !== lastUnit.current) return;
    setUnitOnTheWay(null);
    if (!priced) return warn(fill(msg.failGetHrg, { satuan: unit.sonama }));
    const options = { opened, level: sale().detail.jenisharga || 1 };
    apply(changeUnit(sale().cart, now.current.line, priced, options), now.current.typed);
  };

  const type = (field: Field, text: string) => {
    const { line, typed } = now.current;
    const edit = editField({ cart: sale().cart, opened, line }, field, text);
    change({ line, typed: { field, ...typeOn(typed, text) }, total: edit.kind === 'update' ? edit.line.pjtotal : undefined });
  };

  const { line, typed, total = line.pjtotal } = state;
  return {
    line,
    total,
    changed: line !== opened || typed !== undefined,
    textOf: (field: Field) => (typed?.field === field ? typed.text : shownField({ opened, line }, field)),
    type,
    onEndEditing,
    onEditHarga: (level: PriceLevel) => void (onEndEditing() && apply({ kind: 'update', line: changeLevel(now.current.line, level) })),
    onEditSatuan,
    unitOnTheWay,
    /** The copy as it is at this moment. */
    current: () => now.current.line,
  };
}

export type LineEditor = ReturnType<typeof useLineEditor>;
