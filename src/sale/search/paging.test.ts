import { item } from '#/sale/cart/fixtures';

import { exactMatch, firstPage, foundItems, nextPage, type SearchAnswer, type SearchVariables } from './paging';

type Found = { type: string; count?: number; kinds?: string[]; status?: number };

const answer = ({ type, count = 1, kinds = Array(count).fill('NON KONSINYASI'), status = 1 }: Found) =>
  ({
    TransPencarianObatbatchPjV2: { status, type, obat: kinds.map((obatjenis, at) => ({ ...item({ obatjenis }), obatid: at })) },
  }) as unknown as SearchAnswer;
const asked = (offset = 0, offsetJasa = 0): SearchVariables => ({ input: { affid: '101', reg: 'r', ...firstPage, offset, offsetJasa } });

test.each<[string, Found, [number, number]?, [number, number]?]>([
  ['a full page of goods', { type: 'namakodeobat', count: 10 }, [10, 0], [20, 0]],
  ['the last goods: services follow', { type: 'namakodeobat', count: 3 }, [10, 0], [13, 0]],
  ['a full page of services', { type: 'namakodejasa', count: 10 }, [13, 0], [23, 10]],
  ['the last services', { type: 'namakodejasa', count: 9 }, [23, 10]],
  ['nothing more', { type: 'namakodeobat', count: 0, status: 0 }, [10, 0]],
  ['one answer to the first question', { type: 'namakodeobat' }],
  ['a bar code', { type: 'barcodeobat', count: 10 }],
])('what follows: %s', (_, found, [offset, offsetJasa] = [0, 0], next) => {
  const input = nextPage({ variables: asked(offset, offsetJasa), answer: answer(found) })?.input;
  expect(input && [input.offset, input.offsetJasa]).toEqual(next);
});

test('a bar code that goods and services share means the answered kind', () => {
  const kinds = ['NON KONSINYASI', 'JASA'];
  const kindsOf = (type: string) => foundItems(answer({ type, kinds }))?.map(({ obatjenis }) => obatjenis);
  expect([kindsOf('barcodeobat'), kindsOf('barcodekodejasa'), kindsOf('namakodeobat')]).toEqual([['NON KONSINYASI'], ['JASA'], kinds]);
});

test.each<[string, string, Found, boolean]>([
  ['a bar code', '899', { type: 'barcodeobat' }, true],
  ['a code in other letters', 'pct', { type: 'namakodeobat' }, true],
  ['a part of a code', 'pc', { type: 'namakodeobat' }, false],
  ['one of two', 'pct', { type: 'namakodeobat', count: 2 }, false],
  ['nothing', 'pct', { type: '', count: 0, status: 0 }, false],
])('adds itself: %s', (_, text, found, expected) => {
  expect(exactMatch(answer(found), text) !== undefined).toBe(expected);
});
