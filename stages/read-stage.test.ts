import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';

import { readStage } from './read-stage';

const local = readStage('local');
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'stages-'));
const write = (stage: string, settings: object) => fs.writeFileSync(path.join(folder, `${stage}.json`), JSON.stringify(settings));
write('local', local);
const production = { ...local, stage: 'master', GET_GRAPH_PASRO_SERVER: 'http://chat.test' };

test.each([
  ['an unknown stage', 'production', undefined, /Unknown build stage "production"/],
  ['a stage without a file', 'db57', undefined, /stages\/db57\.json/],
  [
    'a missing key',
    'master',
    { ...local, stage: 'master', branch: { ...local.branch, serverUrl: undefined } },
    /"branch\.serverUrl" is missing/,
  ],
  ['a misspelt key', 'master', { ...local, stage: 'master', APIKEYGMPA: 'x' }, /unknown key "APIKEYGMPA"/],
  ['a value of another kind', 'master', { ...local, stage: 'master', BITESHIP_KEY: 1 }, /"BITESHIP_KEY" must be a text/],
  ["another stage's file", 'master', local, /"stage" must be "master"/],
  [
    'a plain address in production',
    'master',
    { ...production, branch: { ...production.branch, serverUrl: 'http://x.test/' } },
    /"branch\.serverUrl" must be a secure address/,
  ],
  ['production without the release key', 'master', production, /ANDROID_KEYSTORE/],
])('%s stops the build with its name', (_, stage, settings, message) => {
  if (settings) write(stage, settings);
  expect(() => readStage(stage, folder)).toThrow(message);
});

test('a stage may have no storage for a purpose', () => {
  write('develop', { ...local, stage: 'develop', s3MartConfig: { folder: 'local', config: {} } });
  expect(readStage('develop', folder).s3MartConfig).toEqual({ folder: 'local', config: {} });
});
