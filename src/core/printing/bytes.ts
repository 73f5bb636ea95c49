import png from '@pdf-lib/upng';
import ReceiptPrinterEncoder from '@point-of-sale/receipt-printer-encoder';

import { within } from '#/core/format/numbers';
import { paperWidth, type PrinterCommand, type Size } from '#/core/printing/commands';
import { layoutColumns } from '#/core/printing/layout';

const alignments = ['left', 'center', 'right'] as const;

/** The ESC/POS bytes of a printout. They begin by setting the printer back to its defaults, margin and alignment among them. */
export function printerBytes(commands: PrinterCommand[]): Uint8Array {
  const encoder = new ReceiptPrinterEncoder({ language: 'esc-pos', columns: paperWidth, imageMode: 'raster', errors: 'strict' });
  encoder.initialize();
  for (const command of commands) add(encoder, command);
  return encoder.encode();
}

function add(encoder: ReceiptPrinterEncoder, command: PrinterCommand) {
  switch (command.command) {
    case 'align':
      encoder.align(alignments[command.alignment]);
      break;
    case 'text':
      sized(encoder, command.size, () => encoder.text(command.text.replace(/\r/g, '')));
      break;
    case 'columns':
      sized(encoder, command.size, () => {
        for (const line of layoutColumns(command.widths, command.alignments, command.texts)) encoder.line(line);
      });
      break;
    case 'feed':
      // ESC J takes one byte
      for (let dots = command.dots; dots > 0; dots -= 255) encoder.raw([0x1b, 0x4a, Math.min(dots, 255)]);
      break;
    case 'picture':
      encoder.image(pixels(command.base64), command.width ? { width: Math.min(command.width, encoder.printableWidth) } : undefined);
      break;
    case 'qrCode':
      encoder.qrcode(command.content, { size: command.size, errorlevel: command.errorLevel });
      break;
    case 'barCode':
      encoder.barcode(command.content, command.kind, {
        // in one byte; without it the printer's usual one
        height: within(command.height || 162, 1, 255),
        // the encoder counts from 1 to 3 what printers know as 2 to 4
        width: within(command.moduleWidth - 1, 1, 3),
        text: command.text,
      });
  }
}

function sized(encoder: ReceiptPrinterEncoder, size: Size | undefined, print: () => void) {
  if (size) encoder.size(size.width, size.height);
  print();
  if (size) encoder.size(1, 1);
}

function pixels(base64: string) {
  const bytes = Uint8Array.from(atob(base64.replace(/^data:.*?,|\s/g, '')), (character) => character.charCodeAt(0));
  const image = png.decode(bytes.buffer);
  return { width: image.width, height: image.height, data: new Uint8ClampedArray(png.toRGBA8(image)[0]!) };
}
