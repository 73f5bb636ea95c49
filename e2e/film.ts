import fs from 'node:fs';
import path from 'node:path';
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer';

const width = 640;
const height = 480;
const barWidth = 3;

/** Writes a film that shows a bar code, for Chromium to play as its camera. Gives the file. */
export async function filmOf(code: string): Promise<string> {
  const wasm = fs.readFileSync(require.resolve('zxing-wasm/writer/zxing_writer.wasm'));
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasm).buffer } });
  const { symbol, error } = await writeBarcode(code, { format: 'Code128' });
  if (error) throw new Error(error);

  const left = Math.floor((width - symbol.width * barWidth) / 2);
  const row = Buffer.alloc(width, 235);
  for (let x = 0; x < symbol.width * barWidth; x += 1) if (!symbol.data[Math.floor(x / barWidth)]) row[left + x] = 16;
  const white = Buffer.alloc(width, 235);
  const picture = Array.from({ length: height }, (_, y) => (y > 120 && y < 360 ? row : white));
  const colours = Buffer.alloc((width * height) / 2, 128);

  const file = path.join(fs.mkdtempSync('test-results/film-'), 'code.y4m');
  const head = `YUV4MPEG2 W${width} H${height} F10:1 Ip A1:1 C420\n`;
  fs.writeFileSync(file, Buffer.concat([Buffer.from(`${head}FRAME\n`), ...picture, colours]));
  return path.resolve(file);
}
