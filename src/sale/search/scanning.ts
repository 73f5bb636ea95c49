import type { Alerts } from '#/core/ui/useAlerts';

/** Codes that were scanned while another one is being looked up, in their order. */
export const waitingCodes: string[] = [];

let lastKey = 0;
/** A search field has changed. */
export const keyPressed = () => {
  lastKey = Date.now();
};

/** Resolves once a message has been read. It never opens in the middle of a code, whose keys follow each other at once. */
export async function told(warn: Alerts['warn'], message: string, title?: string): Promise<void> {
  while (Math.abs(Date.now() - lastKey) < 150) await new Promise((done) => setTimeout(done, 50));
  await new Promise<void>((after) => warn(message, { title, after }));
}
