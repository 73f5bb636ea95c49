/** Gives up waiting for an answer after a while. What was asked for may happen all the same. */
export async function inTime<T>(work: Promise<T>, patience = 15_000): Promise<T> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, failed) => {
    timer = setTimeout(() => failed(new Error('Tidak ada jawaban dari server.')), patience);
  });
  return Promise.race([work, late]).finally(() => clearTimeout(timer));
}

export const wait = (milliseconds: number) => new Promise<void>((done) => setTimeout(done, milliseconds));
