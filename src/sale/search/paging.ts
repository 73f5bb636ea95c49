import type { Page } from '#/core/lists/usePagedQuery';
import type { ResultOf, VariablesOf } from '#/core/server/graphql';
import { isService } from '#/sale/cart/lines';
import type { pencarianObat } from '#/sale/documents';

export type SearchAnswer = ResultOf<typeof pencarianObat>;
export type SearchVariables = VariablesOf<typeof pencarianObat>;
export type FoundItem = NonNullable<NonNullable<NonNullable<SearchAnswer['TransPencarianObatbatchPjV2']>['obat']>[number]>;

const pageSize = 10;

export const firstPage = { limit: pageSize, offset: 0, limitJasa: pageSize, offsetJasa: 0 };

export const answered = (answer: SearchAnswer | undefined) => answer?.TransPencarianObatbatchPjV2;

/** Goods without a stock figure can't be sold; a bar code that goods and services share means the kind that was answered. */
export function foundItems(answer: SearchAnswer): FoundItem[] | null {
  const found = answered(answer);
  if (!found?.obat || String(found.status) === '0') return null;
  return found.obat.filter((item): item is FoundItem => {
    if (!item) return false;
    if (found.type === 'barcodeobat' && isService(item)) return false;
    if (found.type === 'barcodekodejasa' && !isService(item)) return false;
    return item.stok !== null || isService(item);
  });
}

const isByCode = (type: string | null | undefined) => type === 'barcodeobat' || type === 'barcodekodejasa';

/** Items first, then services. A code names one thing, and so does a search with one answer: nothing follows. */
export function nextPage({
  variables,
  answer,
}: Pick<Page<SearchAnswer, SearchVariables, FoundItem>, 'variables' | 'answer'>): SearchVariables | null {
  const { type, obat, status } = answered(answer) ?? {};
  const { offset, offsetJasa } = variables.input;
  const count = String(status) === '0' ? 0 : (obat?.length ?? 0);
  const services = type === 'namakodejasa';
  if (!count || isByCode(type) || (type === 'namakodeobat' && !offset && count === 1) || (services && count < pageSize)) return null;
  const input = { ...variables.input, offset: (offset ?? 0) + count, offsetJasa: (offsetJasa ?? 0) + (services ? count : 0) };
  return { ...variables, input };
}

/** The one item that the text names to the letter: where a search may add by itself, it is this one. */
export function exactMatch(answer: SearchAnswer | undefined, text: string): FoundItem | undefined {
  const found = answered(answer);
  const items = answer && foundItems(answer);
  const item = items?.[0];
  if (!found || !item || isByCode(found.type)) return item;
  const named = found.type === 'namakodeobat' && items.length === 1 && item.obatkode?.toLowerCase() === text.trim().toLowerCase();
  return named ? item : undefined;
}
