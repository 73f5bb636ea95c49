import { snackError, snackHide } from '#/core/ui/toast';

/** The answer's root field; nothing, after a message, when there is none. */
export async function sent<T extends object, K extends keyof T>(
  request: Promise<{ data?: T | null }>,
  field: K,
): Promise<NonNullable<T[K]> | undefined> {
  snackHide();
  try {
    const answer = (await request).data?.[field];
    if (answer) return answer;
    throw new Error('no answer');
  } catch (error) {
    console.log('shift:', (error as Error).message);
    snackError(' Network request failed, Periksa versi aplikasi dan koneksi internet Anda!', { lasting: true });
    return undefined;
  }
}

export const unclear = 'Terjadi kesalahan saat memuat menu atau koneksi tidak stabil.';
