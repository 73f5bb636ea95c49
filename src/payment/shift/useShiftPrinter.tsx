import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { scanPrinters } from '#/core/device/printer';
import { useAction } from '#/core/hooks/useAction';
import { print, type PrintJob } from '#/core/printing/print';
import { type Printer, rememberedPrinter } from '#/core/printing/printer';
import { DeviceList, PrinterWindow } from '#/core/printing/PrinterWindow';
import { usePrinterBinding } from '#/core/printing/usePrinterBinding';
import { Button } from '#/core/ui/Button';
import { font } from '#/core/ui/look';

const no = { text: 'Tidak' };

/** The shift's printer: the one that the phone remembers, else one that is chosen among paired and nearby devices. */
export function useShiftPrinter(): { cetak: (job: PrintJob) => Promise<void>; printerWindow: ReactNode } {
  const printer = usePrinterBinding();
  const [foundDs, setFoundDs] = useState<Printer[]>([]);
  const [blelist, setBlelist] = useState(false);
  const job = useRef<PrintJob>(() => []);

  const { bind, checkBluetooth } = printer;
  useEffect(() => {
    void rememberedPrinter().then((remembered) => remembered && bind(remembered));
    checkBluetooth().catch(() => {});
  }, [bind, checkBluetooth]);

  const switchedOn = () => printer.listDevices().catch(() => systemAlert('Bluetooth gagal diaktifkan'));

  const [bluetoothConnect] = useAction(async (on: boolean) => {
    await printer.forget();
    if (on) return switchedOn();
    await printer.switchOff().then(
      () => setFoundDs([]),
      (error: Error) => systemAlert(error.message),
    );
  });

  const [scan] = useAction(async () => {
    if (!printer.now().bleOpend) return;
    try {
      const found = await printer.busy(scanPrinters);
      if (found.length) setFoundDs(found);
    } catch (error) {
      systemAlert(`error${JSON.stringify((error as Error).message)}`);
    }
  });

  const [printJob] = useAction(async () => {
    const { bleOpend, bound } = printer.now();
    if (!bleOpend) systemAlert('Bluetooth belum aktif');
    else if (!bound) systemAlert('Hubungkan device ke Printer ');
    if (bound) await print(bound, job.current).catch(() => systemAlert('Proses gagal'));
  });

  const [restartBluetooth] = useAction(async (device: Printer) => {
    try {
      await printer.switchOff();
      await printer.listDevices();
      printer.bind({ ...device, name: device.name || device.address });
    } catch {
      systemAlert('Bluetooth gagal diaktifkan');
    }
  });

  const [printerConnect] = useAction(async (device: Printer) => {
    try {
      const label = await printer.connect(device);
      setBlelist(false);
      systemAlert('Cetak', `Cetak menggunakan ${label}?`, [no, { text: 'Ya', onPress: () => void printJob() }]);
    } catch {
      systemAlert(`Gagal terhubung ke device ${device.name || device.address}`, 'Tekan Ya untuk koneksi ulang bluetooth !', [
        no,
        { text: 'Ya', onPress: () => void restartBluetooth(device) },
      ]);
    }
  });

  const cetak = async (next: PrintJob) => {
    job.current = next;
    const on = await checkBluetooth().catch(() => false);
    const { bound } = printer.now();
    if (on && bound) return void (await printerConnect(bound));
    setBlelist(true);
    await bluetoothConnect(true);
    await scan();
  };

  const printerWindow = (
    <PrinterWindow
      visible={blelist}
      bleOpend={printer.bleOpend}
      onSwitch={(on) => void bluetoothConnect(on)}
      onClose={() => setBlelist(false)}
    >
      <Text style={font.body}>
        {'Perangkat terhubung : '}
        <Text style={styles.bold}>{printer.bound?.name ?? 'Tidak ada'}</Text>
      </Text>
      <Button text="Scan" onPress={() => void scan()} />
      <DeviceList title="Unpaired : " devices={foundDs} loading={printer.loading} onChoose={(device) => void printerConnect(device)} />
      <DeviceList
        title="Paired:"
        devices={printer.pairedDevices}
        loading={printer.loading}
        onChoose={(device) => void printerConnect(device)}
      />
    </PrinterWindow>
  );
  return { cetak, printerWindow };
}

const styles = StyleSheet.create({
  bold: { fontWeight: 'bold' },
});
