import { growth } from '@backoffice/dashboards/medicine';
import type { Books, Visit } from '@backoffice/world/books';
import { papersOf, type Span, sumOf } from '@backoffice/world/facts';
import { sevenSpans } from '@backoffice/world/report';

const diagnoses: Record<string, string> = {
  J00: 'Nasofaringitis akut',
  I10: 'Hipertensi esensial',
  K29: 'Gastritis',
  E11: 'Diabetes melitus tipe 2',
  R50: 'Demam',
};

type Seen = Readonly<Visit> & { at: string };
const within = ({ at }: Seen, [from, to]: Span) => at >= from && at <= to;

/** One point a period; the last one is the current. */
const points = (amounts: number[], more: (change: number) => object = () => ({})) =>
  amounts.map((y, at) => {
    const change = growth(amounts[at - 1] ?? 0, y);
    return { y, persen: `${Math.round(change)}%`, ...more(change) };
  });

/** The most frequent ones first. */
function ranked(texts: string[]): [string, number][] {
  const counts = new Map<string, number>();
  for (const text of texts) counts.set(text, (counts.get(text) ?? 0) + 1);
  return [...counts].sort(([, one], [, other]) => other - one);
}

export function homeFigures(books: Books, periode: number, today: string) {
  const spans = sevenSpans(periode, today);
  const seen = [...books.visits.values()].filter((visit): visit is Seen => visit.at !== undefined && visit.status !== 'missed');
  const first = new Map<number, string>();
  for (const { pasid, at } of seen) if (at < (first.get(pasid) ?? '9')) first.set(pasid, at);
  const isNew = ({ pasid, at }: Seen) => first.get(pasid) === at;
  const visits = (counts: (visit: Seen) => boolean = () => true) =>
    points(spans.map((span) => seen.filter((visit) => within(visit, span) && counts(visit)).length));

  const patients = [...books.customers.values()].filter(({ active }) => active);
  const [men, women] = [true, false].map((male) => patients.filter(({ pasjk }) => (pasjk === 'Laki-laki') === male).length);
  const now = seen.filter((visit) => within(visit, spans[6]!));
  const most = ranked(now.flatMap(({ icd }) => icd ?? []));
  const [top = 'J00'] = most[0] ?? [];
  return {
    data: {
      newPatientVisit: ['Kunjungan Pasien Baru', ...visits(isNew)],
      oldPatientVisit: ['Kunjungan Pasien Lama', ...visits((visit) => !isNew(visit))],
      totalPatientVisit: ['Total Kunjungan Pasien', ...visits()],
      totalPatient: [
        'Total Pasien',
        { titleTextLeft: 'Laki-laki', titleTextRight: men, prefix: '' },
        { titleTextLeft: 'Perempuan', titleTextRight: women, prefix: '' },
      ],
      genderPatient: [
        'Jenis Kelamin Pasien',
        { title: 'Laki-laki', number: men, color: '#3498DB', marker: `${men} pasien` },
        { title: 'Perempuan', number: women, color: '#C2185B', marker: `${women} pasien` },
      ],
      mostDiagnosesLst: [
        'Diagnosa Terbanyak',
        ...most.slice(0, 5).map(([icd, count]) => ({ titleTextLeft: `${icd} ${diagnoses[icd]}`, titleTextRight: count, prefix: '' })),
      ],
      mostDiagnosesBar: [`Diagnosa ${top} ${diagnoses[top]}`, ...visits(({ icd }) => icd === top)],
    },
    statistics: [
      ['newPatientVisit', 'StatisticMainMenu'],
      ['oldPatientVisit', 'StatisticMainMenu'],
      ['totalPatientVisit', 'StatisticMainMenu'],
      ['totalPatient', 'StatisticListMainMenu'],
      ['mostDiagnosesLst', 'StatisticListMainMenu'],
    ],
    grafiks: [
      ['totalPatientVisit', 'BarGrafik'],
      ['genderPatient', 'PieChart'],
      ['mostDiagnosesBar', 'BarGrafik'],
    ],
  };
}

const direction = (change: number) => (change > 0 ? ['green', 'arrow-up'] : change < 0 ? ['red', 'arrow-down'] : ['grey', 'arrows-alt-h']);

export function incomeFigures(books: Books, periode: number, today: string) {
  const spans = sevenSpans(periode, today);
  const sales = spans.map((span) => papersOf(books, ['sale'], span));
  const coloured = (change: number) => {
    const [warna, name] = direction(change);
    return { warna, icon: { name } };
  };
  const fees = new Map<string, number>();
  for (const { lines } of sales[6]!)
    for (const { obatid, total } of lines) {
      const { obatnama, obatjenis } = books.items.get(obatid)!;
      if (obatjenis === 'JASA') fees.set(obatnama, (fees.get(obatnama) ?? 0) + total);
    }
  const best = [...fees].sort(([, one], [, other]) => other - one).slice(0, 5);
  return {
    data: {
      totalIncome: [
        'Total Pendapatan',
        ...points(
          sales.map((papers) => sumOf(papers, ({ total }) => total)),
          coloured,
        ),
      ],
      bestSellingExamFee: [
        'Biaya Pemeriksaan Terlaris',
        ...best.map(([titleTextLeft, titleTextRight]) => ({ titleTextLeft, titleTextRight })),
      ],
    },
    statistics: [
      ['totalIncome', 'StatisticMainMenu'],
      ['bestSellingExamFee', 'StatisticListMainMenu'],
    ],
    grafiks: [['totalIncome', 'BarGrafik']],
  };
}
