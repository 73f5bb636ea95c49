/** npm start: the app in a browser, on a back office of its own. */
import { spawnSync } from 'node:child_process';

import { installPackages, quietExpo } from './install.mjs';

installPackages();
const run = (command, env = process.env) => {
  const { status } = spawnSync(command, { stdio: 'inherit', shell: true, env });
  if (status) process.exit(status);
};
run('npx tsx scripts/schema.ts');
console.log('Building the app ...');
run('npx expo export -p web --output-dir dist', { ...quietExpo, STAGE: 'local' });
run('npx tsx scripts/serve.ts');
