import { useIsFocused, useNavigation } from '@react-navigation/native';
import { createContext, type Ref, type RefObject, use, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps } from 'react-native';

import { focusIfFree } from '#/core/device/focusIfFree';
import { useSearching } from '#/core/hooks/useSearched';
import { finishTyping } from '#/core/ui/form/typing';

import { betweenCodes, codeWaits, isBarcode, keyPressed, numberBefore, sentText, type Typed, typeOn } from './scanning';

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
export function takeNumber(typed: Typed, digits: number, done: (text: string) => boolean): boolean {
  const { text } = typed;
  if (!new RegExp(`[a-z]|\\d{${digits}}`, 'i').test(text)) return done(text);
  const number = numberBefore(typed);
  const taken = !number || done(number);
  giveCode(text.slice(number.length));
  return taken;
}

/**
 * The same for a text, which may be a long number itself: there only what comes behind it, after a pause, and faster than anybody types, was
 * scanned: a long number, or six digits, as on a patient's card, that came faster still. Among `words`, and where there is no room for it, any
 * number was that came so fast. `codeIn` says which; `giveOn` gives it on, and hands what stood there to `keep`.
 */
export function useCodesInText(value = '', { words = false, room = Infinity }: { words?: boolean; room?: number } = {}) {
  const typed = useRef<Typed>(undefined);
  const keys = useRef<number[]>([]);
  /** What the field itself held after the last key. */
  const field = useRef(value);
  /** A field without room for more holds only the beginning of a code. */
  const wholeOf = (text: string) => (typed.current && typed.current.text.length > room ? typed.current.text : text);
  const codeIn = (text: string): string => {
    const whole = wholeOf(text);
    const anywhere = words || whole.length > room;
    // a usual code may begin like the number that it has replaced
    const byHand = /^\d{13}$/.test(whole) ? '' : (typed.current?.byHand ?? '');
    const behind = byHand && whole.startsWith(byHand) ? whole.slice(byHand.length) : '';
    const came = (count: number, within: number) =>
      keys.current.length >= count && keys.current.at(-1)! - keys.current.at(-count)! <= within;
    const isScanned = (code: string) => (isBarcode(code) ? came(8, 800) : /^\d{6,}$/.test(code) && came(6, 400));
    const code = isScanned(behind) || !anywhere ? behind : (/\d+$/.exec(whole)?.[0] ?? '');
    return isScanned(code) ? code : '';
  };
  return {
    onKey: (text: string) => {
      keyPressed();
      const now = Date.now();
      keys.current = [...keys.current.slice(-7), now];
      const isNext = typed.current && Math.abs(now - typed.current.at) < 500;
      const before = isNext ? typed.current! : { text: value, at: 0 };
      // what was refused is gone from the field, on a slow phone only some keys later
      const held = [isNext ? field.current : value, value].find((one) => text.length > one.length && text.startsWith(one));
      field.current = text;
      typed.current = typeOn(before, held === undefined ? text : before.text + text.slice(held.length));
    },
    codeIn,
    giveOn: (text: string, keep: (before: string) => void, give = giveCode): boolean => {
      const code = codeIn(text);
      const whole = wholeOf(text);
      if (!code || (!takers.length && whole === text)) return false;
      // a selected text was replaced
      keep(whole === code ? typed.current!.stood.long : whole.slice(0, -code.length));
      typed.current = undefined;
      finishTyping();
      // what takes it may be drawn only now: a mixture that has its name
      setTimeout(() => give(code));
      return true;
    },
  };
}

/**
 * A scanner types without looking: while a screen takes codes, those that arrive when a message covers its field go to
 * `take`, and no Enter of theirs presses a button of that message. What comes while another screen lies above `waits` for the
 * way back.
 */
export function useScannedCodes(take: Take, active = true, waits = true) {
  const navigation = useNavigation();
  const early = useRef<string[]>([]);
  const latest = useEffectEvent((code: string) => {
    if (navigation.isFocused()) take(code);
    else if (waits) early.current.push(code);
  });
  useEffect(() => {
    if (!active) return undefined;
    const taker = { isFocused: () => navigation.isFocused(), take: (code: string) => latest(code) };
    takers.push(taker);
    return () => void takers.splice(takers.indexOf(taker), 1);
  }, [active, navigation]);
  // unlike a state, this doesn't draw the screen anew each time it is left and come back to
  useEffect(() => navigation.addListener('focus', () => early.current.splice(0).forEach((code) => latest(code))), [navigation]);
}

/**
 * The same for a list that looks for what is scanned. What was scanned on a screen above it, as a pack beside an open record, was meant for
 * nothing here: whoever comes back would find the list empty.
 */
export function useSearchedCodes(search: Take, active = true) {
  const searched = useSearching();
  const take = (code: string) => {
    search(code);
    searched();
  };
  useScannedCodes(take, active, false);
}

/** For a list whose search stands ready for the next code all the time. */
export const SearchedCodes = ({ onCode }: { onCode: Take }) => {
  useSearchedCodes(onCode);
  return <ReadyForCodes />;
};

/** Whether the window around it stays open: a closing one leaves the focus to the screen. */
export const StaysOpen = createContext(true);

const inMessages: RefObject<TextInput | null>[] = [];
/** Gives the focus back to the field of the message on top, if it has one. */
export const focusScannedCodes = () => inMessages.at(-1)?.current?.focus();

/** Keeps codes until the window has left the screen. */
function useKeptCodes(give: Take = giveCode): Take {
  const codes = useRef<(() => void)[]>([]);
  useEffect(() => () => void setTimeout(() => codes.current.forEach((turn) => turn())), []);
  return (code) => void codes.current.push(codeWaits(() => give(code)));
}

/** The same for the screen that was in sight when the window opened, and for no other. */
export function useCodesLater() {
  const [taker] = useState(inSight);
  return { taker, keep: useKeptCodes(taker?.take) };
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

type Meanwhile = { atOnce: boolean; onTyping: (typing: boolean) => void };

/**
 * The same in a window that goes by itself. What it has taken goes to the screen that was in sight, and to no other: once the
 * window has left it, or `atOnce`. While `onTyping` says so, a code is on its way, which would be cut if the window went.
 */
export const CodesMeanwhile = ({ atOnce, onTyping }: Meanwhile) => {
  const { taker, keep } = useCodesLater();
  const open = use(StaysOpen);
  const onKey = () => {
    onTyping(true);
    void betweenCodes().then(() => onTyping(false));
  };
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
  const open = use(StaysOpen);
  useEffect(() => {
    if (!open) return undefined;
    // a tap beside the buttons takes it away
    const timer = setInterval(() => inMessages.at(-1) === field && focusIfFree(field.current), 100);
    return () => clearInterval(timer);
  }, [open]);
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
