import { useMemo, useRef } from 'react';

import { type AlertOkHandle, AlertOkV2, type AlertYesNoHandle, AlertYesNoV2 } from '#/core/ui/alerts';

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
        // nobody has to read the same twice
        const read = unread.current.filter((one) => one.message === first.message);
        for (const { after } of read) after?.();
        unread.current = unread.current.filter((one) => !read.includes(one));
        showFirst();
      });
    };
    return {
      warn: (text: string, options: Options = {}) => {
        if (message.current && unread.current.push({ ...options, message: text }) === 1) showFirst();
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
