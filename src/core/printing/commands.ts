/** The values of the printers' justification command. */
export const left = 0;
export const centre = 1;
export const right = 2;
export type Alignment = typeof left | typeof centre | typeof right;

/** Magnification of the letters, from 1 to 8. */
export type Size = { width: number; height: number };

/** What a printer is told, one after the other. */
export type PrinterCommand =
  | { command: 'align'; alignment: Alignment }
  | { command: 'text'; text: string; size?: Size }
  | { command: 'columns'; widths: number[]; alignments: Alignment[]; texts: string[]; size?: Size }
  /** Feeds the paper by so many dots. */
  | { command: 'feed'; dots: number }
  /** A PNG as base64 text. Without a width it takes its own, at most the paper's. */
  | { command: 'picture'; base64: string; width?: number }
  | { command: 'qrCode'; content: string; size: number; errorLevel: 'l' | 'm' | 'q' | 'h' }
  /** `kind` is the ESC/POS code of the symbology: 65 UPC-A, 67 EAN-13, 69 CODE39, 73 CODE128. */
  | { command: 'barCode'; content: string; kind: number; moduleWidth: number; height: number; text: 'none' | 'above' | 'below' | 'both' };

/** 58 mm paper. */
export const paperWidth = 32;

export const align = (alignment: Alignment): PrinterCommand => ({ command: 'align', alignment });
/** Printed as it is: the next text goes on beside it. */
export const text = (value: string): PrinterCommand => ({ command: 'text', text: value });
export const line = (value: string | null | undefined): PrinterCommand => text(`${value ?? ''}\r\n`);
export const emptyLine = line(' ');
export const singleRule = line('-'.repeat(paperWidth));
export const doubleRule = line('='.repeat(paperWidth));
export const picture = (base64: string): PrinterCommand => ({ command: 'picture', base64 });

/** Rows of the same widths and alignments: `const row = columns([16, 15], [left, right])`. */
export const columns =
  (widths: number[], alignments: Alignment[]) =>
  (...texts: string[]): PrinterCommand => ({ command: 'columns', widths, alignments, texts });
