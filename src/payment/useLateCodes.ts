import { useEffect, useRef } from 'react';
import { useStore } from 'react-redux';

import { systemAlert } from '#/core/device/alert';
import type { RootState } from '#/core/store/store';
import { giveCode, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';

/**
 * What is scanned while a sale is being paid isn't in it. It goes into its cart once the cashier has that back; after the payment it
 * would get into the next customer's.
 */
export function useLateCodes() {
  const store = useStore<RootState>();
  const codes = useRef<string[]>([]);
  useScannedCodes((code) => void codes.current.push(code));
  useEffect(() => {
    const sale = () => store.getState().transaksipenjualanReducer;
    const [begun, late] = [sale(), codes.current];
    const hand = () => {
      const { cart, date } = sale();
      // after a restart the sale of a code comes back into an empty till
      if (cart.length && (date.getTime() === begun.date.getTime() || !begun.cart.length)) late.forEach(giveCode);
      else systemAlert('', `${late.join(', ')} dipindai saat pembayaran: barangnya belum dijual.`);
    };
    return () => void (late.length && setTimeout(hand));
  }, [store]);
}
