import { plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { empty } from '#/core/format/text';
import type { CartLine, Detail, MemberPromotion, PromotionChoice } from '#/sale/types';

/** What a member promotion takes off: an amount, and the percentage that it is of the purchase. */
export type Promotion = { pjpromo: 0 | 1 | 2 | 3; pjnominalpromo: number; pjdiskonpromo: number };

const none: Promotion = { pjpromo: 0, pjnominalpromo: 0, pjdiskonpromo: 0 };

/** What promotions count on: the totals of all lines, those inside groups too. */
const purchase = (cart: readonly CartLine[]) => cart.reduce((sum, line) => sum + readAmount(line.pjtotal), 0);

/** A percentage of the purchase, up to a highest amount; 0 means no limit. */
function percentOf(bought: number, percent: number, most: number) {
  const amount = (percent / 100) * bought;
  return most > 0 && amount > most
    ? { pjnominalpromo: most, pjdiskonpromo: (most / bought) * 100 }
    : { pjnominalpromo: amount, pjdiskonpromo: percent };
}

/** The discount that a member's purchase earns. Tiers are tried from the third down; one without a minimum is off. */
export function memberDiscount(
  cart: readonly CartLine[],
  customer: Pick<Detail, 'pasid' | 'pasmember'>,
  settings: MemberPromotion,
): Promotion & { diskonString: string } {
  const bought = purchase(cart);
  const reached = ([3, 2, 1] as const).find((tier) => {
    const minimum = readAmount(settings[`stgmemberdiskonmin${tier}`]);
    return minimum > 0 && bought >= minimum;
  });
  if (empty(customer.pasid) || !customer.pasmember || Number(settings.stgmemberdiskonstatus) !== 1 || !reached)
    return { ...none, diskonString: '' };
  const percent = settings[`stgmemberdiskon${reached}`];
  const most = readAmount(settings[`stgmemberdiskontext${reached}`]);
  const minimum = plainCurrency(settings[`stgmemberdiskonmin${reached}`]);
  const discount = percentOf(bought, readAmount(percent), most);
  return {
    ...discount,
    pjpromo: discount.pjnominalpromo > 0 ? 1 : 0,
    diskonString:
      most > 0
        ? `Diskon hingga ${plainCurrency(most)} dengan minimal belanja ${minimum}`
        : `Diskon ${percent}% dengan minimum belanja ${minimum}`,
  };
}

/** The promotion that the cashier chose: member discount 1, coupon 2, points 3. */
export function chosenPromotion(
  cart: readonly CartLine[],
  customer: Pick<Detail, 'pasid' | 'pasmember' | 'passaldopoin'>,
  settings: MemberPromotion,
  choice: PromotionChoice,
): Promotion {
  const bought = purchase(cart);
  if (choice.diskonmemberSelected) {
    const { pjnominalpromo, pjdiskonpromo } = memberDiscount(cart, customer, settings);
    return { pjpromo: 1, pjnominalpromo, pjdiskonpromo };
  }
  if (choice.kuponmemberSelected) {
    return { pjpromo: 2, ...percentOf(bought, readAmount(settings.stgmemberkupondiskon), readAmount(settings.stgmemberkupondiskontext)) };
  }
  if (!choice.poinmemberSelected) return none;
  const points = readAmount(customer.passaldopoin);
  return points >= bought
    ? { pjpromo: 3, pjnominalpromo: bought, pjdiskonpromo: 100 }
    : { pjpromo: 3, pjnominalpromo: points, pjdiskonpromo: (points / bought) * 100 };
}
