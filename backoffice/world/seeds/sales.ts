import type { Customer, Doctor, Line, Paper } from '../books';
import { plus, stockOf, sumOf } from '../facts';
import { startShift } from '../shifts';
import { poliOf } from './people';
import { bank, box, dompi, enter, favourite, known, sellLine, type Shop } from './shop';

const clock = (minutes: number) => new Date(minutes * 60_000).toISOString().slice(11, 19);

type Till = { channel: NonNullable<Paper['channel']>; at: string; uid: number; shfid: number };

/** A cashier works from one minute of the day to another; `busy` is the share of an ordinary day that comes meanwhile. */
export function workShift(shop: Shop, day: string, [from, to]: readonly [number, number], busy: number): void {
  const { books, outlet, luck } = shop;
  const uid = outlet.cashiers[books.shifts.size % outlet.cashiers.length]!;
  const shift = startShift(books, uid, `${day} ${clock(from)}`, 200_000);
  const { shfid } = shift;
  const before = books.payments.length;
  for (const [channel, usual] of [
    ['till', outlet.till],
    ['online', outlet.online],
    ['clinic', outlet.visits],
    ['homecare', outlet.visits / 20],
  ] as const) {
    const count = Math.floor(usual * busy + luck.roll());
    for (let sale = 1; sale <= count; sale++)
      sell(shop, { channel, uid, shfid, at: `${day} ${clock(from + 5 + ((to - from - 10) * sale) / (count + 1))}` });
  }
  const cash = books.payments.slice(before).filter(({ method }) => method === 'tunai');
  books.shifts.set(shfid, {
    ...shift,
    shftutup: `${day} ${clock(to)}`,
    shfakhir: shift.shfawal + sumOf(cash, ({ amount }) => amount) - luck.pick([0, 0, 0, 500, -1000]),
  });
}

function sell(shop: Shop, till: Till): void {
  const { books, luck, bills } = shop;
  const { channel, at, shfid } = till;
  const doctor = isCare(channel) ? luck.pick([...books.doctors.values()]) : undefined;
  const lines = [...(doctor ? [examination(shop, doctor)] : []), ...goodsFor(shop, at.slice(0, 10))];
  if (!lines.length) return;
  const whom = customerFor(shop, till, doctor);
  const later = !!whom.guarantor || (!!whom.party && !isOrdered(channel) && luck.chance(shop.outlet.credit));
  const due = later ? plus(at.slice(0, 10), 14) : undefined;
  const amount = sumOf(lines, ({ total }) => total);
  const name = channel === 'clinic' ? 'PB' : 'PJ';
  const sale = enter(shop, { ...till, ...whom, kind: 'sale', name, lines, due }, later ? [] : [{ amount, ...paidBy(shop, till) }]);
  if (later) bills.push({ paper: sale, amount, day: plus(at.slice(0, 10), 5 + luck.below(30)) });
  else if (channel === 'till' && luck.chance(0.01)) {
    const back = { ...till, kind: 'sale-return' as const, name: 'RJ', of: sale.id, party: whom.party, lines: [lines[0]!] };
    enter(shop, back, [{ ...cash, amount: lines[0]!.total, shfid }]);
  }
}

const isCare = (channel: Till['channel']) => channel === 'clinic' || channel === 'homecare';
/** Who orders in the store pays there. */
const isOrdered = (channel: Till['channel']) => channel === 'online' || channel === 'homecare';
const cash = { akid: box, method: 'tunai' } as const;

const paidBy = ({ luck }: Shop, { channel, shfid }: Till) =>
  isOrdered(channel)
    ? { akid: dompi, method: 'transfer' as const }
    : { ...luck.pick([cash, cash, { akid: bank, method: 'kartu' }, { akid: bank, method: 'qris' }] as const), shfid };

/** Who buys: at the till of a pharmacy mostly somebody without a name. */
function customerFor(shop: Shop, { channel, at }: Till, doctor?: Doctor) {
  const { books, outlet, luck } = shop;
  const named = channel !== 'till' || outlet.wholesale || luck.chance(0.35);
  // what an outlet with books here has bought would have to stand in those too
  const fits = ({ pastglreg, affid }: Readonly<Customer>) => pastglreg <= at.slice(0, 10) && !affid;
  const party = named ? luck.pick([...books.customers.values()].filter(fits)).pasid : undefined;
  // an order of the store that has come to its end
  const status = { till: undefined, clinic: undefined, homecare: 50, online: outlet.wholesale ? 8 : 3 }[channel];
  if (!party || !doctor) return { party, status };
  const { dokid } = doctor;
  if (channel === 'homecare') return { party, dokid, status };
  const insured = outlet.credit > 0 && luck.chance(0.2);
  const guarantor = insured ? { katnama: luck.pick(['BPJS Kesehatan', 'Asuransi Sehat']), number: `J${luck.below(1e6)}` } : undefined;
  return { party, dokid, guarantor, visit: seePatient(shop, at, party, doctor) };
}

/** Teeth are a dentist's; the doctor gets three fifths. */
function examination({ services }: Shop, { dokspesialis }: Doctor): Line {
  const line = sellLine(services.find(({ obatnama }) => obatnama.endsWith(dokspesialis)) ?? services[1]!, 1);
  return { ...line, fee: line.total * 0.6 };
}

/** One to three kinds, as far as the shelf has them. */
function goodsFor(shop: Shop, day: string): Line[] {
  const { books, outlet, luck, sold, today } = shop;
  const wanted = new Set(Array.from({ length: 1 + luck.below(3) }, () => favourite(shop)));
  return [...wanted].flatMap((item) => {
    const qty = Math.min((1 + luck.below(3)) * outlet.amount, Math.floor(stockOf(books, item.obatid, 1) / item.sold.sodhasilkonversi));
    if (qty < 1 || (day === today && known(item))) return [];
    sold.add(item);
    return [sellLine(item, qty)];
  });
}

function seePatient({ books, luck }: Shop, at: string, pasid: number, doctor: Doctor): number {
  const kunid = books.visits.size + 1;
  books.visits.set(kunid, {
    kunid,
    kunnomer: `KUN${String(kunid).padStart(6, '0')}`,
    at,
    appointed: luck.chance(0.2) ? at : undefined,
    pasid,
    dokid: doctor.dokid,
    polid: poliOf(doctor).polid,
    status: 'done',
    note: luck.pick(['Kontrol', 'Keluhan baru', 'Demam', 'Batuk']),
    icd: luck.pick(['J00', 'I10', 'K29', 'E11', 'R50']),
  });
  return kunid;
}
