import { useMemo, useRef } from 'react';

import { type AlertOkHandle, AlertOkV2, type AlertYesNoHandle, AlertYesNoV2 } from './alerts';

type Options = {
  title?: string;
  messageAlign?: 'left';
  /** Runs once the message has been read, however it was closed. */
  after?: () => void;
};

/**
 * A screen's messages and questions. Put `alerts` at the end of its layout.
 *
 *   const { warn, ask, alerts } = useAlerts();
 *   ask({ message: 'Hapus?' }, remove);
 */
export function useAlerts() {
  const message = useRef<AlertOkHandle>(null);
  const question = useRef<AlertYesNoHandle>(null);
  /** The message in sight, and those that wait until it has been read. */
  const unread = useRef<(Options & { message: string })[]>([]);
  return useMemo(() => {
    const showFirst = () => {
      const [first] = unread.current;
      if (!first) return;
      message.current?.show(first, undefined, () => {
        first.after?.();
        unread.current.shift();
        showFirst();
      });
    };
    return {
      warn: (text: string, { after, ...options }: Options = {}) => {
        if (!message.current) return;
        // nobody has to read the same twice, unless it is said again once it has been read
        const same = unread.current.slice(message.current.isOpen() ? 0 : 1).find((one) => one.message === text);
        const before = same?.after;
        if (same) same.after = () => [before, after].forEach((run) => run?.());
        else if (unread.current.push({ ...options, after, message: text }) === 1) showFirst();
      },
      ask: (options: Parameters<AlertYesNoHandle['show']>[0], yes: () => void, no?: () => void) => question.current?.show(options, yes, no),
      alerts: (
        <>
          <AlertOkV2
            ref={(alert) => {
              message.current = alert;
              // one that was open has gone with the layout that held it
              unread.current = [];
            }}
          />
          <AlertYesNoV2 ref={question} />
        </>
      ),
    };
  }, []);
}

export type Alerts = Omit<ReturnType<typeof useAlerts>, 'alerts'>;
