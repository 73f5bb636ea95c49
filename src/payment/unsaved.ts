import { tglDashymd, tglSingkatID } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import type { Identitas } from '#/core/session/identity';
import { isSale } from '#/payment/save/kept';
import { type Payment, paymentTotals } from '#/payment/save/payment';
import { kept } from '#/payment/save/phone';

export function called(payment: Payment): string {
  const [day = '', time = ''] = payment.ts.split(' ');
  const past = day === tglDashymd(new Date()) ? '' : ` (${tglSingkatID(day)})`;
  return `Penjualan Rp ${toCurrency(paymentTotals(payment).total)} pukul ${time.slice(0, 5)}${past}`;
}

/** Names the sales that these users have taken money for, and that may not be saved yet; nothing without any. */
export async function unsavedSales(users: Pick<Identitas, 'appid' | 'uid'>[]): Promise<string | undefined> {
  try {
    const all = (await Promise.all(users.map((user) => kept(user)))).flat();
    const unsaved = all.filter((one) => isSale(one) && !one.emptied);
    return unsaved.map(({ payment, next }) => `${called(next?.payment ?? payment)} belum pasti tersimpan.`).join('\n') || undefined;
  } catch (error) {
    // whoever wants to leave can
    console.log('payments not read:', (error as Error).message);
    return undefined;
  }
}
