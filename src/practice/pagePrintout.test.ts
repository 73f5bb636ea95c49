import { pagePrintout } from './pagePrintout';

test('a page says what is printed, with numbers as texts too; what is unknown is left out', () => {
  const job = [
    ['printerAlign', '2'],
    ['printText', 'Total 50.000\n\r', { widthtimes: 1 }],
    ['sing', 'la la'],
    ['constructor'],
    ['printColumn', [16, 15], [0, 2], ['Jumlah', 3], {}],
    ['printQRCode', 'https://ravika.test', 200, 1],
    ['printBarCode', '8992858527100', 67, 300, 60, 0, 2],
    ['printAndFeed', '3'],
  ];
  expect(pagePrintout(job)).toEqual([
    { command: 'align', alignment: 1 },
    { command: 'align', alignment: 2 },
    { command: 'text', text: 'Total 50.000\n\r', size: { width: 2, height: 1 } },
    { command: 'columns', widths: [16, 15], alignments: [0, 2], texts: ['Jumlah', '3'] },
    { command: 'qrCode', content: 'https://ravika.test', size: 6, errorLevel: 'l' },
    { command: 'barCode', content: '8992858527100', kind: 67, moduleWidth: 2, height: 60, text: 'below' },
    { command: 'feed', dots: 3 },
  ]);
  expect(pagePrintout(undefined)).toHaveLength(1);
});
