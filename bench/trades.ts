import { spawn } from 'node:child_process';

import type { Bench } from './run';

const rounds = process.env.ROUNDS || '1000';

/** How often each trade's careless user lost something, found it twice, or was told something wrong: bench/careless/README.md. */
export async function measure({ report }: Bench) {
  const jest = spawn('npx', ['jest', '--selectProjects', 'careless'], { env: { ...process.env, ROUNDS: rounds } });
  let said = '';
  jest.stderr.on('data', (data) => (said += data));
  await new Promise((done) => jest.on('close', done));
  for (const [, name = '', count, found = '{}'] of said.matchAll(/^(.+): (\d+) rounds, (\{.*\})$/gm)) {
    const { lost, doubled, misreported } = JSON.parse(found) as Record<string, number>;
    report(name, `${lost} lost, ${doubled} doubled, ${misreported} misreported`, `${count} rounds`);
  }
  if (!said.includes('\nTests: ')) throw new Error(`the trades didn't run: ${said.slice(-2000)}`);
}
