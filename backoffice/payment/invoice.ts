import { BadRequest, need } from '@backoffice/server/contract';
import type { Account, Books } from '@backoffice/world/books';
import type { Paid } from '@backoffice/world/writer';
import type { Method } from '#/payment/methods';

import { type SentLine, subtotalOf } from './cart';

/** An invoice as the till sends it: every value is a text. */
export type Model = Record<string, string>;

const empties = [
  'barcode',
  'cetak',
  'history_id',
  'jmldataracikan',
  'jmldataresep',
  'jmlracikan',
  'jmlracikanmaster',
  'jmlresep',
  'jpenjualan',
  'kasidkartu',
  'namaracikan',
  'namaracikan1',
  'namaresep',
  'nip',
  'pilih',
  'pjid',
  'pjjaminan',
  'pjstatus',
  'poinracikan',
  'poinracikanmaster',
  'poinresep',
  'potanggal',
  'retotanggal',
];
const texts = ['bankid', 'dokid', 'doknama', 'pasid', 'pasnama', 'pjfakturpajak', 'pjket', 'pjnofaktur', 'pjresep', 'pjsales'];
const filled = ['gudid', 'kasid', 'uid', 'kasir', 'pjdeadline', 'pjjenis', 'pjtanggal', 'struk', 'tgl'];
const numbers = [
  'hari',
  'pjhari',
  'jmltunai',
  'kmbtunai',
  'kmbkartu',
  'pjbiaya',
  'pjdiskon',
  'pjdiskontext',
  'pjdp',
  'pjgrandtotal',
  'pjgrandtotal1',
  'pjkartu',
  'pjkartucash',
  'pjjaminantext',
  'pjpajak',
  'pjpajaktext',
  'pjtotal',
  'pjtunai',
  'pjbulat',
  'pjpromo',
  'pjnominalpromo',
  'pjdiskonpromo',
];
const every = <Kind>(names: string[], kind: Kind) => Object.fromEntries(names.map((name) => [name, kind]));
const modelFields = {
  ...every(empties, 'text' as const),
  ...every(texts, 'text' as const),
  ...every(filled, 'filled' as const),
  ...every(numbers, 'number' as const),
};

export const saleForm = {
  a: 'filled',
  reg: 'filled',
  identitaswa: 'record',
  model: 'record',
  time: 'filled',
  shfid: 'text',
  app_jenis: 'filled',
  device: 'filled',
  ts: 'filled',
} as const;

const value = (model: Model, name: string) => Number(model[name]);
const near = (one: number, other: number, tolerance: number) => Math.abs(one - other) <= tolerance;

/** Refuses an invoice that doesn't fit its cart, or whose payment doesn't cover it. */
export function checkInvoice(model: Model, cart: SentLine[], books: Books): void {
  need(Object.fromEntries(Object.entries(model).filter(([name]) => !name.startsWith('stgmember'))), modelFields);
  const fault = wrongTotal(model, cart) ?? wrongPayment(model, books) ?? wrongDate(model);
  if (fault) throw new BadRequest(`the invoice's ${fault} is wrong: ${JSON.stringify(model)}`);
}

function wrongTotal(model: Model, cart: SentLine[]): string | undefined {
  const [total, subtotal, tax, rounding] = [
    value(model, 'pjtotal'),
    subtotalOf(cart),
    value(model, 'pjpajaktext'),
    value(model, 'pjbulat'),
  ];
  const net = subtotal - value(model, 'pjdiskontext') - value(model, 'pjnominalpromo');
  if (!near(subtotal, value(model, 'pjgrandtotal'), cart.length)) return `subtotal (${subtotal})`;
  if (!near((net * value(model, 'pjpajak')) / 100, tax, net * 0.005 + 2)) return 'tax';
  if (rounding < 0 || rounding >= 100) return 'rounding';
  const fits = near(net + tax + value(model, 'pjbiaya') + rounding, total, cart.length + 2);
  return fits && near(total, value(model, 'pjgrandtotal1'), 0.5) ? undefined : 'total';
}

function wrongPayment(model: Model, { accounts }: Books): string | undefined {
  const [total, card, cash, down] = ['pjtotal', 'pjkartu', 'pjkartucash', 'pjdp'].map((name) => value(model, name)) as [
    number,
    number,
    number,
    number,
  ];
  const tunai = value(model, 'pjtunai');
  const handed = { tunai, kartu: card + cash, kredit: total, qris: tunai }[model.pjjenis as Method];
  if (handed === undefined || handed < total) return 'payment';
  if (model.pjjenis === 'kartu' && accounts.get(Number(model.bankid))?.group !== 'bank') return 'bank';
  if (model.pjjenis === 'kredit' && down >= total) return 'down payment';
  return model.pjjenis === 'qris' && (card || cash || down || model.bankid) ? "payment, which holds another method's," : undefined;
}

const wrongDate = ({ pjtanggal, pjdeadline }: Model) =>
  [pjtanggal, pjdeadline].every((day) => /^\d\d [A-Z][a-z]{2} \d{4}$/.test(day!)) ? undefined : 'date';

/** The money that an invoice brings at once, by account: change is given in cash. */
export function paidWith(model: Model, { accounts }: Books, shfid: number): Paid[] {
  const total = value(model, 'pjtotal');
  const account = (wanted: Account['group']) => [...accounts.values()].find(({ group }) => group === wanted)!.akid;
  const card = Math.min(value(model, 'pjkartu'), total);
  const cash = (amount: number): Paid => ({ akid: account('kas'), amount, method: 'tunai', shfid });
  const ways: Record<Method, Paid[]> = {
    tunai: [cash(total)],
    kartu: [cash(total - card), { akid: Number(model.bankid), amount: card, method: 'kartu', shfid }],
    kredit: [cash(value(model, 'pjdp'))],
    qris: [{ akid: account('bank'), amount: total, method: 'qris', shfid }],
  };
  return ways[model.pjjenis as Method].filter(({ amount }) => amount > 0);
}
