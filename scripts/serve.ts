/** The development back office with the built app, or with the one that the bundler at BUNDLER builds: npx tsx scripts/serve.ts [port] */
import { spawn } from 'node:child_process';
import path from 'node:path';

import { Office } from '@backoffice/server/office';
import { booksAt } from '@backoffice/world/outlets';
import { tenants, type User, users } from '@backoffice/world/people';

const cards: Record<string, string> = { '12': 'PBF', dokter: 'Praktik Mandiri' };

/** Where there is no browser to open, the printed address does. */
function openBrowser(url: string): void {
  const command = { darwin: 'open', win32: 'explorer' }[process.platform as string] ?? 'xdg-open';
  spawn(command, [url], { stdio: 'ignore', detached: true })
    .on('error', () => undefined)
    .unref();
}

const port = Number(process.argv[2] ?? process.env.PORT ?? 3100);
const bundler = Number(process.env.BUNDLER);

async function serve() {
  const office = new Office(bundler ? { bundler } : { web: path.join(__dirname, '../dist') });
  const url = await office.start(port);
  console.log(`\nRavika: ${url}\n\nAccounts (password "rahasia"):`);
  if (process.stdout.isTTY && !bundler) openBrowser(url);
  const kind = ({ tenant, gr_id, active }: User) => [tenant.affid, gr_id, active].join();
  const oneOfEachKind = users(office.world).filter((user, at, all) => all.findIndex((one) => kind(one) === kind(user)) === at);
  console.table(
    oneOfEachKind.map(({ tenant, username, name, active }) => ({
      card: cards[tenant.domain] ?? cards[tenant.app_jenis] ?? 'Apotek / Klinik',
      domain: tenant === tenants(office.world).doctor ? '' : tenant.domain,
      user: username,
      name: active ? name : `${name} (disabled)`,
    })),
  );
  // the first look makes the year that lies in them: while the browser opens, nobody waits for it
  setImmediate(() => booksAt(office.world, '101'));
}

serve().catch((error: NodeJS.ErrnoException) => {
  console.error(error.code === 'EADDRINUSE' ? `Port ${port} is taken. Another one: PORT=${port + 1} npm start` : error);
  process.exit(1);
});
