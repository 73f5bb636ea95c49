import { asPng } from '#/core/device/pictures';
import { sendToPrinter } from '#/core/device/printer';
import { printerBytes } from '#/core/printing/bytes';
import type { PrinterCommand } from '#/core/printing/commands';
import { type Printer, rememberPrinter } from '#/core/printing/printer';

/** Made when it is printed, so that it can tell the time. */
export type PrintJob = () => PrinterCommand[];

/** Only a PNG can be printed: a photo, which a page of the back office may have, becomes one. */
const printable = async (command: PrinterCommand): Promise<PrinterCommand> =>
  command.command === 'picture' && !/^(data:.*?,)?iVBOR/.test(command.base64)
    ? { ...command, base64: await asPng(command.base64) }
    : command;

/** Prints on a connected printer, and remembers it. */
export async function print(printer: Printer, job: PrintJob): Promise<void> {
  await sendToPrinter(printer.address, printerBytes(await Promise.all(job().map(printable))));
  await rememberPrinter(printer);
}
