import type { Customer, Doctor } from '../books';
import { customersOf as people, doctorsOf } from '../customers';
import { plus } from '../facts';
import type { Luck } from './luck';
import type { Outlet } from './outlets';

/** The same people come to every outlet; a wholesaler sells to outlets. */
export function customersOf({ wholesale }: Outlet, luck: Luck, since: string): Customer[] {
  return people('').map(({ affid: _, ...one }) => ({
    ...one,
    pasnama: wholesale && !/^(Toko|Klinik)/.test(one.pasnama) ? `Apotek ${one.pasnama}` : one.pasnama,
    pasjk: luck.pick(['Laki-laki', 'Perempuan']),
    pastgllahir: plus('1960-01-01', luck.below(20_000)),
    pastglreg: plus(since, luck.below(390)),
    active: true,
  }));
}

export const doctors: Doctor[] = doctorsOf('').map(({ affid: _, ...one }) => one);
