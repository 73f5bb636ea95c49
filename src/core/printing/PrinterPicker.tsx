import { useEffect, useRef, useState } from 'react';
import { FlatList, Pressable, StyleSheet, Switch, Text, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { systemAlert } from '#/core/device/alert';
import { useBackHandler } from '#/core/device/backButton';
import { openBluetoothSettings } from '#/core/device/links';
import { print, type PrintJob } from '#/core/printing/print';
import type { Printer } from '#/core/printing/printer';
import { usePrinterBinding } from '#/core/printing/usePrinterBinding';
import { themeobject } from '#/core/stage/theme';
import { type AlertYesNoHandle, AlertYesNoV2 } from '#/core/ui/alerts';
import { Icon } from '#/core/ui/Icon';
import { SmallLoading } from '#/core/ui/Progress';
import { useAction } from '#/core/ui/useAction';

type Props = {
  job: PrintJob;
  onBack: () => void;
  /** Title and text of the alert when a printout breaks off. */
  failure: [title: string, message?: string];
};

const notSwitchedOn = () => systemAlert('Gagal Menghidupkan Bluetooth', 'Bluetooth gagal diaktifkan');

/** A whole screen that chooses among the paired devices, connects and prints. It stays, so that the same can be printed again. */
export const PrinterPicker = ({ job, onBack, failure }: Props) => {
  const { bleOpend: btisEnabled, pairedDevices, ...printer } = usePrinterBinding();
  const [tmp_cari, setCari] = useState('');
  const question = useRef<AlertYesNoHandle>(null);
  const { top } = useSafeAreaInsets();
  useBackHandler(() => {
    onBack();
    return true;
  });

  const { listDevices, checkBluetooth } = printer;
  const blututOn = () => listDevices().catch(notSwitchedOn);
  const blututOff = () => printer.switchOff().catch((error: Error) => systemAlert(error.message));
  useEffect(() => {
    const start = async () => {
      if (await checkBluetooth()) await listDevices();
    };
    start().catch(notSwitchedOn);
  }, [checkBluetooth, listDevices]);

  const [printJob] = useAction(async (device: Printer) => {
    try {
      await print(device, job);
    } catch {
      systemAlert(...failure);
    }
  });

  const [startPrint] = useAction(async (device: Printer) => {
    const name = device.name || device.address;
    const ask = (title: string, message: string, yes: () => void) =>
      question.current?.show({ title, message, setCanceledOnTouchOutside: false }, yes);
    try {
      await printer.connect(device);
      ask('Konfirmasi Cetak', `Cetak struk menggunakan ${name} ?`, () => void printJob({ ...device, name }));
    } catch {
      ask('Gagal', `Gagal menghubungkan dengan printer ${name}.`, () => void startPrint(device));
    }
  });

  const wanted = tmp_cari.toLowerCase();
  return (
    <View style={styles.page}>
      <View style={[styles.header, { paddingTop: top + 6 }]}>
        <Pressable role="button" aria-label="Kembali" style={styles.back} onPress={onBack}>
          <Icon name="angle-left" size={26} color="white" />
        </Pressable>
        <Text style={styles.title}>{`Bluetooth (${btisEnabled ? 'Aktif' : 'Tidak Aktif'})`}</Text>
        <Switch
          aria-label="Bluetooth"
          value={btisEnabled}
          onValueChange={() => void (btisEnabled ? blututOff() : blututOn())}
          trackColor={{ true: themeobject.materialgreen, false: themeobject.lightgray }}
          thumbColor="white"
        />
      </View>
      <View style={styles.search}>
        <TextInput
          style={styles.input}
          placeholder="Cari Perangkat yang Tersambung"
          placeholderTextColor="#7B8794"
          maxLength={200}
          value={tmp_cari}
          onChangeText={setCari}
        />
        <View style={styles.tools}>
          <Tool text="Refresh" icon="redo" onPress={() => void blututOn()} />
          <Tool text="Tambah" icon="bluetooth-connect" family="MaterialCommunityIcons" onPress={() => void openBluetoothSettings()} />
        </View>
      </View>
      <FlatList
        data={pairedDevices.filter((device) => (device.name || device.address).toLowerCase().includes(wanted))}
        keyExtractor={(device) => device.address}
        keyboardShouldPersistTaps="handled"
        ListFooterComponent={printer.loading ? <SmallLoading /> : null}
        renderItem={({ item }) => (
          <Pressable
            role="button"
            aria-label={`Pilih ${item.name || item.address}`}
            android_ripple={{ color: '#D0D5DA' }}
            style={styles.device}
            onPress={() => void startPrint(item)}
          >
            <View style={styles.names}>
              <Text style={styles.name}>{item.name || item.address}</Text>
              <Text style={styles.state}>Tersambung</Text>
            </View>
            <View style={styles.choose}>
              <Text style={styles.chooseText}>Pilih</Text>
            </View>
          </Pressable>
        )}
      />
      <AlertYesNoV2 ref={question} />
    </View>
  );
};

const Tool = ({ text, icon, family, onPress }: { text: string; icon: string; family?: string; onPress: () => void }) => (
  <Pressable role="button" android_ripple={{ color: '#D0D5DA' }} style={styles.tool} onPress={onPress}>
    <Icon name={icon} type={family} size={16} />
    <Text style={styles.toolText}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  header: { flexDirection: 'row', alignItems: 'center', paddingRight: 14, paddingBottom: 6, backgroundColor: themeobject.main },
  back: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  title: { flex: 1, fontSize: 18, fontWeight: 'bold', color: 'white' },
  search: { gap: 10, padding: 12, borderBottomWidth: 1, borderColor: '#E4E7EB' },
  input: { minHeight: 46, paddingHorizontal: 12, borderWidth: 1, borderColor: '#9AA5B1', borderRadius: 8, fontSize: 16, color: '#1F2933' },
  tools: { flexDirection: 'row', gap: 10 },
  tool: {
    flex: 1,
    minHeight: 44,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    borderWidth: 1,
    borderColor: themeobject.main,
    borderRadius: 8,
  },
  toolText: { fontSize: 15, fontWeight: 'bold', color: themeobject.statusbar },
  device: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderColor: '#E4E7EB',
  },
  names: { flex: 1 },
  name: { fontSize: 16, fontWeight: 'bold', color: '#1F2933' },
  state: { fontSize: 14, color: '#52606D' },
  choose: {
    minWidth: 76,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: themeobject.main,
  },
  chooseText: { fontSize: 15, fontWeight: 'bold', color: 'white' },
});
