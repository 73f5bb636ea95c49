import { plus, stockOf } from '../facts';
import { poliOf } from './people';
import { buyLine, enter, favourite, sellLine, type Shop } from './shop';

/** What lies on the desk this morning. */
export function waiting(shop: Shop): void {
  purchases(shop);
  const { online, visits, wholesale } = shop.outlet;
  if (online) orders(shop, 'online', wholesale ? [1, 11, 4, 6] : [7, 8, 12, 13]);
  if (visits) orders(shop, 'homecare', [43, 44]);
  if (visits) patients(shop);
}

/** Orders that are on their way, invoices to be verified (4), one to be finished (3). */
function purchases(shop: Shop): void {
  const { today } = shop;
  const goods = () => [...new Set(Array.from({ length: 3 }, () => favourite(shop)))].map((item) => buyLine(shop, item, 100, today));
  for (const party of [5, 6, 7]) enter(shop, { kind: 'order', name: 'SP', at: `${plus(today, -1)} 15:00:00`, party, lines: goods() });
  for (const [at, status] of [4, 4, 4, 3].entries()) {
    const paper = { at: `${today} 06:45:00`, party: at + 2, lines: goods(), due: plus(today, 30) };
    enter(shop, { kind: 'purchase', name: 'INV', state: 'draft', status, ...paper });
  }
}

const unanswered = [1, 7, 11, 43];

/** Some of the store's orders wait for an answer; the goods of the others are set aside: packed, on their way. */
function orders(shop: Shop, channel: 'online' | 'homecare', codes: number[]): void {
  const { books, today, goods, services } = shop;
  const party = [...books.customers.keys()][0];
  const there = goods.slice(30).filter(({ obatid, sold }) => stockOf(books, obatid, 1) >= sold.sodhasilkonversi);
  for (const [at, status] of codes.entries()) {
    const lines = [sellLine(channel === 'online' ? there[at]! : services[0]!, 1)];
    enter(shop, {
      kind: 'sale',
      name: 'PO',
      state: unanswered.includes(status) ? 'draft' : 'held',
      channel,
      at: `${today} 06:5${at}:00`,
      party,
      lines,
      status,
    });
  }
}

/** Three sit in the waiting room, nine have an appointment in the next days. */
function patients({ books, luck, today }: Shop): void {
  const doctors = [...books.doctors.values()];
  for (let at = 0; at < 12; at++) {
    const kunid = books.visits.size + 1;
    const doctor = doctors[at % doctors.length]!;
    const time =
      at < 3
        ? { status: 'waiting' as const, at: `${today} 06:5${at}:00` }
        : { status: 'booked' as const, appointed: `${plus(today, Math.floor(at / 4))} 1${at % 4}:00:00` };
    books.visits.set(kunid, {
      ...time,
      kunid,
      kunnomer: `KUN${String(kunid).padStart(6, '0')}`,
      pasid: luck.pick([...books.customers.keys()]),
      dokid: doctor.dokid,
      polid: poliOf(doctor).polid,
      note: 'Kontrol',
    });
  }
}
