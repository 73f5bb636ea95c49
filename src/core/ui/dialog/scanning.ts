import { shared } from '#/core/hooks/shared';
import { sinceTap } from '#/core/navigation/TapShield';
import { wait } from '#/core/server/inTime';
import { onSessionChanged } from '#/core/session/session';
import type { Alerts } from '#/core/ui/dialog/useAlerts';

export const isBarcode = (text: string) => /^\d{8,}$/.test(text);

let lastKey = 0;
/** Somebody types, or a scanner. */
export const keyPressed = () => {
  lastKey = Date.now();
};

/** The code of a carton has the check digit of 14 digits, which no digit in front of a usual code has. */
const isCarton = (text: string) =>
  /^\d{14}$/.test(text) && [...text].reduce((sum, digit, at) => sum + Number(digit) * (at % 2 ? 1 : 3), 0) % 10 === 0;

/**
 * What stands in a field while somebody types there. `byHand` stood there before the last keys came: for a moment, or for a shorter one before
 * a usual code that came at once. `stood`: what stood there for at least so long.
 */
export type Typed = { text: string; byHand: string; at: number; stood: { long: string; short: string } };
type Before = Pick<Typed, 'text' | 'at'> & Partial<Typed>;

export function typeOn(before: Before | undefined, text: string): Typed {
  const at = Date.now();
  const pause = before ? Math.abs(at - before.at) : 0;
  const long = (pause > 500 ? before?.text : before?.stood?.long) ?? '';
  const short = (pause > 100 ? before?.text : before?.stood?.short) ?? '';
  const byHand = text.length - short.length === 13 && !isCarton(text) ? short : long;
  return { text, byHand: text.startsWith(byHand) ? byHand : '', at, stood: { long, short } };
}

/**
 * The number that a code was scanned behind, after a pause: else nobody knows where it ends. A slow phone may halt in a code, too: the usual
 * one, of 13 digits, stays whole.
 */
export function numberBefore({ text, byHand }: Typed): string {
  const behind = text.slice(byHand.length);
  return text.length !== 13 && !isBarcode(byHand) && (isBarcode(behind) || /[a-z]/i.test(behind)) ? byHand : '';
}

let sent = '';
/**
 * What Enter sends off. In front of a new code may still stand what was sent off before: another code while a phone is behind, or words that
 * a tap into the field has left there. The first digits of a code aren't words.
 */
export function sentText({ nativeEvent: { text } }: { nativeEvent: { text: string } }): string {
  const added = text.startsWith(sent) ? text.slice(sent.length) : '';
  const isNext = isBarcode(added) && !/^\d{1,7}$/.test(sent);
  sent = text;
  return isNext ? added : text;
}

const waiting = shared<unknown[]>([]);
onSessionChanged(() => waiting.set([]));
/** How many codes wait for their turn, or for an answer: whoever scans again because nothing happens would sell twice. */
export const useWaitingCodes = () => waiting.use().length;

/** For what is done with a code later: it waits until then. */
export function codeWaits<T>(turn: () => T): () => T {
  waiting.set([...waiting.get(), turn]);
  return () => {
    waiting.set(waiting.get().filter((one) => one !== turn));
    return turn();
  };
}

/** Resolves when no code is being typed: its keys follow each other at once, and a window would take the rest of them. */
export async function betweenCodes(): Promise<void> {
  // a slow phone may hold keys that it hasn't dealt with: it gets a moment for them first
  do await wait(50);
  while (Math.abs(Date.now() - lastKey) < 150);
}

/**
 * Resolves once nobody has typed or tapped for a moment: a window that he didn't ask for would cut off what he is entering. Whoever never rests
 * gets it after a while all the same.
 */
export async function handsFree(): Promise<void> {
  const asked = performance.now();
  do await wait(50);
  while (performance.now() - asked < 15_000 && (Math.abs(Date.now() - lastKey) < 2000 || sinceTap() < 2000));
  return betweenCodes();
}

/** Shows a message between two codes, and resolves once it has been read. */
export async function warnAndWait(warn: Alerts['warn'], message: string, title?: string): Promise<void> {
  await betweenCodes();
  await new Promise<void>((after) => warn(message, { title, after }));
}
