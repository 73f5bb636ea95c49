import { settingsOf } from '@backoffice/sale/settings';
import { BadRequest, type Handler, need } from '@backoffice/server/contract';
import type { World } from '@backoffice/server/world';
import type { Books, Paper } from '@backoffice/world/books';
import { withKey } from '@backoffice/world/facts';
import { booksOf } from '@backoffice/world/outlets';
import { postedBy } from '@backoffice/world/people';
import { dayOf } from '@backoffice/world/report';
import { uploaded } from '@backoffice/world/uploads';
import { type New, nextNo, orRefusal, post } from '@backoffice/world/writer';

import { goodsOf, type SentLine } from './cart';
import { checkInvoice, type Model, paidWith, saleForm } from './invoice';

declare module '@backoffice/world/books' {
  interface More {
    /** What the till sent of a sale. */
    till?: { model: Model; cart: SentLine[] };
  }
}

type Form = { a: string; reg: string; ts: string; time: string; shfid: string; model: Model };

/** Saves a sale, the same one once, however often its request comes: user and time stamp tell it. */
export function saveSale(form: Form, cart: SentLine[], world: World): object {
  const { model, ts } = form;
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d\.\d{4}$/.test(ts)) throw new BadRequest(`"${ts}" is no time stamp`);
  const user = postedBy(world, { a: form.a, reg: form.reg, uid: model.uid ?? '' });
  const books = booksOf(world, user);
  const key = `${user.id}/${ts}`;
  const known = withKey(books, key);
  if (known) return sameSale(books, known, model);
  checkInvoice(model, cart, books);
  const shift = books.shifts.get(Number(form.shfid));
  if (shift?.uid !== Number(user.id) || shift.shftutup) return { status: 3, message: 'Shift belum dibuka' };
  const waits = model.pjjenis === 'qris';
  const paid = waits ? [] : paidWith(model, books, shift.shfid);
  return orRefusal(() => saved(books, post(books, { ...saleOf(books, form, cart), key, state: waits ? 'held' : 'booked' }, paid)));
}

function sameSale(books: Books, known: Readonly<Paper>, { pjjenis }: Model): object {
  const before = known.more?.till?.model.pjjenis;
  if (before !== pjjenis) throw new BadRequest(`this time stamp is that of a sale paid by ${before}`);
  return saved(books, known);
}

function saleOf(books: Books, { model, time, shfid }: Form, cart: SentLine[]): Omit<New, 'state'> {
  const day = dayOf(model.pjtanggal!);
  const clock = time.split(':').map((piece) => piece.padStart(2, '0'));
  const gudid = Number(model.gudid);
  return {
    kind: 'sale',
    channel: 'till',
    no: nextNo(books, 'PJ', day),
    at: `${day} ${clock.join(':')}`,
    uid: Number(model.uid),
    shfid: Number(shfid),
    gudid,
    party: Number(model.pasid) || undefined,
    dokid: Number(model.dokid) || undefined,
    due: model.pjjenis === 'kredit' ? dayOf(model.pjdeadline!) : undefined,
    lines: goodsOf(books, gudid, cart),
    total: Number(model.pjtotal),
    more: { till: { model, cart } },
  };
}

const saved = ({ customers, doctors }: Books, { id, no, party = 0, dokid = 0 }: Readonly<Paper>) => ({
  status: 1,
  message: 'Penjualan berhasil disimpan',
  pjid: id,
  faktur: no,
  namapasien: customers.get(party)?.pasnama ?? '',
  namadokter: doctors.get(dokid)?.doknama ?? '',
});

/** Cash, card and credit: the cart lies in a file that was uploaded before. */
export const saveFromFile =
  (withFeature128: boolean): Handler =>
  ({ body, world }) => {
    need(body, { ...saleForm, cart: 'filled', 'custommap?': 'any', batch: 'number', member: 'filled' });
    if (settingsOf(world, body.a).features.includes(128) !== withFeature128)
      throw new BadRequest('feature 128 decides between v3 and v3-tovra');
    const cart = uploaded<SentLine[]>(world, body.cart);
    if (!cart) return { status: 0, message: '(kode:01) Gagal membaca data' };
    return saveSale(body, cart, world);
  };
