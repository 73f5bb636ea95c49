import { spawnSync } from 'node:child_process';
import fs from 'node:fs';

const installed = 'node_modules/.installed-lock.json';

/** Installs the packages when the lock file isn't the one that they were installed from. */
export function installPackages() {
  const lock = fs.readFileSync('package-lock.json', 'utf8');
  if (fs.existsSync(installed) && fs.readFileSync(installed, 'utf8') === lock) return;
  console.log('Installing packages ...');
  // both follow the lock file, so that everybody has the same versions; the first begins from nothing, the second changes what differs
  const command = fs.existsSync('node_modules') ? 'install' : 'ci';
  const { status } = spawnSync('npm', [command, '--no-audit', '--no-fund', '--loglevel=error'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  });
  if (status) process.exit(status);
  fs.rmSync(installed, { force: true });
  fs.writeFileSync(installed, lock);
}

/** Expo commands run without asking anything and without a network. */
export const quietExpo = { ...process.env, EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
