import { shared } from '#/core/hooks/shared';
import { onSessionChanged } from '#/core/session/session';
import type { ButtonProps } from '#/core/ui/Button';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { ScannedCodes } from '#/core/ui/dialog/ScannedCodes';

export type AlertButton = { text: string; onPress?: () => void };
type Alert = { id: number; title: string; message?: string; buttons: AlertButton[]; cancelable: boolean };

const alerts = shared<Alert[]>([]);
let count = 0;

// a question that somebody was asked isn't the next user's to answer: nothing goes on in his name
onSessionChanged((sameUser) => sameUser || alerts.set(alerts.get().filter(({ buttons }) => buttons.length < 2)));

/** A title, a text and up to three buttons, from wherever it is called. Several wait for each other. Gives the way to take it back. */
export function systemAlert(title: string, message?: string, buttons?: AlertButton[], { cancelable = false } = {}): () => void {
  const id = ++count;
  alerts.set([...alerts.get(), { id, title, message, buttons: buttons?.length ? buttons.slice(0, 3) : [{ text: 'OK' }], cancelable }]);
  return () => close(id);
}

/** Whether one waits to be answered. A window that opens later would lie over it. */
export const useAlertOpen = () => alerts.use().length > 0;

/** A question that has to be answered. */
export const confirmed = (title: string, message: string, [no, yes]: [string, string] = ['Batal', 'Ya']) =>
  new Promise<boolean>((done) =>
    systemAlert(title, message, [
      { text: no, onPress: () => done(false) },
      { text: yes, onPress: () => done(true) },
    ]),
  );

/** What the button does begins at once. */
const close = (id: number, chosen?: AlertButton) => {
  alerts.set(alerts.get().filter((one) => one.id !== id));
  chosen?.onPress?.();
};

/** Shows the alerts. The root component holds one. */
export const AlertHost = () => alerts.use().map((one) => <SystemAlert key={one.id} {...one} />);

const SystemAlert = ({ id, title, message, buttons, cancelable }: Alert) => {
  const cancel = cancelable ? () => close(id) : undefined;
  return (
    <Popup
      phase="open"
      label={title || message}
      onPressOutside={cancel}
      onBack={cancel}
      codes={<ScannedCodes question={buttons.length > 1} />}
    >
      <DialogCard
        title={title || undefined}
        message={message}
        buttons={buttons.map((button, at) => ({ ...look(buttons, at), text: button.text, onPress: () => close(id, button) }))}
      />
    </Popup>
  );
};

/** Questions that "Ya" answers are red and green; else the last button leads on. */
function look(buttons: AlertButton[], at: number): Pick<ButtonProps, 'kind' | 'large'> {
  if (buttons.length === 1) return { kind: 'brand' };
  const last = at === buttons.length - 1;
  if (buttons.length === 2 && buttons[1]!.text === 'Ya') return last ? { kind: 'go', large: true } : { kind: 'stop' };
  return { kind: last ? 'go' : 'second' };
}
