/*
 * Draws the app's pictures as PNG files in memory, so no image has to be stored. A paint gives the
 * colour at a place between 0 and 1, png samples it for every pixel, and the finished file is kept
 * under its name.
 */
import { crc32, deflateSync } from 'node:zlib';

type Colour = [red: number, green: number, blue: number];
/** The colour at a place; both go from 0 to 1. */
type Paint = (x: number, y: number) => Colour;

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type), data]);
  const frame = Buffer.alloc(8);
  frame.writeUInt32BE(data.length);
  // The checksum covers type and data, while the length before it counts the data alone.
  frame.writeUInt32BE(crc32(body), 4);
  return Buffer.concat([frame.subarray(0, 4), body, frame.subarray(4)]);
}

function png(width: number, height: number, paint: Paint): Buffer {
  // Each row starts with one byte for its filter, left at 0 for none: 240 pixels take 1 + 720 =
  // 721 bytes.
  const rows = Buffer.alloc(height * (1 + width * 3));
  for (let y = 0; y < height; y++) {
    // The half takes the middle of the pixel, so pictures stay symmetric.
    for (let x = 0; x < width; x++) rows.set(paint((x + 0.5) / width, (y + 0.5) / height), y * (1 + width * 3) + 1 + x * 3);
  }
  const head = Buffer.alloc(13);
  head.writeUInt32BE(width);
  head.writeUInt32BE(height, 4);
  // Eight bits a channel, plain RGB; the three bytes left at 0 are the standard methods without
  // interlacing.
  head.set([8, 2], 8);
  const signature = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
  return Buffer.concat([signature, chunk('IHDR', head), chunk('IDAT', deflateSync(rows)), chunk('IEND', Buffer.alloc(0))]);
}

const palette: Colour[] = [
  [52, 152, 219],
  [22, 160, 133],
  [142, 68, 173],
  [211, 84, 0],
  [192, 57, 43],
  [39, 119, 174],
  [46, 125, 50],
  [173, 20, 87],
];
/**
 * The same name always gets the same colour: "ab" is 97 + 98 = 195, and 195 % 8 = 3 picks the
 * fourth. Adding a colour reshuffles the names.
 */
const colourOf = (name: string): Colour => palette[[...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % palette.length]!;
const pale = (colour: Colour) => colour.map((part) => Math.round(part * 0.15 + 255 * 0.85)) as Colour;
const white: Colour = [255, 255, 255];
const grey: Colour = [232, 236, 240];
const darkGrey: Colour = [170, 180, 190];

const near = (x: number, y: number, toX: number, toY: number) => Math.hypot(x - toX, y - toY);

const person: Paint = (x, y) => (near(x, y, 0.5, 0.38) < 0.18 || near(x, y, 0.5, 1) < 0.36 ? darkGrey : grey);

const noPicture: Paint = (x, y) => {
  // y grows downwards, so the hill is what lies below the ridge; the small circle is the sun.
  const hill = y > 0.5 + Math.abs(x - 0.42) * 0.9 || near(x, y, 0.68, 0.36) < 0.06;
  return x > 0.2 && x < 0.8 && y > 0.25 && y < 0.72 && hill ? darkGrey : grey;
};

/** A cross, as over a pharmacy's door. */
const logo =
  (colour: Colour): Paint =>
  (x, y) => {
    const [across, down] = [Math.abs(x - 0.5), Math.abs(y - 0.5)];
    return Math.min(across, down) < 0.09 && Math.max(across, down) < 0.28 ? white : colour;
  };

/** A capsule of two colours. */
const medicine =
  (colour: Colour): Paint =>
  (x, y) => {
    // Turns the axes by 45 degrees around the middle, so the capsule lies on the diagonal.
    const [along, across] = [(x + y - 1) / Math.SQRT2, (y - x) / Math.SQRT2];
    const inside = Math.hypot(Math.max(Math.abs(along) - 0.2, 0), across) < 0.13;
    if (!inside) return pale(colour);
    return along < 0 ? colour : white;
  };

const banner =
  (colour: Colour): Paint =>
  (x, y) =>
    near(x, y, 0.85, 0.3) < 0.35 || near(x, y, 0.1, 1.1) < 0.4 ? pale(colour) : colour;

const drawn = new Map<string, Buffer>();
/**
 * Nothing is ever dropped, so memory grows with each new name.
 */
const once = (name: string, draw: () => Buffer): Buffer => {
  if (!drawn.has(name)) drawn.set(name, draw());
  return drawn.get(name)!;
};

/**
 * The prefix keeps a medicine apart from a file of the same name.
 */
export const medicinePicture = (name: string) => once(`medicine ${name}`, () => png(240, 240, medicine(colourOf(name))));

/** The picture that a file name promises: a person, a logo, a banner, or the sign that there is none. */
export const pictureNamed = (name: string) =>
  once(name, () => {
    // The first match wins, so a user file with "nopict" in its name shows the sign, not the
    // person.
    if (/gray/.test(name)) return png(60, 60, () => grey);
    if (/nopict|not-found/.test(name)) return png(240, 240, noPicture);
    if (/user|foto_/i.test(name)) return png(240, 240, person);
    if (name.startsWith('mob-foto/')) return png(600, 300, banner(colourOf(name)));
    return png(240, 240, logo(colourOf(name)));
  });
