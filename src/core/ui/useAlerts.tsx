import { useMemo, useRef } from 'react';

import { type AlertOkHandle, AlertOkV2, type AlertYesNoHandle, AlertYesNoV2 } from '#/core/ui/alerts';

/**
 * A screen's messages and questions. Put `alerts` at the end of its layout.
 *
 *   const { warn, ask, alerts } = useAlerts();
 *   ask({ message: 'Hapus?' }, remove);
 */
export function useAlerts() {
  const message = useRef<AlertOkHandle>(null);
  const question = useRef<AlertYesNoHandle>(null);
  return useMemo(
    () => ({
      /** `after` runs once the message has been read, however it was closed. */
      warn: (text: string, { title, messageAlign, after }: { title?: string; messageAlign?: 'left'; after?: () => void } = {}) =>
        message.current?.show({ title, message: text, messageAlign }, undefined, after),
      ask: (options: Parameters<AlertYesNoHandle['show']>[0], yes: () => void, no?: () => void) => question.current?.show(options, yes, no),
      alerts: (
        <>
          <AlertOkV2 ref={message} />
          <AlertYesNoV2 ref={question} />
        </>
      ),
    }),
    [],
  );
}

export type Alerts = Omit<ReturnType<typeof useAlerts>, 'alerts'>;
