import { useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Popup } from '#/core/ui/Popup';

export type AlertButton = { text: string; onPress?: () => void };
type Alert = { id: number; title: string; message?: string; buttons: AlertButton[]; cancelable: boolean };

let alerts: Alert[] = [];
let count = 0;
const listeners = new Set<() => void>();
const change = (next: Alert[]) => {
  alerts = next;
  listeners.forEach((listener) => listener());
};
const listen = (listener: () => void) => {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
};

/** As the phone's own alert: a title, a text and up to three buttons. */
export const systemAlert = (title: string, message?: string, buttons?: AlertButton[], { cancelable = false } = {}) =>
  change([...alerts, { id: ++count, title, message, buttons: buttons?.length ? buttons.slice(0, 3) : [{ text: 'OK' }], cancelable }]);

/** What the button does begins at once, as on the phone. */
const close = (id: number, chosen?: AlertButton) => {
  change(alerts.filter((one) => one.id !== id));
  chosen?.onPress?.();
};

/** Shows the alerts. The root component holds one. */
export const AlertHost = () => useSyncExternalStore(listen, () => alerts).map((one) => <SystemAlert key={one.id} {...one} />);

const SystemAlert = ({ id, title, message, buttons, cancelable }: Alert) => {
  const cancel = cancelable ? () => close(id) : undefined;
  return (
    <Popup phase="open" label={title || message} onPressOutside={cancel} onBack={cancel}>
      <View style={styles.card}>
        {title !== '' && <Text style={styles.title}>{title}</Text>}
        {message !== undefined && <Text style={styles.message}>{message}</Text>}
        <View style={styles.buttons}>
          {buttons.map((button) => (
            <Pressable key={button.text} role="button" style={styles.button} onPress={() => close(id, button)}>
              <Text style={styles.buttonText}>{button.text}</Text>
            </Pressable>
          ))}
        </View>
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '86%', maxWidth: 400, backgroundColor: 'white', borderRadius: 6, padding: 24, paddingBottom: 8 },
  title: { fontSize: 19, fontWeight: '500', color: '#1F2933', marginBottom: 12 },
  message: { fontSize: 16, lineHeight: 23, color: '#52606D' },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', marginTop: 12, marginRight: -12 },
  button: { minHeight: 44, minWidth: 64, paddingHorizontal: 12, alignItems: 'center', justifyContent: 'center' },
  buttonText: { fontSize: 15, fontWeight: 'bold', color: themeobject.statusbar },
});
