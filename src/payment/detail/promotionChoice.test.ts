import { indexState } from '#/sale/state';
import type { MemberPromotion } from '#/sale/types';

import { choose, promotionOffers, tapOffer } from './promotionChoice';

const settings = { stgmemberkupondiskon: '10.00', stgmemberkupondiskontext: '20000.00' } as MemberPromotion;
const discount = {
  pjpromo: 1 as const,
  pjnominalpromo: 5000,
  pjdiskonpromo: 5,
  diskonString: 'Diskon 5.00% dengan minimum belanja 50.000',
};
const member = { pasjumkupon: 2, passaldopoin: 5000 };

test('a customer sees what they can use, the coupon first', () => {
  expect(promotionOffers(member, settings, discount).map(({ text }) => text)).toEqual([
    'Gunakan Kupon Member (2 Kupon Diskon hingga 20.000)',
    'Gunakan Poin Member (5.000)',
    'Anda Mendapatkan Diskon Member (Diskon 5.00% dengan minimum belanja 50.000)',
  ]);
  const uncapped = { ...settings, stgmemberkupondiskontext: '0.00' };
  expect(promotionOffers({ pasjumkupon: 1, passaldopoin: 0 }, uncapped, { ...discount, pjnominalpromo: 0 })).toEqual([
    { kind: 'kuponmemberSelected', text: 'Gunakan Kupon Member (1 Kupon Diskon 10%)' },
  ]);
});

test('without coupon and points the member discount is back, and stays', () => {
  const offers = promotionOffers(member, settings, discount);
  const dropped = tapOffer(choose('kuponmemberSelected'), 'kuponmemberSelected', offers);
  expect(dropped).toEqual(indexState().opsipromo);
  expect(tapOffer(dropped, 'diskonmemberSelected', offers)).toEqual(dropped);
  expect(tapOffer(choose('poinmemberSelected'), 'poinmemberSelected', offers.slice(0, 2))).toEqual(choose());
});
