import { useIsFocused, useNavigation } from '@react-navigation/native';
import { type Ref, type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';

import { focusIfFree } from '#/core/device/focusIfFree';
import { searched } from '#/core/hooks/useSearched';
import { finishTyping } from '#/core/ui/form/typing';

import { betweenCodes, isBarcode, keyPressed, sentText, type Typed } from './scanning';

type Take = (code: string) => void;

const takers: { isFocused: () => boolean; take: Take }[] = [];

/** What takes codes on the screen in sight: the last that began to. */
const inSight = () => takers.findLast(({ isFocused }) => isFocused());

/** Gives a code to the screen that takes them: the one in sight, else the last one below it. */
export function giveCode(code: string) {
  const taker = inSight() ?? takers.at(-1);
  taker?.take(code);
}

/**
 * A scanner types into whatever has the focus: what has that many digits in a row is given on. `done` takes a number, also one that the
 * code was scanned behind.
 */
export function takeNumber({ text, byHand }: Typed, digits: number, done: (text: string) => boolean): boolean {
  if (!new RegExp(`[a-z]|\\d{${digits}}`, 'i').test(text)) return done(text);
  // a slow phone may halt in a code, too: the usual ones stay whole
  const number = text.length > 13 ? byHand : '';
  const taken = !number || done(number);
  giveCode(text.slice(number.length));
  return taken;
}

/**
 * The same for a text, which may be a long number itself: there only what comes behind it, after a pause, and faster than anybody types, was
 * scanned. Among `words` any long number was that came so fast, and six digits, as on a patient's card, that came faster still. `codeIn` says
 * which; `giveOn` gives it on, and hands what stood there to `keep`.
 */
export function useCodesInText(value = '', words = false) {
  const typed = useRef({ before: '', keys: [] as number[] });
  const codeIn = (text: string): string => {
    const { before, keys } = typed.current;
    const behind = before && text.startsWith(before) ? text.slice(before.length) : '';
    const came = (count: number, within: number) => keys.length >= count && keys.at(-1)! - keys.at(-count)! <= within;
    const isScanned = (code: string) => (isBarcode(code) ? came(8, 800) : words && /^\d{6,}$/.test(code) && came(6, 400));
    const code = isScanned(behind) || !words ? behind : (/\d+$/.exec(text)?.[0] ?? '');
    return isScanned(code) ? code : '';
  };
  return {
    onKey: () => {
      keyPressed();
      const now = Date.now();
      const { before, keys } = typed.current;
      typed.current = Math.abs(now - keys.at(-1)!) < 500 ? { before, keys: [...keys.slice(-7), now] } : { before: value, keys: [now] };
    },
    codeIn,
    giveOn: (text: string, keep: (before: string) => void): boolean => {
      const code = codeIn(text);
      if (!takers.length || !code) return false;
      // a selected text was replaced
      keep(text === code ? typed.current.before : text.slice(0, -code.length));
      finishTyping();
      // what takes it may be drawn only now: a mixture that has its name
      setTimeout(() => giveCode(code));
      return true;
    },
  };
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
  // unlike a state, this doesn't draw the screen anew each time it is left and come back to
  useEffect(() => navigation.addListener('focus', () => early.current.splice(0).forEach((code) => latest(code))), [navigation]);
}

/** The same for a list that looks for what is scanned. */
export const useSearchedCodes = (search: Take, active = true) =>
  useScannedCodes((code) => {
    search(code);
    searched();
  }, active);

const inMessages: RefObject<TextInput | null>[] = [];
/** Gives the focus back to the field of the message on top, if it has one. */
export const focusScannedCodes = () => inMessages.at(-1)?.current?.focus();

/** Keeps codes until the window has left the screen. */
function useKeptCodes(give: Take = giveCode): Take {
  const codes = useRef<string[]>([]);
  useEffect(() => () => void setTimeout(() => codes.current.forEach((code) => give(code))), [give]);
  return (code) => void codes.current.push(code);
}

/**
 * Has the focus in a message, out of sight. During a `question` codes wait: the answer may be that the cart is emptied, and what is scanned
 * is the next customer's.
 */
export const ScannedCodes = ({ question = false }) => {
  const [taken] = useState(() => takers.length > 0);
  const keep = useKeptCodes();
  return taken && <InMessage onCode={question ? keep : giveCode} />;
};

type Meanwhile = { open: boolean; atOnce: boolean; onTyping: (typing: boolean) => void };

/**
 * The same in a window that goes by itself. What it has taken goes to the screen that was in sight, and to no other: once the
 * window has left it, or `atOnce`. While `onTyping` says so, a code is on its way, which would be cut if the window went.
 */
export const CodesMeanwhile = ({ open, atOnce, onTyping }: Meanwhile) => {
  const [taker] = useState(inSight);
  const keep = useKeptCodes(taker?.take);
  const onKey = () => {
    onTyping(true);
    void betweenCodes().then(() => onTyping(false));
  };
  // a closing one leaves the focus to the screen
  return (atOnce || taker) && open && <InMessage onKey={onKey} onCode={atOnce ? giveCode : keep} />;
};

/**
 * The same on a screen, while nobody types into a field of it: after a quantity, say, or a scrolled list, the next code would
 * have nowhere to go.
 */
export const ReadyForCodes = () => {
  const field = useRef<TextInput>(null);
  const focused = useIsFocused();
  useEffect(() => {
    if (!focused) return undefined;
    const timer = setInterval(() => focusIfFree(field.current), 100);
    return () => clearInterval(timer);
  }, [focused]);
  // a browser would give the focus back to the same field when a window closes, also if another one has been tapped meanwhile
  const [turn, setTurn] = useState(0);
  return <Hidden key={turn} ref={field} onBlur={() => setTurn(turn + 1)} onCode={giveCode} />;
};

/** Gets the focus when its window opens, and again when one that lay over it goes. */
const InMessage = (props: Omit<HiddenProps, 'ref'>) => {
  const field = useRef<TextInput>(null);
  useEffect(() => {
    inMessages.push(field);
    return () => void inMessages.splice(inMessages.indexOf(field), 1);
  }, []);
  return <Hidden {...props} ref={field} autoFocus />;
};

type HiddenProps = Pick<TextInputProps, 'autoFocus' | 'onBlur'> & { ref?: Ref<TextInput>; onKey?: () => void; onCode: Take };

const Hidden = ({ onKey, onCode, ...props }: HiddenProps) => {
  const [text, setText] = useState('');
  return (
    <TextInput
      {...props}
      aria-label="Kode berikutnya"
      importantForAccessibility="no"
      caretHidden
      // a phone writes the first letter of a scanned code large, too
      autoCapitalize="none"
      autoCorrect={false}
      showSoftInputOnFocus={false}
      submitBehavior="submit"
      blurOnSubmit={false}
      style={styles.hidden}
      value={text}
      onChangeText={(typed) => {
        keyPressed();
        onKey?.();
        setText(typed);
      }}
      onSubmitEditing={(event) => {
        setText('');
        const code = sentText(event).trim();
        if (code) onCode(code);
      }}
    />
  );
};

const styles = StyleSheet.create({ hidden: { position: 'absolute', width: 1, height: 1, opacity: 0 } });
