import { useCallback, useMemo, useState } from 'react';
import { Keyboard } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { useAppSelector } from '#/core/store/hooks';
import { paymentTotals } from '#/payment/save/payment';
import type { Promotion } from '#/sale/cart/promotions';
import { getBulat } from '#/sale/cart/tillTotal';
import { indexState, intialfakturdetail } from '#/sale/state';
import type { Invoice } from '#/sale/types';

import { type KeypadField, type KeypadKey, typeAmount, typeKey } from './invoiceFields';

const percentages: KeypadField[] = ['pjdiskon', 'pjpajak'];
const withDecimals: KeypadField[] = [...percentages, 'pjbiaya', 'pjtunai'];

/**
 * The invoice that a payment screen fills in, what it comes to, and the field that the keypad writes into.
 *
 *   const { field, keypad, totals } = useInvoice(promotion, { pjpajak });
 *   <AmountField label="Cash" {...field('pjtunai')} /> ... <NumericKeypad {...keypad} />
 */
export function useInvoice(promotion: Promotion, { first, ...start }: Partial<Invoice> & { first?: KeypadField }) {
  /** `typed`: the amounts that the keypad has written. */
  const [{ fakturdetail, typed }, setInvoice] = useState<{ fakturdetail: Invoice; typed: Partial<Invoice> }>(() => ({
    fakturdetail: { ...intialfakturdetail(), ...start },
    typed: {},
  }));
  const [selected, setActiveField] = useState<KeypadField | undefined>(first);
  const sale = useAppSelector((state) => state.transaksipenjualanReducer);
  const mayDiscount = sale.activeDiskonUser || sale.activeDiskon;
  // discounts may be locked while one is being typed
  const activeField = !mayDiscount && (selected === 'pjdiskon' || selected === 'pjdiskontext') ? undefined : selected;
  const step = useAppSelector(getBulat) ? indexState().pjbulat : 0;
  const totals = useMemo(() => paymentTotals({ sale, fakturdetail, promotion, step }), [sale, fakturdetail, promotion, step]);

  // a card amount that nobody has touched follows the total
  const [followed, follow] = useState(totals.total);
  if (followed !== totals.total) {
    follow(totals.total);
    if (fakturdetail.pjkartu === String(followed)) setInvoice({ typed, fakturdetail: { ...fakturdetail, pjkartu: String(totals.total) } });
  }

  const change = useCallback(
    (fields: Partial<Invoice>) => setInvoice((now) => ({ ...now, fakturdetail: { ...now.fakturdetail, ...fields } })),
    [],
  );
  const select = (field: KeypadField | undefined) => {
    // keypad and keyboard take turns
    if (field) Keyboard.dismiss();
    setActiveField(field);
  };
  const onKeyPress = (key: KeypadKey) => {
    if (key === 'done' || !activeField) return setActiveField(undefined);
    // keys that come faster than the screen is drawn add up
    return setInvoice((now) => {
      const before = now.fakturdetail[activeField];
      // a digit goes behind those that were typed, not behind an amount that a button has filled in
      const text = typeKey(/[\d.]/.test(key) && now.typed[activeField] !== before ? '0' : before, key);
      const fields = typeAmount(activeField, text, paymentTotals({ sale, fakturdetail: now.fakturdetail, promotion, step }));
      return { fakturdetail: { ...now.fakturdetail, ...fields }, typed: { ...now.typed, [activeField]: fields[activeField] } };
    });
  };
  return {
    fakturdetail,
    change,
    totals,
    step,
    activeField,
    /** A text field has the keyboard now. */
    leaveField: () => setActiveField(undefined),
    /** What an AmountField shows of the invoice. */
    field: (name: KeypadField) => ({
      value: toCurrency(fakturdetail[name], withDecimals.includes(name) && fakturdetail[name].includes('.') ? 2 : 0),
      active: activeField === name,
      onSelect: () => select(name),
    }),
    keypad: {
      visible: activeField !== undefined,
      onKeyPress,
      commaVisible: activeField !== undefined && [...percentages, 'pjdiskontext'].includes(activeField),
    },
  };
}
