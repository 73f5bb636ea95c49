import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import type { Printer } from '#/core/printing/printer';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { ToggleRow } from '#/core/ui/form/Toggle';
import { ListRow } from '#/core/ui/ListRow';
import { font } from '#/core/ui/look';
import { SmallLoading } from '#/core/ui/Progress';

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
  return (
    <Popup phase={phase} label="Pilih printer" fadeIn={300} fadeOut={300} onBack={onClose}>
      <DialogCard buttons={[{ text: 'tutup', kind: 'stop', onPress: onClose }]}>
        <ToggleRow text="Bluetooth :" hint={`Status : (${bleOpend ? 'ON' : 'OFF'})`} value={bleOpend} onValueChange={onSwitch} />
        <View style={styles.content}>{children}</View>
      </DialogCard>
    </Popup>
  );
};

type ListProps = { title: string; devices: Printer[]; loading: boolean; onChoose: (device: Printer) => void };

export const DeviceList = ({ title, devices, loading, onChoose }: ListProps) => (
  <View>
    <Text style={font.strong}>{title}</Text>
    {devices.map((device) => (
      <ListRow key={device.address} name={device.name || device.address} onPress={() => onChoose(device)} />
    ))}
    {loading && <SmallLoading />}
  </View>
);

const styles = StyleSheet.create({ content: { gap: 12 } });
