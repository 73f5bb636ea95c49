import dayjs from 'dayjs';

type SavedFile = { name: string; type: string; data: string };

const base64 = /^[\w+/-]*={0,2}$/;

/** The name, type and content of a file that a page handed over as a data URL; no content when that isn't Base64. */
export function savedFile(dataUrl: string): Omit<SavedFile, 'data'> & { data?: string } {
  const [header = '', content] = dataUrl.split(';base64,');
  const given = (header.split('filename=')[1] ?? '').replace(/^.*[/\\]/, '');
  const dated = `file_${dayjs().locale('en').format('DD_MMM_YY')}.pdf`;
  const data = content?.replace(/\s/g, '');
  return {
    name: ['', '.', '..', 'generated.pdf'].includes(given) ? dated : given,
    type: /^data:([^;,]+)/.exec(header)?.[1] ?? 'application/octet-stream',
    data: data !== undefined && base64.test(data) ? data.replaceAll('-', '+').replaceAll('_', '/') : undefined,
  };
}
