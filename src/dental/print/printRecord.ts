import { pictureLink } from '#/core/cloud/pictures';
import { systemAlert } from '#/core/device/alert';
import { savePdf } from '#/core/device/pdf';
import { requestFilePermission } from '#/core/device/permissions';
import { s3KORAConfig } from '#/core/stage/config';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import type { DentalRecord } from '#/dental/record/fields';
import { dentalPictures, pictureKey } from '#/dental/record/pictures';
import { teeth } from '#/dental/tooth/teeth';

import { fileName, odontogramForm, type Pictures, templates } from './form';

const why = {
  title: 'Izinkan Akses Penyimpanan',
  message: 'Akses Penyimpanan Diperlukan Untuk Menyimpan File PDF.',
  buttonNeutral: 'Tanya Nanti',
  buttonNegative: 'Tidak',
  buttonPositive: 'Ya',
};

/** Nothing when there is no such picture, or nobody answers. */
const linkOf = (name: string) =>
  pictureLink(s3KORAConfig().config, dentalPictures.customPrefix.public + pictureKey(name)).catch(() => undefined);

/** Makes a PDF of the record, and tells where it lies. */
export async function printRecord(record: DentalRecord, warn: Alerts['warn']): Promise<void> {
  if (!(await requestFilePermission('WRITE', why))) return void systemAlert('', 'Print Gagal Karena Akses Ditolak');
  const blanks = await Promise.all(templates.map((name) => linkOf(`${name}.png`)));
  if (!blanks.every(Boolean)) return warn('Telah terjadi kesalahan. Silakan coba lagi.', { title: 'File PDF Gagal Tersimpan' });
  const drawn = teeth.filter(({ milk, drawing }) => record[drawing] && !(milk && record.rmjenisodonto === '1'));
  const links = await Promise.all(drawn.map(async ({ number, drawing }) => [number, await linkOf(record[drawing]!)] as const));
  const pictures = {
    drawings: Object.fromEntries(links),
    templates: Object.fromEntries(templates.map((name, at) => [name, blanks[at]])),
  } as Pictures;
  const lost = links.filter(([, link]) => !link).map(([number]) => number);
  const missing = lost.length ? `Gambar gigi ${lost.join(', ')} tidak dapat dimuat.` : '';
  try {
    const path = await savePdf(odontogramForm(record, pictures), `${fileName(record)}.pdf`, 'Ravika');
    if (path) warn([`File PDF Telah Tersimpan di: ${path}`, missing].join('\n').trim(), { title: 'File PDF Tersimpan' });
    else if (missing) warn(missing);
  } catch (error) {
    console.log('printing a record:', (error as Error).message);
    warn('Pastikan anda telah memberi akses penyimpanan pada aplikasi ini!', { title: 'File PDF Gagal Tersimpan' });
  }
}
