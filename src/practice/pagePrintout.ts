import { readAmount, within } from '#/core/format/numbers';
import { align, type Alignment, centre, type PrinterCommand, type Size } from '#/core/printing/commands';

/** What a page gives with a text or a picture: how many times wider and higher than usual, and a picture's width in dots. */
type Options = { widthtimes?: unknown; heigthtimes?: unknown; width?: unknown };

const whole = (value: unknown) => Math.trunc(readAmount(value));
const alignment = (value: unknown) => within(whole(value), 0, 2) as Alignment;
const list = (value: unknown): unknown[] => (Array.isArray(value) ? (value as unknown[]) : []);

function sizeOf(options: unknown): Size | undefined {
  const { widthtimes, heigthtimes } = (options ?? {}) as Options;
  const [width, height] = [widthtimes, heigthtimes].map((times) => Math.min(8, 1 + Math.max(0, whole(times)))) as [number, number];
  return width > 1 || height > 1 ? { width, height } : undefined;
}

// the numbers that the standard of QR codes gives its levels
const errorLevels = ['m', 'l', 'h', 'q'] as const;
const barCodeTexts = ['none', 'above', 'below', 'both'] as const;
/** Pages may give a code's width in dots; a printer wants that of a module, from 1 to 8. */
const moduleSize = (size: number) => within(size > 16 ? Math.round(size / 33) : size, 1, 8);
/** A bar code that is wider than the paper isn't printed: of one whose whole width is given, each line gets the least. */
const lineWidth = (width: number) => (width > 16 ? 2 : width);

const commands: Record<string, (...args: unknown[]) => PrinterCommand> = {
  printColumn: (widths, alignments, texts, options) => ({
    command: 'columns',
    widths: list(widths).map(whole),
    alignments: list(alignments).map(alignment),
    texts: list(texts).map((text) => String(text ?? '')),
    size: sizeOf(options),
  }),
  printAndFeed: (dots) => ({ command: 'feed', dots: whole(dots) }),
  printerAlign: (value) => align(alignment(value)),
  printText: (text, options) => ({ command: 'text', text: String(text ?? ''), size: sizeOf(options) }),
  printPic: (base64, options) => ({
    command: 'picture',
    base64: String(base64 ?? ''),
    width: whole((options as Options | undefined)?.width) || undefined,
  }),
  printQRCode: (content, size, level) => ({
    command: 'qrCode',
    content: String(content ?? ''),
    size: moduleSize(whole(size)),
    errorLevel: errorLevels[whole(level)] ?? 'm',
  }),
  printBarCode: (content, kind, moduleWidth, height, _font, text) => ({
    command: 'barCode',
    content: String(content ?? ''),
    kind: whole(kind),
    moduleWidth: lineWidth(whole(moduleWidth)),
    height: whole(height),
    text: barCodeTexts[whole(text)] ?? 'none',
  }),
};

/** The printout that a page of the back office has put together: a list of [name, ...arguments]. What has an unknown name is left out. */
export const pagePrintout = (job: unknown): PrinterCommand[] => [
  align(centre),
  ...list(job).flatMap((entry) => {
    const [name, ...args] = list(entry);
    const make = Object.hasOwn(commands, String(name)) ? commands[String(name)] : undefined;
    return make ? [make(...args)] : [];
  }),
];
