import { toCurrency } from '#/core/format/money';
import { pembulatan, pembulatanStg, readAmount } from '#/core/format/numbers';
import { knownMethod, type PaidRow } from '#/payment/methods';
import type { SaleTotals } from '#/sale/cart/totals';
import type { Numeric } from '#/sale/types';

import { nominalTerbilang } from './terbilang';

type Text = string | null | undefined;
type Amount = Numeric | null | undefined;

export type ReceiptHeader = {
  pjtanggal?: Text;
  pjnofaktur?: Text;
  doknama?: Text;
  pasnama?: Text;
  pasrmparent?: Text;
  pasalamat?: Text;
  pjresep?: Text;
  /** Member promotion: 1 discount, 2 coupon, 3 points. */
  pjpromo?: Amount;
  pjnominalpromo?: Amount;
  pjdiskontext?: Amount;
  pjpajaktext?: Amount;
  pjjaminantext?: Amount;
  pjbiaya?: Amount;
  /** "tunai", "kartu", "kredit" or "qris". */
  pjjenis?: Text;
  pjtunai?: Amount;
  pjkartucash?: Amount;
  pjkartu?: Amount;
  pjket?: Text;
  pjdp?: Amount;
  pjdeadline?: Text;
  pjhari?: Amount;
};

export type ReceiptLine = {
  pjdnama?: Text;
  sonama?: Text;
  pjdjumlah?: Amount;
  hargajual?: Amount;
  pjddiskontext?: Amount;
  pjdtotal?: Amount;
  /** A list as JSON text. */
  pjdnobatch?: Text;
  pjdhrgid?: Text;
  pjdflax?: Text;
  pjdflaxR?: Text;
  /** Service and packaging fee of one unit of a mixture. */
  pjdtuslah?: Amount;
  pjdemba?: Amount;
};

type Outlet = { kl_nama?: Text; kl_alamat?: Text; kl_tlp?: Text };

type Switches = { stgterbilang1?: Amount; stgpromostatus1?: Amount; stgexpired1?: Amount };

/** What the server tells of a stored sale. */
export type StoredSale = {
  header: ReceiptHeader;
  detail: ReceiptLine[];
  identitas: Outlet;
  promo?: Text;
  setting?: { dataFindPrinter?: (Switches | null)[] | null } | null;
};

/** The receipt as it is handed to the printing screen. */
export type Datastruk = {
  /** What the rounding to a multiple of 100 adds. */
  stkpembulatan: number;
  username: string;
  nama_lengkap: string;
  strukheader: ReceiptHeader;
  strukdetail: ReceiptLine[];
  strukidentitas: Outlet;
  strukpromo: Text;
  datastrukdetail: { struksubtotal: number };
  /** Before any rounding: a promotion may leave a fraction. */
  struktotal: number;
  strukkembalian: number;
  /** 1 shows the amount in words. */
  terbilang: number;
  /** 1 shows the promotion note. */
  catatanpromo: number;
  /** 1 shows the batches. */
  stgexpired58: number;
  /** What the components of each mixture cost together. */
  dataRacikan: Record<string, { total: number }>;
};

const step = 100;
const whole = (value: unknown) => pembulatan(value, 0);

/** 12,500.00 */
export const receiptMoney = (value: unknown): string => toCurrency(value, 2, '', ',', '.');

export const getJenisPromoMember = (kind: Amount): string => ['', 'Diskon Member', 'Kupon Member', 'Poin Member'][Number(kind)] ?? '';

/** The lines at what was paid for them: a mixture's fees once, not for each unit. In a prescription each unit has its own. */
function paidLines(detail: ReceiptLine[]): ReceiptLine[] {
  const made = new Map(detail.map(({ pjdhrgid, pjdjumlah }) => [pjdhrgid, readAmount(pjdjumlah)]));
  return detail.map((row) => {
    if (kindOf(row) !== 'komponen' || !row.pjdflaxR?.startsWith('racikan')) return row;
    const again = Math.max(0, (made.get(row.pjdflax) ?? 1) - 1);
    return { ...row, pjdtotal: readAmount(row.pjdtotal) - again * (readAmount(row.pjdtuslah) + readAmount(row.pjdemba)) };
  });
}

const strukSubTotal = (detail: ReceiptLine[]) => ({
  struksubtotal: detail.reduce((sum, row) => sum + readAmount(row.pjdtotal), 0),
});

/** A mixture's components are part of its price and have no line of their own. */
function kindOf({ pjdhrgid, pjdflax }: ReceiptLine): 'racikan' | 'komponen' | 'resep' | 'obat' {
  if (pjdhrgid?.startsWith('racikan')) return 'racikan';
  if (pjdflax?.startsWith('racikan')) return 'komponen';
  return pjdhrgid?.startsWith('resep') ? 'resep' : 'obat';
}

function sumMixtures(detail: ReceiptLine[]): Datastruk['dataRacikan'] {
  const sums: Datastruk['dataRacikan'] = {};
  for (const row of detail) {
    const kind = kindOf(row);
    if (kind === 'racikan') sums[row.pjdhrgid!] ??= { total: 0 };
    if (kind === 'komponen') (sums[row.pjdflax!] ??= { total: 0 }).total += readAmount(row.pjdtotal);
  }
  return sums;
}

