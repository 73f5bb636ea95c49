/** The web build's first scripts stay small: a heavy import, or a second import() in the app, makes every start slower. */
import fs from 'node:fs';

const limit = 750;
const page = fs.readFileSync('dist/index.html', 'utf8');
const files = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, file]) => `dist${file}`);
const size = Math.round(files.reduce((sum, file) => sum + fs.statSync(file).size, 0) / 1000);
console.log(`${size} KB before the first screen, ${limit} allowed:\n${files.join('\n')}`);
process.exit(files.length > 0 && size <= limit ? 0 : 1);
