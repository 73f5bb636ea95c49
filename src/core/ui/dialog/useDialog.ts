import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';

type Phase = 'hidden' | 'open' | 'closing';
type State<Content> = { phase: Phase; content: Content | undefined };

export type Dialog<Content = undefined> = State<Content> & {
  show: (content: Content) => void;
  close: (after?: () => void) => void;
  isOpen: () => boolean;
};

/**
 * The life of one dialog. What `close` is given runs once, after the dialog has left the screen; a `show` in between
 * waits for that. While it is open, a further `show` replaces the content. The content is gone as soon as it closes.
 */
export function useDialog<Content = undefined>(fadeOut = 100): Dialog<Content> {
  const [state, setState] = useState<State<Content>>({ phase: 'hidden', content: undefined });
  const now = useRef(state);
  const afterwards = useRef<(() => void)[]>([]);
  const waiting = useRef<{ content: Content } | undefined>(undefined);

  const change = useCallback((phase: Phase, content?: Content) => {
    now.current = { phase, content };
    setState(now.current);
  }, []);

  const show = useCallback(
    (content: Content) => {
      if (now.current.phase === 'closing') waiting.current = { content };
      else change('open', content);
    },
    [change],
  );

  const close = useCallback(
    (after?: () => void) => {
      const { phase } = now.current;
      if (phase === 'hidden' || (phase === 'closing' && !waiting.current)) return;
      waiting.current = undefined;
      if (after) afterwards.current.push(after);
      if (phase === 'open') change('closing');
    },
    [change],
  );

  useEffect(() => {
    if (state.phase === 'closing') {
      const timer = setTimeout(() => change('hidden'), fadeOut);
      return () => clearTimeout(timer);
    }
    if (state.phase === 'hidden') {
      const next = waiting.current;
      waiting.current = undefined;
      for (const run of afterwards.current.splice(0)) run();
      if (next && now.current.phase === 'hidden') change('open', next.content);
    }
    return undefined;
  }, [state.phase, fadeOut, change]);

  const isOpen = useCallback(() => now.current.phase === 'open' || waiting.current !== undefined, []);

  return { ...state, show, close, isOpen };
}

/** The same for a dialog that its host shows and hides with a property. */
export function useShownDialog(visible: boolean, fadeOut: number, onHidden?: () => void): Dialog {
  const dialog = useDialog(fadeOut);
  const { show, close } = dialog;
  const hidden = useRef(onHidden);
  useEffect(() => {
    hidden.current = onHidden;
  });
  // at once: on a busy phone a tap or the back button would still reach the screen below
  useLayoutEffect(() => {
    if (visible) show(undefined);
    else close(() => hidden.current?.());
  }, [visible, show, close]);
  return dialog;
}
