import { readDay, tglDashNoSpace } from '#/core/format/dates';
import { escapeHtml } from '#/core/format/text';
import type { DentalRecord } from '#/dental/record/fields';
import { rows, type Tooth } from '#/dental/tooth/teeth';
import { shown } from '#/dental/visits/period';

/** The pictures of the printed form: one for each drawn tooth, and the templates. */
export type Pictures = { drawings: Partial<Record<string, string>>; templates: Record<Template, string> };
export const templates = ['gigidepan', 'gigibelakang', 'line_left', 'line_right', 'line_front', 'line_back'] as const;
type Template = (typeof templates)[number];

const escape = (text: string | null) => escapeHtml(text ?? '');

/** The record as an odontogram form on one page. */
export function odontogramForm(record: DentalRecord, { drawings, templates: blanks }: Pictures): string {
  const adult = record.rmjenisodonto === '1';
  const picture = (link: string) => `<img src="${escape(link)}">`;
  const toothPicture = ({ number, drawing, kind, milk }: Tooth) => {
    if (milk && adult) return picture(blanks[kind === 'front' ? 'line_front' : 'line_back']);
    if (!record[drawing]) return picture(blanks[kind === 'front' ? 'gigidepan' : 'gigibelakang']);
    // a tooth whose drawing can't be had doesn't look like a healthy one
    return drawings[number] ? picture(drawings[number]) : '<span class="lost">?</span>';
  };
  const chart = rows.map((row, at) => {
    const cells = row.map((tooth) => {
      const parts = [tooth.number, toothPicture(tooth)];
      return `<td>${(at < 2 ? parts : parts.reverse()).join('<br>')}</td>`;
    });
    if (row[0]!.milk && adult) {
      const [left, right] = [blanks.line_left, blanks.line_right].map((link) => `<td class="end end${at}">${picture(link)}</td>`);
      cells.unshift(left!);
      cells.push(right!);
    }
    return `<table class="chart"><tr>${cells.join('')}</tr></table>`;
  });

  const milkNumber = (partner: string) => `<span class="${adult ? 'struck' : ''}">[${partner}]</span>`;
  const conditions = (row: Tooth[], outermostFirst: boolean) => {
    const places = row.slice(0, 8).map((right, at) => {
      const left = row[15 - at]!;
      const [rightLabel, leftLabel] = [right, left].map(({ number, partner }) => [number, ...(partner ? [milkNumber(partner)] : [])]);
      return `<tr><th>${rightLabel!.join(' ')}</th><td>${escape(record[right.condition]!)}</td>
        <td>${escape(record[left.condition]!)}</td><th>${leftLabel!.reverse().join(' ')}</th></tr>`;
    });
    return `<table class="conditions">${(outermostFirst ? places : places.reverse()).join('')}</table>`;
  };
  const fact = (label: string, value: string | null) => `<td>${label}</td><td>:</td><td><b>${escape(value)}</b></td>`;
  const birth = tglDashNoSpace(readDay(record.pastgllahir)) || record.pastgllahir;
  const day = readDay(record.kuntgl);

  return `<!doctype html><html><head><meta charset="utf-8"><title>${escape(fileName(record))}</title><style>${style}</style></head><body>
    <h1>FORMULIR PEMERIKSAAN ODONTOGRAM (${adult ? 'DEWASA' : 'ANAK'})</h1>
    <table class="patient">
      <tr>${fact('NAMA LENGKAP', record.pasnama)}${fact('JENIS KELAMIN', record.pasjk)}</tr>
      <tr>${fact('NIK/No.KTP', record.pasnoktp)}${fact('TTL', birth)}</tr>
    </table>
    <hr>
    ${conditions(rows[0]!, false)}
    ${chart.join('')}
    ${conditions(rows[3]!, true)}
    <table class="signature">
      <tr><th>DIPERIKSA OLEH</th><th>TANGGAL PEMERIKSAAN</th><th>TANDA TANGAN PEMERIKSA</th></tr>
      <tr><td>${escape(record.doknama)}</td><td>${escape(day ? shown(day) : record.kuntgl)}</td><td>${'.'.repeat(23)}</td></tr>
    </table>
  </body></html>`;
}

/** What no file's name may hold becomes "_". */
export const fileName = ({ kunnomer }: DentalRecord) => `RMG_${(kunnomer ?? '').replace(/[\s/\\:*?"<>|]/g, '_')}`;

const style = `
  @page { size: A4; margin: 10mm 12mm }
  body { margin: 0; font: 10px sans-serif; color: black }
  h1 { margin: 0 0 8px; font-size: 14px; text-align: center }
  hr { margin: 6px 0; border: 0; border-top: 3px solid black }
  table { width: 100%; border-collapse: collapse }
  .conditions { margin: 6px 0; table-layout: fixed }
  .conditions th, .conditions td { height: 14px; padding: 0 4px; border: 1px solid black; overflow-wrap: anywhere }
  .conditions th { width: 56px }
  .chart { width: auto; margin: 0 auto; text-align: center }
  .chart td { padding: 0 }
  .chart img { height: 54pt }
  .end { vertical-align: bottom }
  .end2 { vertical-align: top }
  .lost { display: inline-block; width: 30pt; font: 24pt/54pt sans-serif; border: 1px dashed black }
  .struck { position: relative; display: inline-block }
  .struck::after { content: ''; position: absolute; left: -2px; right: -2px; top: 50%; border-top: 1px solid black; transform: rotate(-29deg) }
  .signature { margin-top: 14px; table-layout: fixed; text-align: center }
  .signature td { padding-top: 24px }`;
