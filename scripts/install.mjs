import { spawnSync } from 'node:child_process';
import fs from 'node:fs';

/** Installs the packages when they are missing or older than the lock file. */
export function installPackages() {
  const date = (file) => (fs.existsSync(file) ? fs.statSync(file).mtimeMs : 0);
  if (date('node_modules/.package-lock.json') >= date('package-lock.json')) return;
  console.log('Installing packages ...');
  // the lock file is followed to the letter, so that everybody has the same versions
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { stdio: 'inherit', shell: process.platform === 'win32' });
  if (status) process.exit(status);
  const now = new Date();
  fs.utimesSync('node_modules/.package-lock.json', now, now);
}

/** Expo commands run without asking anything and without a network. */
export const quietExpo = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
