import { nextInJson } from './answers';

test('a page that only brought back what is shown is followed by the one behind it', () => {
  const variables = { input: JSON.stringify({ cari: 4, offset: 5, limit: 5 }) };
  const after = (rows: number[]) => nextInJson({ variables, answer: undefined, rows, read: 10 });
  expect(JSON.parse(after([1, 2, 3, 4, 5])!.input)).toEqual({ cari: 4, offset: 10, limit: 5 });
  expect(after([1, 2, 3, 4])).toBeNull();
});
