import { type ReactNode, useEffect, useRef, useState } from 'react';

import { systemAlert } from '#/core/device/alert';
import { openBluetoothSettings } from '#/core/device/links';
import { useAction } from '#/core/hooks/useAction';
import { print, type PrintJob } from '#/core/printing/print';
import type { Printer } from '#/core/printing/printer';
import { DeviceList, PrinterWindow } from '#/core/printing/PrinterWindow';
import { usePrinterBinding } from '#/core/printing/usePrinterBinding';
import { Button } from '#/core/ui/Button';

const no = { text: 'Tidak' };

/**
 * A screen's own printer: chosen in a window, connected, asked for before every printout. It doesn't read the printer
 * that the phone remembers.
 *
 *   const { cetak, printerWindow } = usePrinter();
 *   cetak(() => printQris({ pjnofaktur, base64QRCODE }));
 */
export function usePrinter(): { cetak: (job: PrintJob) => Promise<void>; printerWindow: ReactNode } {
  const printer = usePrinterBinding();
  const [blelist, setBlelist] = useState(false);
  const job = useRef<PrintJob>(() => []);

  const { checkBluetooth } = printer;
  useEffect(() => {
    checkBluetooth().catch(() => {});
  }, [checkBluetooth]);

  const refreshDevice = () => printer.listDevices().catch(() => systemAlert('Gagal Refresh', 'Gagal refresh perangkat terhubung'));

  const showList = () => {
    setBlelist(true);
    void refreshDevice();
  };

  const [bluetoothConnect] = useAction(async (on: boolean) => {
    await printer.forget();
    if (on) await printer.listDevices().catch(() => systemAlert('Gagal Menghidupkan Bluetooth', 'Bluetooth gagal diaktifkan'));
    else await printer.switchOff().catch((error: Error) => systemAlert(error.message));
  });

  const [printJob] = useAction(async () => {
    const { bound } = printer.now();
    if (!bound) return systemAlert('Perangkat belum terhubung');
    try {
      return await print(bound, job.current);
    } catch (error) {
      return systemAlert(`Proses gagal${JSON.stringify((error as Error).message)}`);
    }
  });

  const kates = (device: string) =>
    systemAlert('Cetak', `Cetak menggunakan ${device}?`, [
      no,
      { text: 'Ubah Printer', onPress: showList },
      { text: 'Ya', onPress: printJob },
    ]);

  const [printerConnect] = useAction(async (device: Printer) => {
    const before = printer.now().bound?.name ?? '';
    try {
      const label = await printer.connect(device);
      setBlelist(false);
      kates(label);
    } catch {
      systemAlert(`Gagal terhubung ke device ${before}`, 'Tekan Ya untuk koneksi ulang bluetooth !', [
        no,
        { text: 'Ubah Printer', onPress: showList },
        { text: 'Ya', onPress: () => printerConnect(device) },
      ]);
    }
  });

  const cetak = async (next: PrintJob) => {
    job.current = next;
    const on = await printer.checkBluetooth().catch(() => false);
    const { bound } = printer.now();
    if (!bound) await printer.forget();
    if (on && bound) await printerConnect(bound);
    else showList();
  };

  const printerWindow = (
    <PrinterWindow visible={blelist} bleOpend={printer.bleOpend} onSwitch={bluetoothConnect} onClose={() => setBlelist(false)}>
      <Button text="Tambah Printer" onPress={() => void openBluetoothSettings()} />
      <Button text="Refresh" onPress={refreshDevice} />
      <DeviceList title="Pilih Bluetooth Printer :" devices={printer.pairedDevices} loading={printer.loading} onChoose={printerConnect} />
    </PrinterWindow>
  );
  return { cetak, printerWindow };
}
