import { pembulatan, pembulatanStg, readAmount } from '#/core/format/numbers';
import type { CartLine, Invoice } from '#/sale/types';

import { isGrouped, isMixtureHead, isPrescriptionHead, lineFees } from './lines';

export type SaleTotals = {
  subtotal: number;
  /** The discounts of the lines. */
  diskon: number;
  pajaktext: number;
  totalTanpaPembulatan: number;
  /** What the customer pays. */
  total: number;
  selisihPembulatan: number;
  change: number;
};

function sumLines(cart: readonly CartLine[]) {
  let subtotal = 0;
  let diskon = 0;
  const mixtures = new Map<string, { quantity: number; fees: number }>();
  for (const line of cart) {
    if (isGrouped(line)) {
      diskon += readAmount(line.pjdiskontext);
      const mixture = mixtures.get(line.flaxR);
      if (mixture) mixture.fees += lineFees(line);
    } else if (isPrescriptionHead(line)) {
      subtotal += readAmount(line.total);
    } else if (isMixtureHead(line)) {
      const quantity = readAmount(line.pjjumlah);
      subtotal += readAmount(line.total) * quantity;
      mixtures.set(line.flaxR, { quantity, fees: 0 });
    } else {
      subtotal += readAmount(line.pjtotal);
      diskon += readAmount(line.pjdiskontext);
    }
  }
  // a mixture's fees are paid once, not for each unit of it
  for (const { quantity, fees } of mixtures.values()) subtotal -= (quantity - 1) * fees;
  return { subtotal, diskon };
}

type Amounts = Partial<Pick<Invoice, 'pjdiskontext' | 'pjpajak' | 'pjbiaya' | 'pjtunai' | 'jmltunai' | 'pjkartu'>>;

/**
 * What the sale comes to: tax is taken after discount and promotion, the fee comes after the tax, rounding last.
 * `promotion` is an amount. Payment screens want whole rupiah; `step` rounds up to its next multiple, 0 doesn't.
 */
export function saleTotals(cart: readonly CartLine[], invoice: Amounts, promotion = 0, { wholeRupiah = false, step = 0 } = {}): SaleTotals {
  const { subtotal, diskon } = sumLines(cart);
  const net = subtotal - readAmount(invoice.pjdiskontext) - promotion;
  const pajaktext = (readAmount(invoice.pjpajak) / 100) * net;
  // six decimals drop what binary fractions leave behind, or a total of 200 might round up to 300
  const exact = pembulatan(net + pajaktext + readAmount(invoice.pjbiaya), 6);
  const totalTanpaPembulatan = wholeRupiah ? pembulatan(exact, 0) : exact;
  // from whole rupiah everywhere: the till names the price that the payment then asks for
  const total = step > 0 ? pembulatanStg(pembulatan(exact, 0), step) : totalTanpaPembulatan;
  const paid = readAmount(invoice.pjtunai) + readAmount(invoice.jmltunai) + readAmount(invoice.pjkartu);
  return {
    subtotal,
    diskon,
    pajaktext,
    totalTanpaPembulatan,
    total,
    selisihPembulatan: pembulatan(total - totalTanpaPembulatan, 6),
    change: cart.length ? Math.max(0, pembulatan(paid - total, 6)) : 0,
  };
}
