import { advice } from '#/core/format/text';
import type { Page } from '#/core/lists/usePagedQuery';

/** Most answers about orders carry their data as JSON text. */
type Written = { status: number | null; data: string | null } | null | undefined;

/** The record in an answer; nothing where there is none, or one that can't be read. */
export function recordIn<T extends object>(answer: Written): Partial<T> | undefined {
  try {
    const data = JSON.parse(answer?.data ?? '') as unknown;
    return typeof data === 'object' && data !== null ? data : undefined;
  } catch {
    return undefined;
  }
}

/** The page after this one, where the query takes its limit and offset in a JSON text. */
export function nextInJson<A, R>({ variables, rows }: Page<A, { input?: string | null }, R>, shown: R[]): { input: string } | null {
  const input = JSON.parse(variables.input ?? '') as { limit: number };
  return rows.length < input.limit ? null : { input: JSON.stringify({ ...input, offset: shown.length }) };
}

/** Names the place of a failure for the support desk. */
export const numbered = (code: string) => ({ title: 'Gagal mengambil data!', hint: `[${code}] ${advice}` });
