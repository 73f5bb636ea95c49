// What the sale's screens share. The keys that tell lines apart are in #/core/store/cartKeys.
export type {
  CartLine,
  CustomFeature,
  Detail,
  Id,
  ItemUnit,
  MemberPromotion,
  Numeric,
  PricedItem,
  PriceLevel,
  SalesChoice,
  SaleSettings,
  SalesPerson,
  Warehouse,
  WarehouseChoice,
} from '#/core/store/saleTypes';

/** The invoice of the sale, as the sale and payment screens hold it. */
export type Invoice = {
  pjjenis: 'tunai' | 'kartu' | 'kredit' | 'qris';
  pjdiskon: string;
  pjdiskontext: string;
  pjpajak: string;
  pjpajaktext: string;
  pjbiaya: string;
  pjnofaktur: string;
  pjfakturpajak: string;
  pjtunai: string;
  pjdp: string;
  /** Due date of a credit sale. */
  pjdeadline: Date;
  durasihari: string;
  jmltunai: string;
  pjkartu: string;
  bankid: string;
  pjket: string;
  noresep: string;
};

/** Which member promotion is chosen. */
export type PromotionChoice = { diskonmemberSelected: boolean; kuponmemberSelected: boolean; poinmemberSelected: boolean };
