/** What stands on the paper after a printout, from top to bottom. */
export type StripRow =
  | { kind: 'text'; text: string; width: number; height: number }
  | { kind: 'picture'; width: number; height: number; black: (x: number, y: number) => boolean; align: number }
  | { kind: 'code'; content: string; align: number };

const cp437 =
  'ÇüéâäàåçêëèïîìÄÅÉæÆôöòûùÿÖÜ¢£¥₧ƒáíóúñÑªº¿⌐¬½¼¡«»░▒▓│┤╡╢╖╕╣║╗╝╜╛┐└┴┬├─┼╞╟╚╔╩╦╠═╬╧╨╤╥╙╘╒╓╫╪┘┌█▄▌▐▀αßΓπΣσµτΦΘΩδ∞φε∩≡±≥≤⌠⌡÷≈°∙·√ⁿ²■ ';

/** Length in bytes of the commands that change nothing on the strip, by their first two bytes. */
const skipped: Record<string, number> = { '1b40': 2, '1c2e': 2, '1b4d': 3, '1b74': 3, '1d68': 3, '1d77': 3, '1d48': 3 };

const hex = (byte = 0) => byte.toString(16).padStart(2, '0');

/** Reads ESC/POS bytes as a printer does. It knows the commands that this app sends, and refuses any other. */
export function readStrip(bytes: Uint8Array): StripRow[] {
  const rows: StripRow[] = [];
  const at = (index: number) => bytes[index] ?? 0;
  const word = (index: number) => at(index) + at(index + 1) * 256;
  let align = 0;
  let size = { width: 1, height: 1 };
  let lineSize = size;
  let text = '';
  let wroteBlock = false;
  if (hex(at(0)) + hex(at(1)) !== '1b40') throw new Error('A printout begins with initialising the printer');

  for (let i = 0; i < bytes.length;) {
    const byte = at(i);
    const command = hex(byte) + hex(at(i + 1));
    if (byte === 0x0a) {
      // a picture or a code has moved the paper by itself
      if (text || !wroteBlock) rows.push({ kind: 'text', text, ...lineSize });
      text = '';
      lineSize = size;
      wroteBlock = false;
      i++;
    } else if (byte === 0x0d) i++;
    else if (byte >= 0x20) {
      text += byte < 0x80 ? String.fromCharCode(byte) : cp437[byte - 0x80];
      lineSize = { width: Math.max(lineSize.width, size.width), height: Math.max(lineSize.height, size.height) };
      i++;
    } else if (skipped[command]) i += skipped[command];
    else if (command === '1b61') {
      align = at(i + 2);
      i += 3;
    } else if (command === '1d21') {
      size = { width: (at(i + 2) >> 4) + 1, height: (at(i + 2) & 7) + 1 };
      i += 3;
    } else if (command === '1b4a') {
      rows.push(...Array.from({ length: Math.round(at(i + 2) / 24) }, () => ({ kind: 'text' as const, text: '', width: 1, height: 1 })));
      i += 3;
    } else if (command === '1d76') {
      const [columns, height, start] = [word(i + 4), word(i + 6), i + 8];
      rows.push({
        kind: 'picture',
        width: columns * 8,
        height,
        align,
        black: (x, y) => (at(start + y * columns + (x >> 3)) & (0x80 >> (x & 7))) !== 0,
      });
      wroteBlock = true;
      i = start + columns * height;
    } else if (command === '1d28') {
      const length = word(i + 3);
      // function 80 of a QR code stores its content
      if (at(i + 6) === 0x50) rows.push({ kind: 'code', align, content: String.fromCharCode(...bytes.subarray(i + 8, i + 5 + length)) });
      wroteBlock = true;
      i += 5 + length;
    } else if (command === '1d6b') {
      // the older kinds end with a zero, the others tell their length
      const older = at(i + 2) < 65;
      const start = i + (older ? 3 : 4);
      const stop = older ? bytes.indexOf(0, start) : start + at(i + 3);
      rows.push({ kind: 'code', align, content: String.fromCharCode(...bytes.subarray(start, stop)) });
      wroteBlock = true;
      i = stop + (older ? 1 : 0);
    } else throw new Error(`Unknown printer command ${command}`);
  }
  return rows;
}

export const stripText = (rows: StripRow[]): string =>
  rows
    .map((row) => (row.kind === 'text' ? row.text : row.kind === 'code' ? `[${row.content}]` : `[gambar ${row.width} × ${row.height}]`))
    .join('\n');
