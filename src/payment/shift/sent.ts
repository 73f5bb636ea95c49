import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import type { AskOptions } from '#/core/server/post';
import { snackError, snackHide } from '#/core/ui/toast';

/** Tells that nobody has answered. */
export function tellLost({ message }: Error, after = ''): void {
  console.log('shift:', message);
  snackError(` Network request failed, Periksa versi aplikasi dan koneksi internet Anda!${after}`, { lasting: true });
}

/** What came of a request; that nobody has answered is told by then. */
export async function sent<T extends object, K extends keyof T>(
  request: Promise<{ data?: T | null }>,
  field: K,
  done?: AskOptions['done'],
): Promise<Answer<NonNullable<T[K]>>> {
  snackHide();
  const answer = await answerOf(request, field, done);
  if (answer.kind === 'failed') tellLost(answer.error);
  return answer;
}

export const unclear = 'Terjadi kesalahan saat memuat menu atau koneksi tidak stabil.';