const switchOf = (value: Amount, fallback: number) => (value == null ? fallback : Number(value));

/** What the customer was asked for. */
export type PaidTotals = Pick<SaleTotals, 'total' | 'subtotal' | 'totalTanpaPembulatan' | 'selisihPembulatan' | 'change'>;

type Told = {
  username: string;
  nama_lengkap: string;
  cstmbralon: boolean;
  /** Known when the receipt follows its payment. Added up from the stored lines, whole rupiah each, a total may be another. */
  paid?: PaidTotals;
};

export function susunStruk(stored: StoredSale, { username, nama_lengkap, cstmbralon, paid }: Told): Datastruk {
  const { header, identitas, promo, setting } = stored;
  const detail = paidLines(stored.detail);
  const switches = setting?.dataFindPrinter?.[0];
  return {
    ...(paid ? asPaid(paid) : addedUp(header, detail, cstmbralon)),
    username,
    nama_lengkap,
    strukheader: header,
    strukdetail: detail,
    strukidentitas: identitas,
    strukpromo: promo,
    terbilang: switchOf(switches?.stgterbilang1, 1),
    catatanpromo: switchOf(switches?.stgpromostatus1, 1),
    stgexpired58: switchOf(switches?.stgexpired1, 2),
    dataRacikan: sumMixtures(detail),
  };
}

type Totals = Pick<Datastruk, 'datastrukdetail' | 'struktotal' | 'stkpembulatan' | 'strukkembalian'>;

const asPaid = ({ subtotal, totalTanpaPembulatan, selisihPembulatan, change }: PaidTotals): Totals => ({
  datastrukdetail: { struksubtotal: subtotal },
  struktotal: totalTanpaPembulatan,
  stkpembulatan: selisihPembulatan,
  strukkembalian: change,
});

function addedUp(header: ReceiptHeader, detail: ReceiptLine[], cstmbralon: boolean): Totals {
  const amount = (key: keyof ReceiptHeader) => readAmount(header[key]);
  const datastrukdetail = strukSubTotal(detail);
  const struktotal =
    datastrukdetail.struksubtotal -
    amount('pjnominalpromo') -
    amount('pjdiskontext') +
    amount('pjpajaktext') -
    amount('pjjaminantext') +
    amount('pjbiaya');
  const stkpembulatan = cstmbralon ? pembulatanStg(whole(struktotal), step) - whole(struktotal) : 0;
  const handed = (knownMethod(header.pjjenis)?.handed ?? []).reduce((sum, key) => sum + amount(key), 0);
  return { datastrukdetail, struktotal, stkpembulatan, strukkembalian: Math.max(0, handed - whole(struktotal) - stkpembulatan) };
}

/** What the customer pays. */
export const shownTotal = ({ struktotal, stkpembulatan }: Datastruk): number => whole(struktotal) + stkpembulatan;

/** How it was paid, as preview and printout tell it. A method that the app doesn't know keeps the server's name. */
export function paymentRows(datastruk: Datastruk): PaidRow[] {
  const { strukheader: header, strukkembalian, terbilang } = datastruk;
  const method = knownMethod(header.pjjenis);
  return [
    ...(terbilang === 1 ? [{ label: 'Terbilang', text: nominalTerbilang(String(shownTotal(datastruk))) }] : []),
    { label: 'Pembayaran', text: method?.paidBy ?? (header.pjjenis || '-') },
    ...(method?.rows(header, strukkembalian) ?? []),
  ];
}

export type ReceiptItem = {
  name: string;
  /** "Racikan" or "Resep" for the head of a group. */
  unit: string;
  heads: boolean;
  batches?: string;
  /** A prescription's head has no price of its own. */
  price?: { quantity: string; each: number; total: number };
  discount: number;
};

/** The items as preview and printout list them. */
export function receiptItems({ strukdetail, dataRacikan, stgexpired58 }: Datastruk): ReceiptItem[] {
  return strukdetail.flatMap((row): ReceiptItem[] => {
    const kind = kindOf(row);
    if (kind === 'komponen') return [];
    const quantity = readAmount(row.pjdjumlah);
    const discount = whole(row.pjddiskontext);
    const item = { name: row.pjdnama ?? '', unit: row.sonama || '-', heads: kind !== 'obat', discount };
    if (kind === 'resep') return [{ ...item, unit: 'Resep' }];
    if (kind === 'racikan') {
      const { total } = dataRacikan[row.pjdhrgid!]!;
      return [{ ...item, unit: 'Racikan', price: { quantity: String(whole(quantity)), each: quantity && whole(total / quantity), total } }];
    }
    const each = quantity && (whole(row.hargajual) + discount) / quantity;
    return [
      {
        ...item,
        batches: stgexpired58 === 1 ? (row.pjdnobatch ?? '').replace(/[[\]"]/g, '').trim() : undefined,
        price: { quantity: String(row.pjdjumlah ?? 0), each, total: readAmount(row.pjdtotal) },
      },
    ];
  });
}

export const countItems = (detail: ReceiptLine[]): number => detail.filter((row) => ['obat', 'racikan'].includes(kindOf(row))).length;
