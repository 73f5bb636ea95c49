import png from '@pdf-lib/upng';

import { printerBytes } from '#/core/printing/bytes';
import { align, centre, columns, left, line, picture, right, text } from '#/core/printing/commands';
import { readStrip, stripText } from '#/core/printing/strip';

const paper = (...commands: Parameters<typeof printerBytes>[0]) => stripText(readStrip(printerBytes(commands))).split('\n');

test('a printout sets the printer back first, and every line ends', () => {
  const bytes = Array.from(printerBytes([line('Apotek')]));
  expect(bytes.slice(0, 2)).toEqual([0x1b, 0x40]);
  expect(String.fromCharCode(...bytes)).toMatch(/Apotek\n\r$/);
});

test('texts follow the alignment; one without an end goes on in the next', () => {
  expect(paper(align(centre), text('Melakukan Pembayaran'), line(' '), align(left), line('x'))).toEqual([
    expect.stringMatching(/^ {5,6}Melakukan Pembayaran/),
    'x',
  ]);
});

test('columns keep their places when a text is longer than its column', () => {
  const label = columns([13, 2, 16], [left, centre, left]);
  expect(paper(label('Nm Bank / No Kartu', ':', 'Bank Central 1234567890123456789'))).toEqual([
    'Nm Bank / No : Bank Central    ',
    'Kartu          123456789012345 ',
    '               6789            ',
  ]);
});

test('an amount is never broken, whatever its column holds', () => {
  const row = columns([8, 8, 8, 8], [left, left, left, right]);
  expect(paper(row('20 Dec 2026 14:05:09', 'PJ2612200001', 'Siti', '-1.250.000,00'), row('20 Dec', 'PJ1', 'Siti', '9.000,00'))).toEqual([
    '20 Dec  PJ26122 Siti            ',
    '2026    00001      -1.250.000,00',
    '14:05:09                        ',
    '20 Dec  PJ1     Siti    9.000,00',
  ]);
});

test('a picture is printed in black and white, no wider than the paper', () => {
  const size = 800;
  const pixels = new Uint8Array(size * size * 4).map((_, i) => (i % 4 === 3 || (i >> 2) % size >= size / 2 ? 255 : 0));
  const base64 = btoa(String.fromCharCode(...new Uint8Array(png.encode([pixels.buffer], size, size, 0))));
  // printers take pictures in bands
  const bands = readStrip(printerBytes([align(centre), picture(base64)])).filter((row) => row.kind === 'picture');
  expect(bands.reduce((height, band) => height + band.height, 0)).toBe(384);
  expect([bands[0]?.width, bands[0]?.black(10, 10), bands[0]?.black(370, 10)]).toEqual([384, true, false]);
});

test('codes and feeds reach the printer', () => {
  expect(
    paper(
      { command: 'qrCode', content: 'https://apotek.test', size: 6, errorLevel: 'm' },
      { command: 'barCode', content: '8992858527100', kind: 67, moduleWidth: 2, height: 60, text: 'below' },
      { command: 'barCode', content: '8992858527100', kind: 2, moduleWidth: 2, height: 60, text: 'below' },
      { command: 'feed', dots: 48 },
      { command: 'text', text: 'Selesai', size: { width: 2, height: 2 } },
    ),
  ).toEqual(['[https://apotek.test]', '[8992858527100]', '[8992858527100]', '', '', 'Selesai']);
});

test('a bar code is as wide and as high as it was asked for, or as near as the printer comes', () => {
  const sizeOf = ([moduleWidth, height]: [number, number]) => {
    const bytes = printerBytes([{ command: 'barCode', content: '8992858527100', kind: 67, moduleWidth, height, text: 'below' }]);
    return [0x77, 0x68].map((name) => bytes[bytes.findIndex((byte, at) => byte === 0x1d && bytes[at + 1] === name) + 2]);
  };
  const asked: [number, number][] = [
    [0, 0],
    [2, 60],
    [3, 255],
    [6, 300],
  ];
  expect(asked.map(sizeOf)).toEqual([
    [2, 162],
    [2, 60],
    [3, 255],
    [4, 255],
  ]);
});
