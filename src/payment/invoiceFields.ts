import dayjs from 'dayjs';

import { toCurrencyv2 } from '#/core/format/money';
import { pembulatan, readAmount, readNumber } from '#/core/format/numbers';
import { withoutThousands } from '#/core/format/typedNumber';
import type { Invoice } from '#/sale/types';

export type KeypadKey = 'done' | 'backspace' | 'clear' | '.' | '000' | `${number}`;

/** The text of an amount field after a key of the payment keypad; "done" leaves it. */
export function typeKey(text: string, key: KeypadKey): string {
  if (key === 'done') return text;
  if (key === 'backspace') return text.slice(0, -1);
  if (key === 'clear') return '0';
  if (key === '.') return text.includes('.') ? text : `${text}.`;
  // a fresh field reads 0 or 0.00; "0." and "0.0" go on to a fraction
  return /^0*(\.00)?$/.test(text) ? key : text + key;
}

/** What the payment keypad writes into. */
export type KeypadField = 'pjdiskontext' | 'pjdiskon' | 'pjpajak' | 'pjbiaya' | 'pjtunai' | 'jmltunai' | 'pjkartu' | 'pjdp';

/** What a new text in an amount field changes on the invoice: the field within its limits, and its partner in step. */
export function typeAmount(
  field: KeypadField,
  typedText: string,
  { subtotal, total }: { subtotal: number; total: number },
): Partial<Invoice> {
  const text = field === 'pjdiskontext' ? withoutThousands(typedText) : typedText;
  const typed = { [field]: text };
  const value = readNumber(text);
  if (text !== '' && (/[^\d.]/.test(text) || Number.isNaN(value))) return typed;
  switch (field) {
    case 'pjdiskontext': {
      if (subtotal <= 0) return { pjdiskontext: '', pjdiskon: '' };
      if (text === '') return { pjdiskontext: '', pjdiskon: '0.00' };
      const amount = value < subtotal ? text : String(pembulatan(subtotal));
      return { pjdiskontext: amount, pjdiskon: toCurrencyv2((Math.min(value, subtotal) / subtotal) * 100, 2) };
    }
    case 'pjdiskon': {
      if (text === '') return { pjdiskon: '', pjdiskontext: '0.00' };
      const amount = pembulatan((Math.min(value, 100) / 100) * subtotal, 6);
      return { pjdiskon: value < 100 ? text : '100', pjdiskontext: toCurrencyv2(amount, Number.isInteger(amount) ? 0 : 2) };
    }
    case 'pjpajak':
      return value > 100 ? { pjpajak: '100' } : typed;
    case 'pjdp':
      return value > total ? { pjdp: String(total) } : typed;
    default:
      return typed;
  }
}

/** When the invoice of a sale is due. Credit may be given before midnight, and the sale be saved after it. */
export const dueOn = ({ pjdeadline, durasihari }: Invoice, sold: Date): Date =>
  pjdeadline ??
  dayjs(sold)
    .add(Math.min(readAmount(durasihari), 99_999), 'day')
    .toDate();
