import { tglSingkatID } from '#/core/format/dates';
import { plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import type { MemberPromotion } from '#/sale/types';

/** A piece of a line; amounts stand out. */
type Piece = string | { amount: string };
type PromotionBlock = { heading: string; lines: Piece[][] };

const isOn = (status: string) => Number(status) === 1;
const rupiah = (value: string) => ({ amount: plainCurrency(value) });
const discount = (percent: string, most: string): Piece[] =>
  readAmount(most) > 0 ? ['hingga ', rupiah(most)] : [{ amount: `${plainCurrency(percent)}%` }];

const coupon = (stg: MemberPromotion): PromotionBlock => ({
  heading: 'Dapatkan Kupon Diskon Khusus Member',
  lines: [
    ['• Kupon Diskon ', ...discount(stg.stgmemberkupondiskon, stg.stgmemberkupondiskontext)],
    [
      '• Caranya ',
      ...(isOn(stg.stgmemberkuponsyarat) ? ['FOLLOW di Aplikasi DirozaDevi.'] : ['cukup belanja senilai ', rupiah(stg.stgmemberkuponmin)]),
    ],
    ['• Satu member hanya bisa mendapatkan kupon 1x saja.'],
    ...(tglSingkatID(stg.stgmemberkupontglakhir) ? [[`• Berlaku hingga ${tglSingkatID(stg.stgmemberkupontglakhir)}`]] : []),
  ],
});

const points = (stg: MemberPromotion): PromotionBlock => ({
  heading: 'Dapatkan Bonus Poin Khusus Member',
  lines: [
    ['• Bonus ', rupiah(stg.stgmemberpoinjumlah), ' Poin Member setiap belanja senilai ', rupiah(stg.stgmemberpoinmin)],
    [`• ${isOn(stg.stgmemberpoinjenis) ? '' : 'Tidak '}Berlaku Kelipatan.`],
  ],
});

function tiers(stg: MemberPromotion): PromotionBlock {
  const lines = ([1, 2, 3] as const).flatMap((tier): Piece[][] => {
    const percent = stg[`stgmemberdiskon${tier}`];
    if (!readAmount(percent)) return [];
    return [
      [
        '• Diskon ',
        ...discount(percent, stg[`stgmemberdiskontext${tier}`]),
        ' dengan minimum belanja ',
        rupiah(stg[`stgmemberdiskonmin${tier}`]),
      ],
    ];
  });
  const { stgmemberdiskontglawal: from, stgmemberdiskontglakhir: until } = stg;
  const period = isOn(stg.stgmemberdiskonmasaaktif) ? ' Tanpa Batas Waktu.' : `${tglSingkatID(from)} sampai ${tglSingkatID(until)}`;
  if (tglSingkatID(from)) lines.push([`• Periode Promo :${period}`]);
  return { heading: 'Dapatkan Diskon Khusus Member', lines };
}

/** What a cashier can tell customers about the promotions that are on. */
export const promotionInfo = (stg: MemberPromotion): PromotionBlock[] => [
  ...(isOn(stg.stgmemberkuponstatus) ? [coupon(stg)] : []),
  ...(isOn(stg.stgmemberpoinstatus) ? [points(stg)] : []),
  ...(isOn(stg.stgmemberdiskonstatus) ? [tiers(stg)] : []),
];
