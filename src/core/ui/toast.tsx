import { useContext, useEffect, useId } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { shared } from '#/core/hooks/shared';
import { font, look } from '#/core/ui/look';

type Toast = {
  id: number;
  text: string;
  colour: string;
  /** The hosts that were there when it came. */
  over: string[];
  button?: string;
  onPress?: () => void;
  bottom?: boolean;
  after?: () => void;
};
type Options = {
  /** Ten seconds at the bottom of the screen, or so many, unless its button is tapped. */
  lasting?: boolean | number;
  /** Runs once the toast has gone, however that came. */
  after?: () => void;
  /** A lasting one leads somewhere. */
  way?: { text: string; go: () => void };
};

const toast = shared<Toast | undefined>(undefined);
let timer: ReturnType<typeof setTimeout> | undefined;
let count = 0;
/**
 * The root's host and those of open dialogs, which lie above it: the last one shows the toast. In a window that opens later it would lie
 * over buttons that it has nothing to do with.
 */
const hosts = shared<string[]>([]);

const put = (next?: Toast, seconds = 0) => {
  clearTimeout(timer);
  if (next) timer = setTimeout(snackHide, seconds * 1000);
  const gone = toast.get();
  toast.set(next);
  gone?.after?.();
};

/** Takes the toast away: what it said no longer holds. */
export const snackHide = () => put();

const show = (text: string, colour: string, seconds: number, more: Omit<Toast, 'id' | 'text' | 'colour' | 'over'> = {}) =>
  put({ id: ++count, text, colour, over: hosts.get(), ...more }, seconds);

const showFor =
  (colour: string) =>
  (text: string, { lasting, after, way }: Options = {}) =>
    lasting
      ? show(text, colour, lasting === true ? 10 : lasting, { button: way?.text ?? 'Ok', onPress: way?.go, bottom: true, after })
      : show(text, colour, 3, { after });
export const snackError = showFor(look.danger);
export const snackSuccess = showFor(look.go);
export const snackWarning = (text: string) => show(text, look.warning, 5, { button: 'OK' });

/** Where nothing better is known. */
export const wentWrong = 'Telah terjadi kesalahan. Silakan dicoba kembali.';

/** Shows the toasts. The root component holds one, above everything else. */
export const ToastHost = () => {
  const id = useId();
  useEffect(() => {
    hosts.set([...hosts.get(), id]);
    return () => hosts.set(hosts.get().filter((host) => host !== id));
  }, [id]);
  const current = toast.use();
  const host = hosts.use().findLast((one, at) => !at || current?.over.includes(one));
  const shown = host === id ? current : undefined;
  const insets = useContext(SafeAreaInsetsContext);
  if (!shown) return null;
  return (
    <View style={[styles.place, shown.bottom ? { bottom: (insets?.bottom ?? 0) + foot } : { top: (insets?.top ?? 0) + 8 }]}>
      <View key={shown.id} role="alert" aria-live="assertive" style={[styles.toast, { backgroundColor: shown.colour }]}>
        <View style={styles.message}>
          <Text style={styles.text}>{shown.text}</Text>
        </View>
        {shown.button !== undefined && (
          <Pressable
            role="button"
            style={styles.button}
            onPress={() => {
              snackHide();
              shown.onPress?.();
            }}
          >
            <Text style={styles.text}>{shown.button}</Text>
          </Pressable>
        )}
      </View>
    </View>
  );
};

/** The buttons at the foot of a screen stay free. */
const foot = 84;

const styles = StyleSheet.create({
  // taps go through to the screen: a message never holds up the till
  place: { position: 'absolute', left: 12, right: 12, alignItems: 'center', zIndex: 1000, pointerEvents: 'box-none' },
  toast: {
    width: '100%',
    maxWidth: 560,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: look.radius,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)',
    pointerEvents: 'box-none',
  },
  message: { flex: 1, pointerEvents: 'none' },
  text: { ...font.body, fontWeight: 'bold', color: look.white },
  button: { minWidth: look.touch, minHeight: look.touch, marginVertical: -10, alignItems: 'center', justifyContent: 'center' },
});
