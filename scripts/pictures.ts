/** Draws the app's pictures into img: npx tsx scripts/pictures.ts [NAME...] */
import fs from 'node:fs';
import path from 'node:path';
import { chromium } from '@playwright/test';

import { themeobject } from '../src/core/stage/theme';
import figures from '../src/dental/tooth/figures.json';
import { findChromium } from './chromium';

const { main, statusbar: deep, contentbackground2: pale, orange, accent, materialred: red, materialgreen: green } = themeobject;
const grey = '#8794A1';
const light = '#D5E9F7';

type Picture = { width: number; height?: number; body: string };
const svg = (width: number, height: number, body: string): Picture => ({
  width,
  height,
  body: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${body}</svg>`,
});
const at = (x: number, y: number, body: string, more = '') => `<g transform="translate(${x} ${y}) ${more}">${body}</g>`;
const text = (x: number, y: number, size: number, colour: string, words: string) =>
  `<text x="${x}" y="${y}" font-size="${size}" fill="${colour}" text-anchor="middle" font-weight="bold">${words}</text>`;

/** A leaf of a calendar with a word on it. */
const leaf = (word: string, colour: string, ground: string) =>
  svg(
    144,
    144,
    `<rect x="9" y="19" width="126" height="116" rx="18" fill="${ground}" stroke="${colour}" stroke-width="6"/>
     <path d="M9 55V37a18 18 0 0 1 18-18h90a18 18 0 0 1 18 18v18z" fill="${colour}"/>
     <path d="M42 8v24M102 8v24" stroke="${colour}" stroke-width="12" stroke-linecap="round"/>
     <path d="M42 12v16M102 12v16" stroke="white" stroke-width="4" stroke-linecap="round"/>
     ${text(72, 111, word.length > 3 ? 38 : 43, colour, word)}`,
  );
const days = ['Sen', 'Sel', 'Rab', 'Kam', 'Jum', 'Sab', 'Min'].flatMap((word, at): [string, Picture][] => [
  [`${at + 1}-on.png`, leaf(word, deep, pale)],
  [`${at + 1}-off.png`, leaf(word, grey, 'white')],
]);

/** The outlet cross in a square of this size. */
const cross = (size: number, colour: string) =>
  `<path fill="${colour}" d="M${size * 0.36} 0h${size * 0.28}v${size * 0.36}h${size * 0.36}v${size * 0.28}h${-size * 0.36}v${size * 0.36}h${-size * 0.28}v${-size * 0.36}h${-size * 0.36}v${-size * 0.28}h${size * 0.36}z"/>`;

const phone = (face: string) =>
  `<rect width="230" height="414" rx="30" fill="${deep}"/><rect x="16" y="37" width="198" height="333" rx="6" fill="${pale}"/>
   <rect x="86" y="14" width="58" height="9" rx="4.5" fill="${main}"/><circle cx="115" cy="392" r="11" fill="${pale}"/>${face}`;
const tooth = (turn: number) => `<rect x="-15" y="-88" width="30" height="50" rx="7" fill="${main}" transform="rotate(${turn})"/>`;
const gear = `${[0, 45, 90, 135, 180, 225, 270, 315].map(tooth).join('')}<circle r="64" fill="${main}"/><circle r="31" fill="${pale}"/>`;
const lines = [157, 120, 138].map((width, at) => `<rect y="${at * 28}" width="${width}" height="14" rx="7" fill="#B6EEFF"/>`).join('');
const cone = `<path d="M48 0h28l47 158H1z" fill="${orange}"/><path d="M34 46h56l11 37H23zM12 118h100l11 38H1z" fill="white"/><rect x="-18" y="156" width="161" height="21" rx="8" fill="#FF6F10"/>`;
const wrench = `<path d="M-18 0V-190a52 52 0 0 1-8-94v52l26 16 26-16v-52a52 52 0 0 1-8 94V0a18 18 0 0 1-36 0z" fill="${accent}"/><circle r="8" fill="white"/>`;
const ground = (width: number) => `<ellipse rx="${width / 2}" ry="25" fill="#E9E9E9"/>`;
const repairs =
  at(320, 449, ground(620)) +
  at(170, 12, phone(at(115, 161, gear) + at(37, 283, lines))) +
  at(37, 265, cone) +
  at(390, 354, wrench, 'rotate(28)');

const arrow = `<circle r="78" fill="${main}"/><path d="M0-42 40 0H16v40h-32V0h-24z" fill="white"/>`;
const spark = (x: number, y: number, size: number, colour: string) => at(x, y, cross(size, colour));
const update =
  at(320, 449, ground(460)) +
  at(205, 12, phone(at(115, 165, arrow) + at(37, 283, lines))) +
  spark(80, 120, 56, main) +
  spark(130, 270, 32, orange) +
  spark(500, 90, 36, orange) +
  spark(520, 230, 60, main);

const skin = '#F3C9A5';
const hair = '#4A3428';
/** A patient's head and shoulders in a circle. */
const person = (behind: string, front: string, shirt: string, child: boolean) => {
  const figure = `${behind}<path d="M-52 92a52 46 0 0 1 104 0z" fill="${shirt}"/><rect x="-11" y="22" width="22" height="34" rx="11" fill="${skin}"/>
    <circle r="32" fill="${skin}"/>${front}<circle cx="-11" cy="4" r="3.2" fill="${hair}"/><circle cx="11" cy="4" r="3.2" fill="${hair}"/>
    <path d="M-9 15q9 8 18 0" fill="none" stroke="${hair}" stroke-width="3" stroke-linecap="round"/>`;
  return svg(
    150,
    150,
    `<clipPath id="round"><circle cx="75" cy="75" r="75"/></clipPath>
     <g clip-path="url(#round)"><rect width="150" height="150" fill="${light}"/>${at(75, child ? 74 : 64, figure, child ? 'scale(0.88)' : '')}</g>`,
  );
};
const shortHair = `<path d="M-33 0a33 34 0 0 1 66 0q-8-16-20-17-26 4-46 17z" fill="${hair}"/>`;
const boyHair = `<path d="M-33-2a33 33 0 0 1 66 0q-33-22-66 0z" fill="${hair}"/><path d="M-4-32q4-14 16-12-8 4-6 14z" fill="${hair}"/>`;
const fringe = `<path d="M-33 2a33 34 0 0 1 66 0q-4-22-24-24-14 18-42 24z" fill="${hair}"/>`;
const longHair = `<path d="M-40 50V-4a40 40 0 0 1 80 0v54q-40 16-80 0z" fill="${hair}"/>`;
const tails = `<circle cx="-40" cy="8" r="15" fill="${hair}"/><circle cx="40" cy="8" r="15" fill="${hair}"/><circle cx="-32" cy="-2" r="5" fill="${red}"/><circle cx="32" cy="-2" r="5" fill="${red}"/>`;

/** Stands for the mark of a service that others own. */
const badge = (word: string, colour: string) => {
  const width = 40 + word.length * 25;
  return svg(
    width,
    84,
    `<rect x="3" y="3" width="${width - 6}" height="78" rx="16" fill="white" stroke="${colour}" stroke-width="4"/>${text(width / 2, 55, 36, colour, word)}`,
  );
};

/** In half the size of the figures, with lines that are still there on a phone's small teeth. */
const drawn = (body: string) => svg(147, 250, at(0, 0, `<g fill="white" stroke="#444" stroke-width="8">${body}</g>`, 'scale(0.5)'));
const untouched = (kind: 'front' | 'back') =>
  drawn([figures.crown, ...Object.values(figures[kind].surfaces)].map((points) => `<polygon points="${points}"/>`).join(''));
/** Stands where an adult has no milk teeth any more. */
const jawLine = (path: string) => drawn(`<path d="${path}" stroke="${grey}" stroke-width="8"/>`);

const pictures: Record<string, Picture> = {
  ...Object.fromEntries(days),
  'l-on.png': leaf('Libur', '#C62828', 'white'),
  'spectrum.png': {
    width: 96,
    body: `<div style="height:96px;background:radial-gradient(white,transparent 65%),conic-gradient(red,yellow,lime,cyan,blue,magenta,red)"></div>`,
  },
  'ravika1024.png': svg(1024, 1024, at(332, 170, cross(360, main)) + text(512, 790, 210, deep, 'Ravika')),
  // seen on blue and on white
  'launch_transparent.png': svg(140, 140, `<circle cx="70" cy="70" r="68" fill="${deep}"/>${at(32, 32, cross(76, 'white'))}`),
  'maintenance_crop.png': svg(640, 480, repairs),
  // a text stands over its upper part
  'maintenance.jpg': svg(1080, 1920, at(60, 860, repairs, 'scale(1.5)')),
  'updateimg.jpg': svg(960, 720, at(48, 38, update, 'scale(1.35)')),
  'l_dewasa.png': person('', shortHair, deep, false),
  'p_dewasa.png': person(longHair, fringe, '#B0467A', false),
  'l_anak.png': person('', boyHair, green, true),
  'p_anak.png': person(tails, fringe, orange, true),
  'gigidepan.png': untouched('front'),
  'gigibelakang.png': untouched('back'),
  'line_left.png': jawLine('M150 190V310M150 250H294'),
  'line_back.png': jawLine('M0 250H294'),
  'line_front.png': jawLine('M0 250H294'),
  'line_right.png': jawLine('M0 250H144M144 190V310'),
  'satusehat.png': badge('SATUSEHAT', '#0B7A75'),
  'bpjs.png': badge('BPJS Kesehatan', green),
  'qris.png': badge('QRIS', '#C62828'),
};

async function draw(names: string[]) {
  const font = fs.readFileSync(require.resolve('@expo-google-fonts/poppins/700Bold/Poppins_700Bold.ttf')).toString('base64');
  const browser = await chromium.launch({ executablePath: findChromium() });
  const page = await browser.newPage();
  for (const name of names) {
    const { width, height = width, body } = pictures[name]!;
    await page.setViewportSize({ width, height });
    await page.setContent(
      `<style>@font-face { font-family: Poppins; src: url(data:font/ttf;base64,${font}) } body { margin: 0; font-family: Poppins } svg { display: block }</style>${body}`,
    );
    await page.evaluate(() => document.fonts.ready);
    const file = path.join(__dirname, '../img', name);
    await page.screenshot({ path: file, ...(name.endsWith('.jpg') ? { quality: 85 } : { omitBackground: true }) });
  }
  await browser.close();
}

void draw(process.argv.length > 2 ? process.argv.slice(2) : Object.keys(pictures));
