import { World } from '@backoffice/server/world';

import { Books, type Line } from './books';
import { customers, doctors } from './customers';
import { batchesOf, left, stockOf } from './facts';
import type { Item, Unit } from './items';
import { type Paid, pay, post } from './writer';

const dayMs = 86_400_000;
const dayOf = (time: number) => new Date(time).toISOString().slice(0, 10);
/** A day so many days later. */
export const plus = (day: string, count: number) => dayOf(Date.parse(day) + count * dayMs);

/** Luck that is the same each time. Each part of the seeds has its own, so that a change of one leaves the others as they are. */
export function dice(seed: string) {
  let state = [...seed].reduce((hash, letter) => Math.imul(hash ^ letter.charCodeAt(0), 16777619), 2166136261);
  const roll = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed;
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  const below = (count: number) => Math.floor(roll() * count);
  return { roll, below, chance: (of: number) => roll() < of, pick: <T>(list: readonly T[]): T => list[below(list.length)]! };
}

export type Outlet = {
  /** Sales of an ordinary day: at the till, online, visits of a doctor. */
  till: number;
  online: number;
  visits: number;
  /** How many units a line holds: a wholesaler sells by the hundred. */
  amount: number;
  /** The share of sales that are paid later. */
  credit: number;
  items: number;
  rent: number;
  cashiers: number[];
  /** Whose shift is open, with nothing sold yet. */
  now?: number;
};

export const outlets = {
  pharmacy: { till: 25, online: 2, visits: 0, amount: 1, credit: 0.05, items: 2270, rent: 2_500_000, cashiers: [105, 106, 107], now: 1 },
  branch: { till: 12, online: 1, visits: 0, amount: 1, credit: 0.03, items: 900, rent: 800_000, cashiers: [108, 109, 110] },
  clinic: { till: 6, online: 0, visits: 12, amount: 1, credit: 0.05, items: 600, rent: 3_000_000, cashiers: [5] },
  wholesaler: { till: 9, online: 0, visits: 0, amount: 60, credit: 0.7, items: 2270, rent: 25_000_000, cashiers: [7] },
  doctor: { till: 0, online: 0, visits: 7, amount: 1, credit: 0, items: 60, rent: 1_200_000, cashiers: [8] },
} satisfies Record<string, Outlet>;

const week = [0.4, 1.3, 1.1, 1, 1, 1.1, 0.8];
/** The rains bring coughs. */
const year = [1.25, 1.2, 1.05, 0.95, 0.9, 0.85, 0.85, 0.85, 0.9, 1, 1.15, 1.25];
const distributors = [
  'PBF Nusa Farma',
  'PT Medika Distribusi',
  'PT Sehat Abadi',
  'CV Tirta Husada',
  'PT Bina Obat',
  'PT Karya Medis',
  'PT Anugerah Distribusi',
  'CV Mitra Farma',
];
const [box, bank, dompi] = [1, 2, 4];

const clock = (minutes: number) => new Date(minutes * 60_000).toISOString().slice(11, 19);

/** What people and tests try first always stands at 300 in the main warehouse and 60 in the other. */
const known = ({ obatid }: Item) => obatid <= 20;

