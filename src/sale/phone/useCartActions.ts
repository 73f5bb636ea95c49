import { useApolloClient } from '@apollo/client/react';
import { useMemo } from 'react';
import { useStore } from 'react-redux';

import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { finishTyping } from '#/core/ui/form/typing';
import { snackWarning } from '#/core/ui/toast';
import { changeUnit, type LineEdit, stepQuantity, typeQuantity } from '#/sale/cart/cart';
import { editLine } from '#/sale/cart/editCart';
import { constrctInCart } from '#/sale/cart/keys';
import { type GroupWord, isMixtureHead, isPrescriptionHead } from '#/sale/cart/lines';
import { lookupWanted, withLoadingPJ } from '#/sale/cart/loading';
import { getHargaSatuan } from '#/sale/cart/prices';
import { lineOf } from '#/sale/cart/rows';
import { unitsOf } from '#/sale/cart/unitsOf';
import { fill, hdr, msg, removedFromCart, unitTaken } from '#/sale/messages';
import { getSatuanDataS3 } from '#/sale/settings';
import type { CartLine, ItemUnit } from '#/sale/types';

/**
 * What the cashier can do to a line of the cart, on the till or in the cart of a mixture or prescription. The functions stay the
 * same, so that no row is drawn anew for them.
 */
export function useCartActions({ warn, ask }: Alerts, navigation: Navigation, group?: GroupWord) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  return useMemo(() => {
    const sale = () => store.getState().transaksipenjualanReducer;
    const wholeTotal = group === 'racikan';
    const tell = (result: LineEdit): boolean => {
      if (result.kind === 'refuse') warn(result.message);
      return result.kind !== 'refuse';
    };
    return {
      typeQuantity: (line: CartLine, text: string) =>
        tell(dispatch(editLine(line, (cart, now) => typeQuantity(cart, now, text, { wholeTotal })))),
      step: (line: CartLine, by: 1 | -1) => {
        const result = dispatch(editLine(line, (cart, now) => stepQuantity(cart, now, by, { wholeTotal })));
        if (result.kind === 'remove' && !group) warn(removedFromCart(line.obatnama));
        else tell(result);
      },
      remove: (line: CartLine) =>
        ask({ title: hdr.warn, message: fill(msg.delete, line) }, () => void dispatch(editLine(line, () => ({ kind: 'remove' })))),
      open: (shown: CartLine) => {
        const line = finishTyping() && lineOf(store.getState(), constrctInCart(shown));
        if (!line) return;
        const editor = isPrescriptionHead(line) ? 'menuDetailResep' : isMixtureHead(line) ? 'menuDetailRacikan' : 'menuDetailObat';
        navigation.navigate(editor, group === 'resep' ? { type: group, item: line, head: line } : { item: line });
      },
      /** The line with the units that its item is sold in: a template may have come without them. */
      withUnits: async (line: CartLine): Promise<CartLine | undefined> => {
        if (unitsOf(line).length) return line;
        const units = await dispatch(withLoadingPJ(() => getSatuanDataS3({ client, obatid: line.obatid ?? '' })));
        if (!units || !units.length) return void warn(fill(msg.failGetHrg, { satuan: line.sonama }));
        const satuan = JSON.stringify(units);
        const result = dispatch(editLine(line, (_, now) => ({ kind: 'update', line: { ...now, satuan } })));
        return result.kind === 'update' ? result.line : undefined;
      },
      changeUnit: async (line: CartLine, unit: ItemUnit) => {
        const { gudang, listCustom, detail } = sale();
        const asked = { client, obatid: line.obatid, sodid: unit.sodid, gudid: gudang.gudid, listCustom };
        const wanted = lookupWanted();
        const priced = await dispatch(withLoadingPJ(() => getHargaSatuan(asked)));
        if (group && !wanted()) return;
        if (!priced) return warn(fill(msg.failGetHrg, { satuan: unit.sonama }));
        // in another unit it is another line: a quantity that is being typed would go with the old one
        finishTyping();
        const result = dispatch(
          editLine(line, (cart, now) => changeUnit(cart, now, priced, { level: detail.jenisharga || 1, wholeTotal })),
        );
        if (!group && result.kind === 'refuse' && result.message === unitTaken(line.obatnama, priced.sonama))
          return snackWarning(result.message);
        tell(result);
      },
    };
  }, [dispatch, store, client, warn, ask, navigation, group]);
}

export type CartActions = ReturnType<typeof useCartActions>;
