import { type RefObject, useCallback, useMemo, useRef } from 'react';
import { Keyboard, type TextInput } from 'react-native';

import { focusIfFree } from '#/core/device/focusIfFree';
import { selectAll } from '#/core/device/selectAll';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import { useTurns } from '#/core/hooks/useTurns';
import { waitFor } from '#/core/server/graphClient';
import { useAppDispatch } from '#/core/store/hooks';
import { betweenCodes, codeWaits, isBarcode, warnAndWait } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { snackWarning } from '#/core/ui/toast';
import { withLoadingPJ } from '#/sale/cart/loading';
import { fill, msg } from '#/sale/messages';

/** The list of results and the cart beside it ask for a text at once: one answer serves both. Payment waits no longer for it. */
export const besideCart = { ...waitFor(30_000), queryDeduplication: true };

/** The field that a scanner types one code after the other into. */
export function useCodeField(field: RefObject<TextInput | null>, first = '') {
  const latest = useRef(first);
  const keyed = useCallback((text: string) => void (latest.current = text), []);
  return useMemo(() => {
    /** The next text typed or scanned replaces this one, unless it has begun. */
    const awaitNext = (held: string) => {
      if (!field.current?.isFocused()) focusIfFree(field.current);
      else if (latest.current === held) selectAll(field.current, held);
    };
    return {
      keyed,
      awaitNext,
      /** A scanner types the next code without looking; whoever types on the screen wants to see what was found. */
      sentOff: (text: string) => (Keyboard.isVisible() ? field.current?.blur() : awaitNext(text)),
    };
  }, [field, keyed]);
}

type Codes<Answer> = {
  ask: (text: string) => Promise<Answer | undefined>;
  isEmpty: (answer: Answer) => boolean;
  /** Puts what the text names to the letter into the cart. Says whether there was such a thing. */
  take: (answer: Answer, text: string) => Promise<boolean>;
  /** Whether the list of results is that of this text, and tells by itself that there are none. */
  isShown: (text: string) => boolean;
  /** The list is all that the cashier looks at. */
  quiet?: boolean;
  /** No code waits any more. */
  atEnd?: () => void;
  awaitNext: (held: string) => void;
  warn: Alerts['warn'];
};

/**
 * Takes what a code names into the cart by itself. It doesn't hang on the list of results: those go as soon as the next code
 * is typed, and nothing that was scanned may be lost. The client asks the server once for both. Codes are dealt with in
 * their order, each once the message about the one before has been read.
 */
export function useCodesInTurn<Answer>({ ask, isEmpty, take, isShown, quiet, atEnd, awaitNext, warn }: Codes<Answer>) {
  const turns = useTurns();
  const dispatch = useAppDispatch();
  const isOpen = useIsOpen();

  const deal = async (text: string, asked: Promise<Answer | undefined>, onLeft?: () => void) => {
    const answer = await asked;
    if (!isOpen()) return onLeft?.();
    if (!answer || isEmpty(answer)) {
      const message = answer ? `${text}: Tidak ada Data` : fill(msg.failAdd, { obatnama: text });
      if (quiet) return;
      // the list tells it as well, unless the next text is taking its place; who scans a code doesn't look there
      await betweenCodes();
      if (isShown(text) && !isBarcode(text)) return snackWarning(message);
      await warnAndWait(warn, message);
    } else if (!(await take(answer, text))) return;
    awaitNext(text);
  };

  /** Resolves when the code has been dealt with. `onLeft` is what is done with it if the screen goes before the answer comes. */
  return (text: string, onLeft?: () => void): Promise<unknown> => {
    // whoever leaves a search that covers the till isn't held up there by its answer
    const asked = (quiet ? ask(text) : dispatch(withLoadingPJ(() => ask(text)))).catch(() => undefined);
    const turn = turns.take(codeWaits(() => deal(text, asked, onLeft)));
    if (atEnd) void turn.then(betweenCodes).then(() => turn === turns.last() && atEnd());
    return turn;
  };
}
