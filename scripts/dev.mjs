/** npm run dev: the app in a browser and on phones, both it and its back office follow the source while it is changed. */
import { spawn } from 'node:child_process';

import { installPackages, quietExpo } from './install.mjs';

installPackages();
const bundler = '8081';
// a continuous integration's bundler doesn't watch the source
const { CI: _, ...env } = { ...quietExpo, STAGE: 'local', BUNDLER: bundler };
const run = (command, stdin = 'ignore') => spawn(command, { stdio: [stdin, 'inherit', 'inherit'], shell: true, env });
const watch = 'npx tsx watch --clear-screen=false --include "backoffice/**/*.graphql"';
const parts = [run(`${watch} scripts/schema.ts`), run(`${watch} scripts/serve.ts`), run(`npx expo start --port ${bundler}`, 'inherit')];
// one doesn't go on without the others
for (const part of parts) part.on('exit', () => parts.forEach((one) => one.kill()));
