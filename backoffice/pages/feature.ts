import fs from 'node:fs';
import path from 'node:path';

import { type Feature, type Handler, Reply } from '@backoffice/server/contract';
import { tenants } from '@backoffice/world/people';

import { medicinePicture, pictureNamed } from './draw';

const template = fs.readFileSync(path.join(__dirname, 'page.html'), 'utf8');

const titles: Record<string, string> = {
  'hapus-akun': 'Hapus Akun',
  'penolakan-obat': 'Penolakan Obat',
  'pbf-sys-dashboard': 'Dashboard',
  'kpi/dashboard': 'Dashboard KPI',
  'prd-tra-pemeriksaan-pasien': 'Pemeriksaan Pasien',
};

/** prd-mas-data-diagnosa/8 is the page "Data Diagnosa". */
function titleOf(address: string): string {
  const known = Object.keys(titles).find((start) => address.startsWith(start));
  if (known) return titles[known]!;
  const words =
    address
      .split('/')
      .filter((part) => /[a-z]{3}/.test(part))
      .at(-1) ?? 'beranda';
  return words
    .replace(/^((prd|pbf|mob|ap|mas|tra|lap|sales)-)+/, '')
    .replace(/(^|-)(\w)/g, (_, dash, letter) => `${dash && ' '}${letter.toUpperCase()}`);
}

const page: Handler = ({ params, query, world }) => {
  // some pages are told only whose they are
  const outlet = Object.values(tenants(world)).find(({ affid }) => affid === query.a);
  const html = template.replaceAll('{title}', titleOf(params.rest ?? '')).replace('{outlet}', outlet?.name ?? 'Belum ada yang masuk.');
  return new Reply(200, html, { 'content-type': 'text/html; charset=utf-8' });
};

const picture: Handler = ({ params }) => new Reply(200, pictureNamed(params.rest ?? ''), { 'content-type': 'image/png' });

export default {
  routes: {
    'GET pages/staff/*': page,
    'GET pages/doctor/*': page,
    'GET pages/wholesaler/*': page,
    'GET app/foto/*': picture,
    'GET patient/foto/*': picture,
    'GET app/foto-obat/:appid/:name': ({ params }) => new Reply(200, medicinePicture(params.name ?? ''), { 'content-type': 'image/png' }),
  },
} satisfies Feature;
