import { plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { Promotion } from '#/sale/cart/promotions';
import type { Detail, MemberPromotion, PromotionChoice } from '#/sale/types';

type Kind = keyof PromotionChoice;
export type Offer = { kind: Kind; text: string };

export const choose = (kind?: Kind): PromotionChoice => ({
  diskonmemberSelected: kind === 'diskonmemberSelected',
  kuponmemberSelected: kind === 'kuponmemberSelected',
  poinmemberSelected: kind === 'poinmemberSelected',
});

/** The promotions that the sale's customer can use, the best first. */
export function promotionOffers(
  { pasjumkupon, passaldopoin }: Pick<Detail, 'pasjumkupon' | 'passaldopoin'>,
  { stgmemberkupondiskon, stgmemberkupondiskontext }: MemberPromotion,
  { pjnominalpromo, diskonString }: Promotion & { diskonString: string },
): Offer[] {
  const offers: Offer[] = [];
  if (readAmount(pasjumkupon) > 0) {
    const worth =
      readAmount(stgmemberkupondiskontext) > 0
        ? `hingga ${plainCurrency(stgmemberkupondiskontext)}`
        : `${plainCurrency(stgmemberkupondiskon)}%`;
    offers.push({ kind: 'kuponmemberSelected', text: `Gunakan Kupon Member (${pasjumkupon} Kupon Diskon ${worth})` });
  }
  if (readAmount(passaldopoin) > 0)
    offers.push({ kind: 'poinmemberSelected', text: `Gunakan Poin Member (${plainCurrency(passaldopoin)})` });
  if (pjnominalpromo > 0) offers.push({ kind: 'diskonmemberSelected', text: `Anda Mendapatkan Diskon Member (${diskonString})` });
  return offers;
}

/** What is chosen when the payment opens. */
export const cekOpsiPromo = (offers: Offer[]): PromotionChoice => choose(offers[0]?.kind);

/** The choice after a tap on an offer. The member discount goes only when another one takes its place. */
export function tapOffer(now: PromotionChoice, kind: Kind, offers: Offer[]): PromotionChoice {
  const discount = 'diskonmemberSelected';
  if (!now[kind] || kind === discount) return choose(kind);
  return choose(offers.some((offer) => offer.kind === discount) ? discount : undefined);
}