/** Twelve whole months and the running one, day by day, through the same writer as everything else. */
export function seed(affid: string, outlet: Outlet, catalogue: Item[], today: string): Books {
  const books = new Books();
  let luck = dice(affid);
  const items = catalogue.slice(0, outlet.items);
  const goods = items.filter(({ obatjenis }) => obatjenis !== 'JASA');
  const services = items.filter(({ obatjenis }) => obatjenis === 'JASA');
  const day0 = `${Number(today.slice(0, 4)) - 1}${today.slice(4, 8)}01`;

  for (const [gudid, gudnama] of [
    [1, 'Gudang Utama'],
    [2, 'Etalase Depan'],
  ] as const)
    books.warehouses.set(gudid, { gudid, gudkode: `GD0${gudid}`, gudnama, guddefault: gudid === 1 ? 1 : 0 });
  for (const [at, [aknama, group]] of (
    [
      ['Kas', 'kas'],
      ['BCA 0081234567', 'bank'],
      ['Mandiri 1310009876543', 'bank'],
      ['Dompi', 'dompi'],
    ] as const
  ).entries())
    books.accounts.set(at + 1, { akid: at + 1, aknama, group });
  for (const [at, supnama] of distributors.entries())
    books.suppliers.set(at + 1, {
      supid: at + 1,
      supkode: `SUP${String(at + 1).padStart(3, '0')}`,
      supnama,
      supalamat: `Jl. Industri No. ${at * 7 + 3}`,
      supkota: 'Bandung',
      suptelp: `022420010${at}`,
    });
  const people = customers(new World(), affid);
  for (const one of people)
    books.customers.set(one.pasid, {
      ...one,
      pasjk: luck.pick(['Laki-laki', 'Perempuan']),
      pastgllahir: plus('1960-01-01', luck.below(20_000)),
      pastglreg: plus(day0, luck.below(390)),
      active: true,
    });

  const staff = doctors(new World(), affid);
  for (const one of staff) books.doctors.set(one.dokid, one);

  // a few items sell every day, most of them now and then
  const popular = (at: number) => 1 / 3 / ((at + 1) / goods.length) ** (2 / 3) / goods.length;
  const favourite = () => goods[Math.floor(goods.length * luck.roll() ** 3)]!;
  const level = new Map(
    goods.map((item, at) => {
      const month = (outlet.till + outlet.online + outlet.visits) * 4 * outlet.amount * popular(at) * 30;
      return [item.obatid, known(item) && outlet.amount === 1 ? 250 : Math.ceil(month + 3) * item.sold.sodhasilkonversi];
    }),
  );
  for (const item of items) books.items.set(item.obatid, { ...item, obatminstok: Math.floor((level.get(item.obatid) ?? 0) * 0.15) });

  const line = (item: Item, unit: Unit, qty: number): Line => ({
    obatid: item.obatid,
    sodid: unit.sodid,
    qty,
    base: qty * unit.sodhasilkonversi,
    price: unit.hrgjual[0],
    total: qty * unit.hrgjual[0],
  });
  const bring = (item: Item, base: number, day: string): Line => {
    const [unit] = item.units;
    const life = day === day0 ? 370 + luck.below(900) : 250 + luck.below(700);
    return {
      obatid: item.obatid,
      sodid: unit!.sodid,
      qty: base,
      base,
      price: unit!.hrgbeli,
      total: base * unit!.hrgbeli,
      cost: unit!.hrgbeli,
      nobatch: `${item.obatkode.slice(-3)}${day.slice(2, 4)}${day.slice(5, 7)}`,
      expired: plus(day, life),
    };
  };
  const sum = (lines: Line[]) => lines.reduce((all, { total }) => all + total, 0);
  const number = (name: string, day: string, at: number) => `${name}${day.slice(2).replaceAll('-', '')}${String(at).padStart(4, '0')}`;

  const capital = 60_000_000 * Math.sqrt(outlet.amount);
  const opening = (gudid: number, share: number, money: number) =>
    post(
      books,
      {
        kind: 'opening',
        state: 'booked',
        no: 'SALDO AWAL',
        at: `${day0} 00:00:00`,
        uid: 1,
        gudid,
        total: money,
        lines: goods.map((item) => bring(item, Math.ceil((known(item) && gudid === 2 ? 300 : level.get(item.obatid)!) * share), day0)),
      },
      [{ akid: bank, amount: money, method: 'transfer' }],
    );
  opening(1, 1, capital);
  if (outlet.items > 100) opening(2, 0.2, 0);

  const bills: { id: number; day: string; amount: number }[] = [];
  const buy = (wanted: [Item, number][], day: string) => {
    for (const [party] of books.suppliers) {
      const lines = wanted
        .filter(([{ obatid }]) => (obatid % distributors.length) + 1 === party)
        .map(([item, base]) => bring(item, base, day));
      if (!lines.length) continue;
      const [total, later] = [sum(lines), luck.chance(0.7)];
      const { id } = post(
        books,
        {
          kind: 'purchase',
          state: 'booked',
          no: number(`INV${party}`, day, party),
          at: `${day} 06:30:00`,
          uid: 1,
          party,
          lines,
          total,
          due: later ? plus(day, 30) : undefined,
        },
        later ? [] : [{ akid: bank, amount: total, method: 'transfer' }],
      );
      if (later) bills.push({ id, amount: total, day: plus(day, 25 + luck.below(20)) });
    }
  };

  const sold = new Set<Item>();
  const lack = (item: Item, full = level.get(item.obatid)!) => full - stockOf(books, item.obatid, 1);
  for (let day = day0, at = 0; day <= today; day = plus(day, 1), at++) {
    // a day has the same sales, whenever one looks back at it
    luck = dice(`${affid} ${day}`);
    const date = new Date(day);
    const busy = week[date.getUTCDay()]! * year[date.getUTCMonth()]! * (0.9 + at / 4000) * (0.85 + luck.roll() * 0.3);
    for (const bill of bills.filter((one) => one.day <= day)) {
      pay(books, bill.id, { akid: bank, amount: bill.amount, method: 'transfer' }, `${day} 06:00:00`);
      bills.splice(bills.indexOf(bill), 1);
    }
    if (day === today)
      buy(
        goods
          .filter(known)
          .map((item): [Item, number] => [item, lack(item, outlet.amount === 1 ? 300 : level.get(item.obatid)!)])
          .filter(([, base]) => base > 0),
        day,
      );
    else if (date.getUTCDay() === 1) {
      // the drawer's money goes to the bank
      const amount =
        Math.floor(books.payments.reduce((all, one) => (one.akid === box ? all + one.amount : all), 0) / 1_000_000) * 1_000_000;
      if (amount > 0)
        post(books, { kind: 'transfer', state: 'booked', no: number('TK', day, 1), at: `${day} 06:15:00`, uid: 1, lines: [], total: 0 }, [
          { akid: box, amount: -amount, method: 'transfer' },
          { akid: bank, amount, method: 'transfer' },
        ]);
      // what was sold and has gone below two fifths comes back to its full level
      const short = [...sold]
        .map((item): [Item, number] => [item, lack(item)])
        .filter(([{ obatid }, base]) => base > level.get(obatid)! * 0.6);
      buy(short, day);
      sold.clear();
    }

    // two shifts a day; today only the night's
    for (const [turn, [from, to]] of (day === today
      ? [[0, 420]]
      : [
          [420, 870],
          [870, 1300],
        ]
    ).entries()) {
      const uid = outlet.cashiers[(at + turn) % outlet.cashiers.length]!;
      const shfid = books.shifts.size + 1;
      const [shfbuka, shftutup] = [`${day} ${clock(from!)}`, `${day} ${clock(to!)}`];
      books.shifts.set(shfid, {
        shfid,
        shfkode: `SHF-${String(shfid).padStart(3, '0')}`,
        uid,
        shfbuka,
        shftutup,
        shfawal: 200_000,
        shfakhir: 0,
        shfnote: '',
        shfuid: null,
        shfuser: null,
      });
      const share = busy * (day === today ? 0.2 : 0.5);
      for (const [channel, usual] of [
        ['till', outlet.till],
        ['online', outlet.online],
        ['clinic', outlet.visits],
        ['homecare', outlet.visits / 20],
      ] as const) {
        const count = Math.floor(usual * share + luck.roll());
        for (let sale = 1; sale <= count; sale++) {
          const moment = `${day} ${clock(from! + 5 + ((to! - from! - 10) * sale) / (count + 1))}`;
          const lines: Line[] =
            channel === 'clinic' || channel === 'homecare' ? [{ ...line(services[0]!, services[0]!.sold, 1), fee: 10_000 }] : [];
          for (let more = channel === 'homecare' ? 0 : 1 + luck.below(3); more; more--) {
            const item = favourite();
            const qty = Math.min(
              (1 + luck.below(3)) * outlet.amount,
              Math.floor(stockOf(books, item.obatid, 1) / item.sold.sodhasilkonversi),
            );
            if (qty >= 1 && !(day === today && known(item)) && !lines.some(({ obatid }) => obatid === item.obatid)) {
              lines.push(line(item, item.sold, qty));
              sold.add(item);
            }
          }
          if (!lines.length) continue;
          const total = sum(lines);
          const guarantor =
            channel === 'clinic' && outlet.credit && luck.chance(0.2)
              ? { katnama: luck.pick(['BPJS Kesehatan', 'Asuransi Sehat']), number: `J${luck.below(1e6)}` }
              : undefined;
          const later = !!guarantor || (channel !== 'online' && luck.chance(outlet.credit));
          const dokid = channel === 'clinic' || channel === 'homecare' ? luck.pick(staff).dokid : undefined;
          const party = later || dokid || luck.chance(0.3) ? luck.pick(people).pasid : undefined;
          const paid: Paid =
            channel === 'online'
              ? { akid: dompi, amount: total, method: 'transfer' }
              : luck.pick<Paid>([
                  { akid: box, amount: total, method: 'tunai', shfid },
                  { akid: box, amount: total, method: 'tunai', shfid },
                  { akid: bank, amount: total, method: 'kartu', shfid },
                  { akid: bank, amount: total, method: 'qris', shfid },
                ]);
          let visit: number | undefined;
          if (channel === 'clinic') {
            visit = books.visits.size + 1;
            books.visits.set(visit, {
              kunid: visit,
              kunnomer: number('KUN', day, visit),
              at: moment,
              appointed: luck.chance(0.2) ? moment : undefined,
              pasid: party!,
              dokid: dokid!,
              polid: 1 + luck.below(2),
              status: 'done',
              note: luck.pick(['Kontrol', 'Keluhan baru', 'Demam', 'Batuk']),
              icd: luck.pick(['J00', 'I10', 'K29', 'E11', 'R50']),
            });
          }
          const bill = post(
            books,
            {
              kind: 'sale',
              channel,
              visit,
              dokid,
              guarantor,
              state: 'booked',
              no: number(channel === 'clinic' ? 'PB' : 'PJ', day, turn * 1000 + sale),
              at: moment,
              uid,
              party,
              lines,
              total,
              due: later ? plus(day, 14) : undefined,
            },
            later ? [] : [paid],
          );
          if (later) bills.push({ id: bill.id, amount: total, day: plus(day, 5 + luck.below(30)) });
          else if (channel === 'till' && luck.chance(0.01))
            post(
              books,
              {
                kind: 'sale-return',
                state: 'booked',
                of: bill.id,
                no: number('RJ', day, bill.id),
                at: shftutup,
                uid,
                party,
                lines: [lines[0]!],
                total: lines[0]!.total,
              },
              [{ akid: box, amount: lines[0]!.total, method: 'tunai', shfid }],
            );
        }
      }
    }
    if (day.endsWith('-25') && day !== today) {
      for (const [account, part] of [
        ['Gaji Karyawan', 2.5],
        ['Sewa Tempat', 1],
        ['Listrik dan Air', 0.3],
      ] as const) {
        post(
          books,
          {
            kind: 'expense',
            account,
            state: 'booked',
            no: number('BK', day, Math.round(part * 10)),
            at: `${day} 16:00:00`,
            uid: 1,
            lines: [],
            total: outlet.rent * part,
          },
          [{ akid: bank, amount: outlet.rent * part, method: 'transfer' }],
        );
      }
    }
    if (day.endsWith('-20') && day !== today) {
      // what the wallet took in goes to the bank; the oldest of the last goods goes back to its supplier
      const amount = Math.floor(books.payments.reduce((all, one) => (one.akid === dompi ? all + one.amount : all), 0) / 100_000) * 100_000;
      if (amount)
        post(books, { kind: 'transfer', state: 'booked', no: number('TD', day, 1), at: `${day} 11:00:00`, uid: 1, lines: [], total: 0 }, [
          { akid: dompi, amount: -amount, method: 'transfer' },
          { akid: bank, amount, method: 'transfer' },
        ]);
      const bought = [...books.papers.values()].findLast(({ id, kind }) => kind === 'purchase' && bills.some((one) => one.id === id));
      const [first] = bought?.lines ?? [];
      const batch =
        first && batchesOf(books, { obatid: first.obatid, gudid: 1 }).find((one) => one.moves[0]?.paper === bought!.id && left(one) >= 10);
      if (batch && bought)
        post(books, {
          kind: 'purchase-return',
          state: 'booked',
          of: bought.id,
          party: bought.party,
          no: number('RB', day, 1),
          at: `${day} 15:00:00`,
          uid: 1,
          lines: [{ ...first, qty: 10, base: 10, total: 10 * batch.cost, mshid: batch.mshid }],
          total: 10 * batch.cost,
        });
      const bill = batch && bills.find(({ id }) => id === bought!.id);
      if (bill) bill.amount -= 10 * batch.cost;
    }
    if (day.endsWith('-10') && day !== today) {
      const lines = [...new Set(Array.from({ length: 30 }, favourite))].flatMap((item): Line[] => {
        const batch = batchesOf(books, { obatid: item.obatid, gudid: 1 }).find((one) => left(one) > 5);
        if (!batch || known(item)) return [];
        const [seen, found] = [left(batch), left(batch) - luck.pick([0, 0, 0, 0, 1, 2, 4, -1])];
        return [
          {
            obatid: item.obatid,
            sodid: item.units[0]!.sodid,
            qty: found,
            base: found,
            seen,
            price: batch.cost,
            total: 0,
            mshid: batch.mshid,
          },
        ];
      });
      post(books, { kind: 'count', state: 'booked', no: number('SO', day, 1), at: `${day} 22:00:00`, uid: 1, lines, total: 0 });
    }
  }
  const drawers = new Map<number, number>();
  for (const { shfid = 0, method, amount } of books.payments)
    if (method === 'tunai') drawers.set(shfid, (drawers.get(shfid) ?? 0) + amount);
  for (const [shfid, shift] of books.shifts)
    books.shifts.set(shfid, { ...shift, shfakhir: shift.shfawal + (drawers.get(shfid) ?? 0) - luck.pick([0, 0, 0, 500, -1000]) });
  if (outlet.now) {
    const shfid = books.shifts.size + 1;
    books.shifts.set(shfid, {
      shfid,
      shfkode: `SHF-${String(shfid).padStart(3, '0')}`,
      uid: outlet.now,
      shfbuka: `${today} 07:00:00`,
      shftutup: null,
      shfawal: 200_000,
      shfakhir: 0,
      shfnote: '',
      shfuid: null,
      shfuser: null,
    });
  }
  // what waits to be verified, and what is still to be finished
  for (const [at, status] of [4, 4, 4, 3].entries()) {
    const lines = Array.from({ length: 3 }, favourite).map((item) => bring(item, 100, today));
    post(books, {
      kind: 'purchase',
      state: 'draft',
      status,
      no: number('INV', today, 900 + at),
      at: `${today} 06:45:00`,
      uid: 1,
      party: at + 1,
      lines,
      total: sum(lines),
      due: plus(today, 30),
    });
  }
  // the store's orders: one waits for an answer, one is being packed
  for (const [at, status] of (outlet.online ? [7, 8] : []).entries()) {
    const item = goods[30 + at]!;
    const lines = [line(item, item.sold, 1)];
    post(books, {
      kind: 'sale',
      channel: 'online',
      state: status === 7 ? 'draft' : 'held',
      status,
      no: number('PO', today, at + 1),
      at: `${today} 06:5${at}:00`,
      uid: 1,
      lines,
      total: sum(lines),
    });
  }
  if (outlet.visits) {
    for (let at = 0; at < 12; at++) {
      const kunid = books.visits.size + 1;
      const [day, waits] = [plus(today, Math.floor(at / 4)), at < 3];
      books.visits.set(kunid, {
        kunid,
        kunnomer: number('KUN', day, kunid),
        appointed: waits ? undefined : `${day} 1${at % 4}:00:00`,
        at: waits ? `${day} 06:5${at}:00` : undefined,
        pasid: luck.pick(people).pasid,
        dokid: 1 + (at % 5),
        polid: 1 + (at % 2),
        status: waits ? 'waiting' : 'booked',
        note: 'Kontrol',
      });
    }
  }
  return books;
}

const pasts = new Map<string, Books>();

/** The books of an outlet as they stand on the morning of a day; made once, then copied. */
export function booksOn(today: string, affid: string, outlet: Outlet, catalogue: Item[]): Books {
  const key = `${today} ${affid}`;
  const found = pasts.get(key) ?? seed(affid, outlet, catalogue, today);
  pasts.set(key, found);
  return found.copy();
}
