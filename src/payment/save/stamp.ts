import { saleStamp } from '#/sale/saleStamp';
import type { CartLine } from '#/sale/types';

let unsure: { ts: string; cart: readonly CartLine[] } | undefined;

/** The server may have the sale of this cart, though the cashier was told that it failed. */
export function keepStamp(ts: string, cart: readonly CartLine[]): void {
  unsure = { ts, cart };
}

/** The time stamp of the next payment: a sale that the server may have goes out under its old one, and isn't saved twice. */
export const stampFor = (cart: readonly CartLine[]): string => (unsure?.cart === cart ? unsure.ts : saleStamp());
