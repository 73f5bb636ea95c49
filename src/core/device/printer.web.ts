import { paper } from '#/core/printing/paper';
import type { Printer } from '#/core/printing/printer';
import { readStrip } from '#/core/printing/strip';

/** A browser has two printers that print on the screen. As on any phone, not everything that is paired can print. */
const paired: Printer[] = [
  { name: 'RPP02N', address: '66:32:8D:F1:0A:01' },
  { name: 'Printer Gudang', address: '66:32:8D:F1:0A:02' },
  { name: 'Headset', address: '20:18:5B:3C:77:90' },
];
const nearby: Printer[] = [{ name: 'MPT-II', address: '66:32:8D:F1:0A:03' }];

let on = true;

export const isBluetoothOn = async () => on;

export async function switchBluetoothOn(): Promise<Printer[]> {
  on = true;
  return paired;
}

export async function switchBluetoothOff(): Promise<void> {
  on = false;
}

export const scanPrinters = async (): Promise<Printer[]> => nearby;

export async function connectPrinter(address: string): Promise<string> {
  const printer = [...paired, ...nearby].find((one) => one.address === address);
  if (!on || !printer || printer.name === 'Headset') throw new Error('Perangkat tidak menjawab');
  return printer.name;
}

export async function sendToPrinter(address: string, bytes: Uint8Array): Promise<void> {
  await connectPrinter(address);
  paper.set(readStrip(bytes));
}
