import { useEffect, useRef, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { useBackHandler } from '#/core/device/backButton';
import { openBluetoothSettings } from '#/core/device/links';
import { useAction } from '#/core/hooks/useAction';
import type { Navigation } from '#/core/navigation/types';
import { print, type PrintJob } from '#/core/printing/print';
import type { Printer } from '#/core/printing/printer';
import { usePrinterBinding } from '#/core/printing/usePrinterBinding';
import { Button } from '#/core/ui/Button';
import { type AlertYesNoHandle, AlertYesNoV2 } from '#/core/ui/dialog/alerts';
import { SearchField } from '#/core/ui/form/SearchField';
import { Toggle } from '#/core/ui/form/Toggle';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { column, fullPage, look } from '#/core/ui/look';
import { SmallLoading } from '#/core/ui/Progress';

type Props = {
  navigation: Navigation;
  job: PrintJob;
  onBack: () => void;
  /** Title and text of the alert when a printout breaks off. */
  failure: [title: string, message?: string];
};

const notSwitchedOn = () => systemAlert('Gagal Menghidupkan Bluetooth', 'Bluetooth gagal diaktifkan');

/** A whole screen that chooses among the paired devices, connects and prints. It stays, so that the same can be printed again. */
export const PrinterPicker = ({ navigation, job, onBack, failure }: Props) => {
  const { bleOpend: btisEnabled, pairedDevices, ...printer } = usePrinterBinding();
  const [tmp_cari, setCari] = useState('');
  const question = useRef<AlertYesNoHandle>(null);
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
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        title={`Bluetooth (${btisEnabled ? 'Aktif' : 'Tidak Aktif'})`}
        backButtonCustom
        backButtonOnpress={onBack}
        notifOrderChatVisible={false}
        customRightButton={() => (
          <View style={styles.toggle}>
            <Toggle
              aria-label="Bluetooth"
              value={btisEnabled}
              trackOn={look.go}
              onValueChange={() => void (btisEnabled ? blututOff() : blututOn())}
            />
          </View>
        )}
      />
      <View style={styles.content}>
        <View style={styles.search}>
          <SearchField placeholder="Cari Perangkat yang Tersambung" maxLength={200} value={tmp_cari} onChangeText={setCari} />
          <View style={styles.tools}>
            <Button text="Refresh" icon="redo" place="row" style={styles.tool} onPress={() => void blututOn()} />
            <Button
              text="Tambah"
              icon="bluetooth-connect"
              iconType="MaterialCommunityIcons"
              place="row"
              style={styles.tool}
              onPress={() => void openBluetoothSettings()}
            />
          </View>
        </View>
        <FlatList
          data={pairedDevices.filter((device) => (device.name || device.address).toLowerCase().includes(wanted))}
          keyExtractor={(device) => device.address}
          keyboardShouldPersistTaps="handled"
          ListFooterComponent={printer.loading ? <SmallLoading /> : null}
          renderItem={({ item }) => (
            <ListRow name={item.name || item.address} facts={['Tersambung']}>
              <Button text="Pilih" label={`Pilih ${item.name || item.address}`} place="row" onPress={() => void startPrint(item)} />
            </ListRow>
          )}
        />
      </View>
      <AlertYesNoV2 ref={question} />
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, flex: 1 },
  toggle: { marginRight: 8 },
  search: { gap: 8, padding: look.margin, borderBottomWidth: 1, borderBottomColor: look.line },
  tools: { flexDirection: 'row', gap: 8 },
  tool: { flexGrow: 1, flexBasis: 0 },
});
