import fs from 'node:fs';
import path from 'node:path';

/** The Chromium or Chrome that is on this machine, if there is one. */
export function findChromium(): string | undefined {
  const folders: string[] = (process.env.PATH ?? '').split(path.delimiter);
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
  return names.flatMap((name) => folders.map((folder) => path.join(folder, name))).find((file) => fs.existsSync(file));
}
