import { wait } from '#/core/server/inTime';

/** Since when a customer has had a code before him. */
let since: number | undefined;

/** Gives the end of it. */
export function showCode(): () => void {
  since = performance.now();
  return () => void (since = undefined);
}

/** Resolves when no customer is scanning a code, which a window would cover. Who hasn't done so within two minutes holds up nothing else. */
export async function codeScanned(): Promise<void> {
  while (since !== undefined && performance.now() - since < 120_000) await wait(200);
}
