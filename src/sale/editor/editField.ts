import { readAmount } from '#/core/format/numbers';
import { typedNumber } from '#/core/format/typedNumber';
import { changeDiscount, changeQuantity, type LineEdit } from '#/sale/cart/cart';
import { changeFee, discountPercent } from '#/sale/cart/lines';
import { msg } from '#/sale/messages';
import type { CartLine } from '#/sale/types';

/** The numbers of a line that the cashier types in its editor. */
export type Field = 'pjjumlah' | 'pjdiskon' | 'pjdiskontext' | 'tuslah' | 'embalaser';

type Edited = {
  cart: readonly CartLine[];
  /** The line as the cart holds it. */
  opened: CartLine;
  /** The editor's copy of it. */
  line: CartLine;
};

export function editField({ cart, opened, line }: Edited, field: Field, text: string): LineEdit {
  const number = readAmount(typedNumber[field === 'pjdiskon' ? 'point' : 'amount'].read(text));
  switch (field) {
    case 'pjjumlah': {
      const edit = changeQuantity(cart, line, number, { opened });
      return edit.kind === 'remove' ? { kind: 'refuse', message: msg.qtyMin } : edit;
    }
    case 'pjdiskon':
      return changeDiscount(line, number);
    case 'pjdiskontext':
      return changeDiscount(line, discountPercent(line, number));
    default:
      return { kind: 'update', line: changeFee(line, field, number) };
  }
}

/** A quantity stands as it is stored until it is changed. */
export const shownField = ({ opened, line }: Pick<Edited, 'opened' | 'line'>, field: Field): string => {
  const value = line[field];
  return field === 'pjdiskon' || (field === 'pjjumlah' && value === opened[field]) ? String(value) : String(readAmount(value));
};
