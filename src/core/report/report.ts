import type { TypedDocumentNode } from '@apollo/client';

/** What the user has chosen, in the form that report queries take it. */
export type Filters = {
  /** The tenant, or the chosen branch. */
  affid: string;
  reg: string;
  app_jenis: string;
  /** The period's ends: "05 Jan 2026". */
  tanggalawal: string;
  tanggalakhir: string;
  carimobile: string;
  /** A column's sort text with ASC or DESC; empty leaves the order to the server. */
  sorting: string;
  /** The number of the quick period, from 1. */
  periode: number;
};

export type Column<R> = {
  title: string;
  /** Relative to the other columns. */
  width: number;
  text: (row: R) => string;
  /** The server's name for this order; without it the column can't be sorted. */
  sort?: string;
  right?: boolean;
};

/** Everything that makes one report; ReportScreen draws it. */
export type Report<A, V, R, T = unknown> = {
  title: string;
  /** The search box's placeholder. */
  search: string;
  /** Above the two dates. */
  period: string;
  quickPeriods?: { label: string; texts: string[] };
  /** Offers the tenant's branches: the report's menu address, and the kind of outlet it is meant for. */
  branches?: { url: string; mn_app_jenis: number };
  /** After the column "No". */
  columns: Column<R>[];
  query: TypedDocumentNode<A, V>;
  /** Of the first page. */
  variables: (filters: Filters) => V;
  /** Rows in a further page, when not as many as in the first. */
  further?: number;
  read: (answer: A) => { laporan: readonly (R | null)[] | null; totallaporan?: T | null } | null | undefined;
  total?: { label: string; amount: (totals: T) => unknown };
  texts: {
    /** The first page failed. */
    failed: string;
    empty?: string;
    /** Told in an alert when a further page failed. */
    moreFailed?: string;
  };
};
