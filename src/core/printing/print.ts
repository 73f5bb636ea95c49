import { sendToPrinter } from '#/core/device/printer';
import { printerBytes } from '#/core/printing/bytes';
import type { PrinterCommand } from '#/core/printing/commands';
import { type Printer, rememberPrinter } from '#/core/printing/printer';

/** Made when it is printed, so that it can tell the time. */
export type PrintJob = () => PrinterCommand[];

/** Prints on a connected printer, and remembers it. */
export async function print(printer: Printer, job: PrintJob): Promise<void> {
  await sendToPrinter(printer.address, printerBytes(job()));
  await rememberPrinter(printer);
}
