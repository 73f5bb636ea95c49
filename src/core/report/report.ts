import { type DateValue, tglSpasi } from '#/core/format/dates';
import type { Tenant } from '#/core/report/useTenant';
import type { RowOf as RowIn } from '#/core/server/graphql';

/** The rows of a report's document: `RowOf<typeof lapHutang>`, or `RowOf<typeof lapKunjungan, 'datakunjungan'>`. */
export type RowOf<D, F extends string = 'laporan'> = RowIn<D, F>;

/** The server sorts by this text: it stands in the source, and no text that somebody typed fits here. */
export type Sorting = `${string} ${'ASC' | 'DESC'}${string}`;

export type Column<R> = {
  title: string;
  /** Relative to "No", which has 1. */
  width: number;
  text: (row: R) => string | number | null | undefined;
  /**
   * The whole text for the ascending order: "pemofaktur ASC", "stok ASC, obatnama ASC". Descending, its first ASC becomes
   * DESC; a pair holds both texts. Without it the column can't be sorted.
   */
  sort?: Sorting | readonly [ascending: Sorting, descending: Sorting];
  right?: boolean;
  /**
   * Tells rows apart: no two are alike in all that they hold. One that newer ones have pushed on to the next page isn't drawn there again.
   */
  apart?: boolean;
};

/** What the user has chosen. */
export type Chosen = { search: string; sorting: Sorting | ''; start: DateValue; end: DateValue };

/** What every list asks for at first; a report adds its own fields. */
export const firstPage = ({ affid, reg }: Tenant, { search, sorting }: Chosen) => ({
  affid,
  reg,
  carimobile: search,
  sorting,
  limit: 10,
  offset: 0,
});

/** The period's two dates: "05 Jan 2026". */
export const period = ({ start, end }: Chosen) => ({ cari: 4, tanggalawal: tglSpasi(start), tanggalakhir: tglSpasi(end) });
