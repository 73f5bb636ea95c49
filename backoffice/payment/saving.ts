import { settingsOf } from '@backoffice/sale/settings';
import { BadRequest, type Handler, need } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';
import { customers, doctors } from '@backoffice/world/customers';
import { postedBy, type User } from '@backoffice/world/people';
import { uploaded } from '@backoffice/world/uploads';

import { type SentLine, storedLines, subtotalOf, takeCart } from './cart';
import { type Sale, sales } from './sales';
import { shifts } from './shifts';

type Model = Record<string, string>;
type Form = { a: string; reg: string; ts: string; time: string; shfid: string; model: Model };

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

const near = (one: number, other: number, tolerance: number) => Math.abs(one - other) <= tolerance;

/** Refuses an invoice that doesn't fit its cart, or whose payment doesn't cover it. */
function checkInvoice(model: Model, cart: SentLine[], user: User, world: World): void {
  need(Object.fromEntries(Object.entries(model).filter(([name]) => !name.startsWith('stgmember'))), modelFields);
  const value = (name: string) => Number(model[name]);
  const wrong = (what: string) => new BadRequest(`the invoice's ${what} is wrong: ${JSON.stringify(model)}`);
  const [total, subtotal] = [value('pjtotal'), subtotalOf(cart)];
  if (!near(subtotal, value('pjgrandtotal'), cart.length)) throw wrong(`subtotal (${subtotal})`);
  const net = subtotal - value('pjdiskontext') - value('pjnominalpromo');
  if (!near((net * value('pjpajak')) / 100, value('pjpajaktext'), net * 0.005 + 2)) throw wrong('tax');
  const rounding = value('pjbulat');
  if (rounding < 0 || rounding >= 100) throw wrong('rounding');
  if (!near(net + value('pjpajaktext') + value('pjbiaya') + rounding, total, cart.length + 2) || !near(total, value('pjgrandtotal1'), 0.5))
    throw wrong('total');

  const handed = { tunai: value('pjtunai'), kartu: value('pjkartu') + value('pjkartucash'), kredit: total, qris: value('pjtunai') }[
    model.pjjenis ?? ''
  ];
  if (handed === undefined || handed < total) throw wrong('payment');
  if (model.pjjenis === 'kartu' && !settingsOf(world, user.tenant.affid).banks.some(({ akid }) => String(akid) === model.bankid))
    throw wrong('bank');
  if (model.pjjenis === 'kredit' && value('pjdp') >= total) throw wrong('down payment');
  if (model.pjjenis === 'qris' && (value('pjkartu') || value('pjkartucash') || value('pjdp') || model.bankid))
    throw wrong("payment: it holds another method's");
  if (!/^\d\d [A-Z][a-z]{2} \d{4}$/.test(model.pjtanggal!) || !/^\d\d [A-Z][a-z]{2} \d{4}$/.test(model.pjdeadline!)) throw wrong('date');
}

const seen = part<Map<string, { pjjenis: string; reply: object }>>(() => new Map());

const englishDate = (text: string) => {
  const [day, month = '', year] = text.split(' ');
  return `${year}-${String('JanFebMarAprMayJunJulAugSepOctNovDec'.indexOf(month) / 3 + 1).padStart(2, '0')}-${day}`;
};

/** The same number for every try to save one sale: tenant, user and time stamp tell it. */
const nextIds = part<{ pjid: number }>((world) => ({ pjid: Math.max(...sales(world).map(({ header }) => header.pjid)) }));

/** Takes the stock and makes the sale. Gives the answer for the app; the same one again for a sale that is known already. */
export function saveSale(
  form: Form,
  cart: SentLine[],
  world: World,
  store: (sale: Sale, taken: Exclude<ReturnType<typeof takeCart>, string>) => void,
): object {
  const { model, a: affid, ts } = form;
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{4}$/.test(ts)) throw new BadRequest(`"${ts}" is no time stamp`);
  const user = postedBy(world, { a: affid, reg: form.reg, uid: model.uid ?? '' });
  const key = `${affid}/${user.id}/${ts}`;
  const known = seen(world).get(key);
  if (known && known.pjjenis !== model.pjjenis) throw new BadRequest(`time stamp ${ts} is that of a sale paid by ${known.pjjenis}`);
  if (known) return known.reply;
  checkInvoice(model, cart, user, world);
  if (
    !shifts(world).some(
      (shift) => shift.affid === affid && String(shift.uid) === user.id && String(shift.shfid) === form.shfid && !shift.shftutup,
    )
  ) {
    return { status: 3, message: 'Shift belum dibuka' };
  }
  const gudid = Number(model.gudid);
  const taken = takeCart(world, affid, gudid, cart);
  if (typeof taken === 'string') return { status: 0, message: `Stok ${taken} tidak mencukupi.` };

  const pjid = ++nextIds(world).pjid;
  const date = englishDate(model.pjtanggal!);
  const today = date.slice(2).replaceAll('-', '');
  const pjnofaktur = `PJ${today}${String(pjid).padStart(4, '0')}`;
  const customer = customers(world, affid).find((one) => String(one.pasid) === model.pasid);
  const doctor = doctors(world, affid).find((one) => String(one.dokid) === model.dokid);
  const value = (name: string) => Number(model[name]);
  const header = {
    ...Object.fromEntries(
      numbers
        .filter(
          (name) => !['hari', 'jmltunai', 'kmbtunai', 'kmbkartu', 'pjgrandtotal', 'pjgrandtotal1', 'pjtotal', 'pjbulat'].includes(name),
        )
        .map((name) => [name, value(name)]),
    ),
    pjid,
    pjnofaktur,
    uid: Number(user.id),
    username: user.username,
    nama_lengkap: user.name,
    pjtanggal: `${date} ${form.time
      .split(':')
      .map((piece) => piece.padStart(2, '0'))
      .join(':')}`,
    pjdeadline: englishDate(model.pjdeadline!),
    pjjenis: model.pjjenis as Sale['header']['pjjenis'],
    shfid: Number(form.shfid),
    pjresep: model.pjresep,
    pjket: model.pjket,
    pjfakturpajak: model.pjfakturpajak,
    ...(customer && {
      pasid: customer.pasid,
      pasnama: customer.pasnama,
      pasalamat: customer.pasalamat,
      pastelp: customer.pastelp,
      pasrm: customer.pasrm,
    }),
    ...(doctor && { dokid: doctor.dokid, doknama: doctor.doknama }),
  };
  store({ affid, header, detail: storedLines(cart, gudid, Number(user.id)) }, taken);
  const reply = {
    status: 1,
    message: 'Penjualan berhasil disimpan',
    pjid,
    faktur: pjnofaktur,
    namapasien: customer?.pasnama ?? '',
    namadokter: doctor?.doknama ?? '',
  };
  seen(world).set(key, { pjjenis: header.pjjenis, reply });
  return reply;
}

/** Cash, card and credit: the cart lies in a file that was uploaded before. */
export const saveFromFile =
  (withFeature128: boolean): Handler =>
  ({ body, world }) => {
    need(body, { ...saleForm, cart: 'filled', 'custommap?': 'any', batch: 'number', member: 'filled' });
    if (settingsOf(world, body.a).features.includes(128) !== withFeature128)
      throw new BadRequest('feature 128 decides between v3 and v3-tovra');
    const cart = uploaded<SentLine[]>(world, body.cart);
    if (!cart) return { status: 0, message: '(kode:01) Gagal membaca data' };
    return saveSale(body, cart, world, (sale) => sales(world).push(sale));
  };
