import type { Books, Shift } from './books';

export const openShift = (books: Books, uid: number): Readonly<Shift> | undefined =>
  [...books.shifts.values()].findLast((shift) => shift.uid === uid && !shift.shftutup);

/** A cashier begins, with so much money in the drawer. */
export function startShift(books: Books, uid: number, shfbuka: string, shfawal: number): Readonly<Shift> {
  const shfid = books.shifts.size + 1;
  const shfkode = `SHF-${String(shfid).padStart(3, '0')}`;
  const shift = { shfid, shfkode, uid, shfbuka, shfawal, shftutup: null, shfakhir: 0, shfnote: '', shfuid: null, shfuser: null };
  books.shifts.set(shfid, shift);
  return shift;
}
