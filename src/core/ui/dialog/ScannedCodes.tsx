import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';

type Take = (code: string) => void;

const takers: Take[] = [];

/**
 * A scanner types without looking: while a screen takes codes, those that arrive when a message covers its field go to
 * `take`, and no Enter of theirs presses a button of that message.
 */
export function useScannedCodes(take: Take, active = true) {
  const latest = useEffectEvent(take);
  useEffect(() => {
    if (!active) return undefined;
    const taker = (code: string) => latest(code);
    takers.push(taker);
    return () => void takers.splice(takers.indexOf(taker), 1);
  }, [active]);
}

const fields: TextInput[] = [];
/** Gives the focus back to the field of the message on top, if it has one. */
export const focusScannedCodes = () => fields.at(-1)?.focus();

/** Has the focus in a message, out of sight. */
export const ScannedCodes = () => {
  const [take] = useState(() => takers.at(-1));
  const [text, setText] = useState('');
  const field = useRef<TextInput>(null);
  useEffect(() => {
    const mine = field.current;
    if (!mine) return undefined;
    fields.push(mine);
    return () => void fields.splice(fields.indexOf(mine), 1);
  }, []);
  if (!take) return null;
  return (
    <TextInput
      ref={field}
      aria-label="Kode berikutnya"
      importantForAccessibility="no"
      autoFocus
      caretHidden
      showSoftInputOnFocus={false}
      submitBehavior="submit"
      blurOnSubmit={false}
      style={styles.hidden}
      value={text}
      onChangeText={setText}
      onSubmitEditing={() => {
        setText('');
        if (text.trim()) take(text.trim());
      }}
    />
  );
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 } });
