import { advice } from '#/core/format/text';
import { byOffset, type Page } from '#/core/lists/usePagedQuery';
import type { Numeric } from '#/core/server/answer';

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

/** `byOffset` where the query takes its limit and offset in a JSON text; the further offsets are numbers. */
export function nextInJson<A, R>({ variables, ...page }: Page<A, { input?: string | null }, R>): { input: string } | null {
  const input = JSON.parse(variables.input ?? '') as { limit: number; offset: Numeric };
  const next = byOffset()({ ...page, variables: { ...input, offset: 0 } });
  return next && { input: JSON.stringify(next) };
}

/** Names the place of a failure for the support desk. */
export const numbered = (code: string) => ({ title: 'Gagal mengambil data!', hint: `[${code}] ${advice}` });
