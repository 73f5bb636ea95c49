import { formatIfHasDecimal, ifKnown } from '#/core/format/money';
import { readAmount, readNumber } from '#/core/format/numbers';

type Text = string | null;
type Amount = number | string | null;

export type IncomingItem = {
  pjdnama?: Text;
  pjdjumlah?: Amount;
  satuan?: Text;
  pjdhargabeli?: Amount;
  subtotal?: Amount;
  pjdket?: Text;
  obatfoto?: Text;
  /** Home care: the doctor, 0 for the clinic itself. */
  dokid?: Amount;
  doknama?: Text;
  obatkode?: Text;
  pjdtanggalmulai?: Text;
  pjdtanggalakhir?: Text;
};

/** What the server tells of an order that waits for its answer. */
export type IncomingDetail = {
  /** 4: there is nothing to answer any more. */
  apistatus: number;
  isHomecare?: boolean;
  nametp?: Text;
  nama_lengkap?: Text;
  logo?: Text;
  notelp_user_decrypt?: Text;
  pjnofaktur?: Text;
  pjidfendro?: Text;
  pjtanggal?: Text;
  namapenerima?: Text;
  notelp_alamat_decrypt?: Text;
  kota?: Text;
  pjkurir?: Text;
  pjongkir?: Amount;
  pjsoaid?: Amount;
  itemObat?: IncomingItem[] | null;
};

/** An order that came without a list of items can be answered all the same. */
export const itemsOf = ({ itemObat }: Pick<IncomingDetail, 'itemObat'>): IncomingItem[] =>
  Array.isArray(itemObat) ? itemObat.filter(Boolean) : [];

export const linePrice = ({ pjdhargabeli, pjdjumlah }: IncomingItem): number => readNumber(pjdhargabeli) * readNumber(pjdjumlah);

/** What the customer pays for it; not-a-number when an amount is missing. The own shop reckons the lines itself, and the shipping with them. */
export function incomingTotal(order: IncomingDetail): number {
  const { isHomecare, pjsoaid, pjongkir } = order;
  const ownShop = Number(pjsoaid) === 0;
  const items = itemsOf(order);
  if (!items.length) return NaN;
  const lines = items.reduce((sum, item) => sum + (ownShop ? readNumber(item.subtotal) : linePrice(item)), 0);
  return lines + (ownShop && !isHomecare ? readAmount(pjongkir) : 0);
}

/** 2 Tablet; decimals only where there are some. */
export const quantityText = ({ pjdjumlah, satuan }: IncomingItem): string =>
  [ifKnown(pjdjumlah, formatIfHasDecimal), satuan].filter(Boolean).join(' ');
