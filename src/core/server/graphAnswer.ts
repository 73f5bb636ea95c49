import type { Answer } from '#/core/server/answer';
import { type AskOptions, judge } from '#/core/server/post';

/**
 * Judges one field of a GraphQL answer as `postForm` judges a form's; never throws. A status that the server left empty is refused.
 *
 *   const closed = await answerOf(client.mutate({ mutation: postTutupShift, variables }), 'postTutupShift');
 */
export async function answerOf<T extends object, K extends keyof T>(
  request: Promise<{ data?: T | null }>,
  field: K,
  done?: AskOptions['done'],
): Promise<Answer<NonNullable<T[K]>>> {
  try {
    const root = (await request).data?.[field];
    return root ? judge(root, done) : { kind: 'failed', error: new Error('the answer is empty') };
  } catch (error) {
    return { kind: 'failed', error: error as Error };
  }
}
