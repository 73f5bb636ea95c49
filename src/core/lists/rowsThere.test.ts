import type { ApolloClient, TypedDocumentNode } from '@apollo/client';

import { rowsThere } from './rowsThere';

jest.useFakeTimers({ advanceTimers: true });

type Answer = { status: number | null; data: number[] | null };
const rows = (...answers: Answer[]) => {
  const query = async () => ({ data: answers.shift() });
  return rowsThere({ query } as unknown as ApolloClient, { query: {} as TypedDocumentNode<Answer>, variables: {} }, (answer) => answer);
};

test.each<[string, Answer]>([
  ['a busy server', { status: 0, data: null }],
  ['half an answer', { status: null, data: null }],
])('%s has to say twice that there is nothing', async (_, nothing) => {
  const there = { status: 1, data: [7] };
  for (const [answers, told] of [
    [[nothing, there], [7]],
    [[nothing, nothing], []],
  ] as const) {
    const asked = rows(...answers);
    await jest.advanceTimersByTimeAsync(2000);
    expect(await asked).toEqual(told);
  }
});
