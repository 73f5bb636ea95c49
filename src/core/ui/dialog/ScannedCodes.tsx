import { useIsFocused, useNavigation } from '@react-navigation/native';
import { type Ref, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';

import { anyFocus } from '#/core/device/anyFocus';

import { betweenCodes, keyPressed } from './scanning';

type Take = (code: string) => void;

const takers: { isFocused: () => boolean; take: Take }[] = [];

/** Gives a code to the screen that takes them: the one in sight, else the last one below it. */
export function giveCode(code: string) {
  const taker = takers.find(({ isFocused }) => isFocused()) ?? takers.at(-1);
  taker?.take(code);
}

/**
 * A scanner types without looking: while a screen takes codes, those that arrive when a message covers its field go to
 * `take`, and no Enter of theirs presses a button of that message. What comes while another screen lies above waits for the
 * way back.
 */
export function useScannedCodes(take: Take, active = true) {
  const navigation = useNavigation();
  const early = useRef<string[]>([]);
  const latest = useEffectEvent((code: string) => (navigation.isFocused() ? take(code) : void early.current.push(code)));
  useEffect(() => {
    if (!active) return undefined;
    const taker = { isFocused: () => navigation.isFocused(), take: (code: string) => latest(code) };
    takers.push(taker);
    return () => void takers.splice(takers.indexOf(taker), 1);
  }, [active, navigation]);
  const focused = useIsFocused();
  useEffect(() => {
    if (focused) early.current.splice(0).forEach((code) => latest(code));
  }, [focused]);
}

const inMessages: RefObject<TextInput | null>[] = [];
/** Gives the focus back to the field of the message on top, if it has one. */
export const focusScannedCodes = () => inMessages.at(-1)?.current?.focus();

/** Has the focus in a message, out of sight. */
export const ScannedCodes = () => {
  const field = useRef<TextInput>(null);
  useEffect(() => {
    inMessages.push(field);
    return () => void inMessages.splice(inMessages.indexOf(field), 1);
  }, []);
  const [taken] = useState(() => takers.length > 0);
  return taken && <Hidden ref={field} autoFocus />;
};

const ready: RefObject<TextInput | null>[] = [];

/** Gives a field the focus, unless somebody is about to type into another one. */
export async function focusIfFree(field: TextInput | null) {
  await betweenCodes();
  if (!anyFocus() || ready.some(({ current }) => current?.isFocused())) field?.focus();
}

/**
 * The same on a screen, while nobody types into a field of it: after a quantity, say, or a scrolled list, the next code would
 * have nowhere to go.
 */
export const ReadyForCodes = () => {
  const field = useRef<TextInput>(null);
  const focused = useIsFocused();
  useEffect(() => {
    if (!focused) return undefined;
    ready.push(field);
    const timer = setInterval(() => !anyFocus() && field.current?.focus(), 200);
    return () => {
      clearInterval(timer);
      ready.splice(ready.indexOf(field), 1);
    };
  }, [focused]);
  return <Hidden ref={field} />;
};

const Hidden = ({ ref, autoFocus }: { ref?: Ref<TextInput>; autoFocus?: boolean }) => {
  const [text, setText] = useState('');
  return (
    <TextInput
      ref={ref}
      aria-label="Kode berikutnya"
      importantForAccessibility="no"
      autoFocus={autoFocus}
      caretHidden
      showSoftInputOnFocus={false}
      submitBehavior="submit"
      blurOnSubmit={false}
      style={styles.hidden}
      value={text}
      onChangeText={(typed) => {
        keyPressed();
        setText(typed);
      }}
      onSubmitEditing={() => {
        setText('');
        if (text.trim()) giveCode(text.trim());
      }}
    />
  );
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 } });
