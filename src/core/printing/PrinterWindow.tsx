import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Switch, Text, useWindowDimensions, View } from 'react-native';

import type { Printer } from '#/core/printing/printer';
import { themeobject } from '#/core/stage/theme';
import { Popup } from '#/core/ui/Popup';
import { useShownDialog } from '#/core/ui/useDialog';

type Props = {
  visible: boolean;
  bleOpend: boolean;
  onSwitch: (on: boolean) => void;
  onClose: () => void;
  children: ReactNode;
};

/** Bluetooth's state and switch, and below it what the host offers. */
export const PrinterWindow = ({ visible, bleOpend, onSwitch, onClose, children }: Props) => {
  const { phase } = useShownDialog(visible, 300);
  const { height } = useWindowDimensions();
  return (
    <Popup phase={phase} label="Pilih printer" fadeIn={300} fadeOut={300} onBack={onClose}>
      <View style={[styles.card, { maxHeight: height * 0.9 }]}>
        <View style={styles.row}>
          <View>
            <Text style={styles.title}>Bluetooth :</Text>
            <Text style={styles.text}>{`Status : (${bleOpend ? 'ON' : 'OFF'})`}</Text>
          </View>
          <Switch
            aria-label="Bluetooth"
            value={bleOpend}
            onValueChange={onSwitch}
            trackColor={{ true: themeobject.main, false: themeobject.lightgray }}
          />
        </View>
        {children}
        <WindowButton text="tutup" colour={themeobject.materialred} onPress={onClose} />
      </View>
    </Popup>
  );
};

export const WindowButton = ({ text, colour = themeobject.main, onPress }: { text: string; colour?: string; onPress: () => void }) => (
  <Pressable
    role="button"
    android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }}
    style={[styles.button, { backgroundColor: colour }]}
    onPress={onPress}
  >
    <Text style={styles.buttonText}>{text}</Text>
  </Pressable>
);

type ListProps = { title: string; devices: Printer[]; loading: boolean; onChoose: (device: Printer) => void };

export const DeviceList = ({ title, devices, loading, onChoose }: ListProps) => (
  <View style={styles.list}>
    <Text style={styles.title}>{title}</Text>
    <ScrollView>
      {devices.map((device) => (
        <Pressable
          key={device.address}
          role="button"
          android_ripple={{ color: '#D0D5DA' }}
          style={styles.device}
          onPress={() => onChoose(device)}
        >
          <Text style={styles.text}>{device.name || device.address}</Text>
        </Pressable>
      ))}
      {loading && <ActivityIndicator aria-label="Memuat" color={themeobject.main} style={styles.spinner} />}
    </ScrollView>
  </View>
);

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '92%', maxWidth: 440, gap: 10, padding: 18, borderRadius: 12, backgroundColor: 'white' },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { fontSize: 16, fontWeight: 'bold', color: '#1F2933' },
  text: { fontSize: 16, color: '#1F2933' },
  button: { minHeight: 46, paddingHorizontal: 12, borderRadius: 8, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  buttonText: { color: 'white', fontSize: 16, fontWeight: 'bold' },
  list: { flexShrink: 1, minHeight: 90, marginTop: 4 },
  device: { minHeight: 46, justifyContent: 'center', borderBottomWidth: 1, borderColor: '#E4E7EB' },
  spinner: { margin: 12 },
});
