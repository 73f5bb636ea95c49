/** npm test: everything that must hold, with a last line `N passed, N failed`. */
import { spawn, spawnSync } from 'node:child_process';
import fs from 'node:fs';

import { installPackages, quietExpo } from './install.mjs';

installPackages();
fs.rmSync('test-results', { recursive: true, force: true });
fs.mkdirSync('test-results', { recursive: true });

let passed = 0;
let failed = 0;

/** Runs a command; its output is shown only when it fails. `count` reads how many tests it ran. */
function check(name, command, { count, env = {} } = {}) {
  const started = Date.now();
  return new Promise((done) => {
    const child = spawn(command, { shell: true, env: { ...quietExpo, STAGE: 'local', ...env } });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) stream.on('data', (data) => (output += data));
    child.on('close', (code) => {
      const tests = count?.();
      const broken = Math.max(tests?.failed ?? 0, code ? 1 : 0);
      passed += tests ? tests.passed : code ? 0 : 1;
      failed += broken;
      console.log(
        `${broken ? 'FAILED' : 'ok    '} ${name} (${Math.round((Date.now() - started) / 1000)} s${tests ? `, ${tests.passed} tests` : ''})`,
      );
      if (broken) console.log(output.slice(-20_000));
      else if (tests?.flaky?.length) console.log(`passed at the second try:\n  ${tests.flaky.join('\n  ')}`);
      done(!broken);
    });
  });
}

const report = (file, read) => () => {
  try {
    return read(JSON.parse(fs.readFileSync(file, 'utf8')));
  } catch {
    return { passed: 0, failed: 1 };
  }
};

/** A test that needed a second try, and what had gone wrong at the first. */
const stumbled = (name, reason = '') => `${name}\n    ${reason.split('\n').slice(0, 12).join('\n    ')}`;

const specsOf = ({ specs, suites = [] }) => [...specs, ...suites.flatMap(specsOf)];

/** The browser for the flows: the one that is there, Debian's where that can be installed, else the test runner's own. */
function browserInstall() {
  const found =
    spawnSync('npx tsx -e "import { findChromium } from \'./scripts/chromium\'; process.exit(findChromium() ? 0 : 1)"', { shell: true })
      .status === 0;
  if (found) return 'node -e ""';
  const root = process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0;
  return root ? 'apt-get update && DEBIAN_FRONTEND=noninteractive apt-get install -y chromium' : 'npx playwright install chromium';
}

await check('schema', 'npx tsx scripts/schema.ts');
const [web, browser] = await Promise.all([
  check('web build', 'npx expo export -p web --output-dir dist && node scripts/first-scripts.mjs'),
  check('browser', browserInstall()),
  check('types', 'npx tsc --noEmit'),
  check('types on the phone', 'npx tsc --noEmit -p src'),
  check('format', 'npx prettier --check .'),
  check('lint', 'npx eslint . --max-warnings 0'),
  check('imports', 'npx depcruise src'),
]);
await Promise.all([
  check('unit tests', 'npx jest --json --outputFile=test-results/unit.json --maxWorkers=4', {
    count: report('test-results/unit.json', (unit) => ({
      passed: unit.numPassedTests,
      failed: unit.numFailedTests + unit.numRuntimeErrorTestSuites,
      flaky: unit.testResults.flatMap((file) =>
        file.assertionResults
          .filter((test) => test.status === 'passed' && test.invocations > 1)
          .map((test) => stumbled(test.fullName, test.retryReasons?.[0])),
      ),
    })),
  }),
  check('Android bundle', 'npx expo export -p android --output-dir build/android').then(() =>
    check('Android project', 'npx expo prebuild -p android --clean --no-install && node scripts/android-project.mjs'),
  ),
]);
if (web && browser) {
  await check('flows', 'npx playwright test', {
    count: report('test-results/flows.json', ({ stats, suites }) => ({
      passed: stats.expected + stats.flaky,
      failed: stats.unexpected,
      flaky: suites
        .flatMap(specsOf)
        .flatMap(({ title, tests }) =>
          tests.filter((test) => test.status === 'flaky').map(({ results }) => stumbled(title, results[0].error?.message)),
        ),
    })),
  });
} else failed += 1;

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
