import { useRef, useState } from 'react';
import { StyleSheet } from 'react-native';

import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Field } from '#/core/ui/form/Field';

type Question = {
  title: string;
  message?: string;
  placeholder: string;
  yes?: string;
  no?: string;
  /** What is wrong with a reason; nothing when it will do. */
  check?: (reason: string) => string | undefined;
  /** True once the server has taken it. */
  send: (reason: string) => Promise<boolean>;
  /** The user has gone back. */
  cancel?: () => void;
  /** Begins without a text, but for another try. */
  anew?: boolean;
};

/**
 * Asks for a reason before something is refused or cancelled. What was typed stays for the next try until it was taken.
 * Put `reasonDialog` at the end of the layout.
 */
export function useReason() {
  const { phase, content, show, close } = useDialog<Question>();
  const [reason, setReason] = useState('');
  const [error, setError] = useState<string>();
  /** The question whose reason the server hasn't taken. */
  const tried = useRef<string>(undefined);
  const askReason = (question: Question) => {
    setError(undefined);
    if (question.anew && question.title !== tried.current) setReason('');
    show(question);
  };
  const submit = ({ title, check, send }: Question) => {
    const wrong = check?.(reason);
    if (wrong) return setError(wrong);
    tried.current = title;
    close(() => void send(reason).then((taken) => taken && setReason('')));
  };
  const leave = () => {
    tried.current = undefined;
    close(content?.cancel);
  };
  const { title = '', message, placeholder, yes = 'Iya', no = 'Batal' } = content ?? {};
  const reasonDialog = (
    <Popup phase={phase} label={title} onBack={leave}>
      <DialogCard
        title={title}
        message={message}
        buttons={[
          { text: no, onPress: leave },
          { text: yes, kind: 'danger', onPress: () => content && submit(content) },
        ]}
      >
        <Field
          title="Alasan"
          placeholder={placeholder}
          multiline
          value={reason}
          error={error}
          containerStyle={styles.field}
          onChangeText={(text) => {
            setReason(text);
            setError(undefined);
          }}
        />
      </DialogCard>
    </Popup>
  );
  return { askReason, reasonDialog };
}

const styles = StyleSheet.create({ field: { marginTop: 12 } });

/** A check that only wants a reason. */
export const needsReason = (reason: string) => (reason ? undefined : 'Mohon masukkan alasan untuk penolakan');
