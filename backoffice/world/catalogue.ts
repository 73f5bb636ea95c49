import type { Item, Unit } from './items';

type Pack = [name: string, size: number];

const soids: Record<string, number> = {};
const soidOf = (name: string) => (soids[name] ??= Object.keys(soids).length + 1);

const roundTo = (step: number, price: number) => Math.ceil(price / step) * step;

let nextId = 0;

/** Prices follow from the price of the smallest unit: bigger packs are a little cheaper, members and resellers pay less. */
function units(obatid: number, barcode: string, basePrice: number, packs: Pack[], sold: number, discount = 0): Unit[] {
  return packs.map(([sonama, size], at) => {
    const price = roundTo(size === 1 ? 50 : 100, basePrice * size * (1 - at * 0.02));
    return {
      sodid: obatid * 10 + at,
      hrgid: obatid * 10 + at,
      soid: soidOf(sonama),
      sonama,
      sodbarcode: barcode && `${barcode}${at || ''}`,
      sodhasilkonversi: size,
      sodurut: at >= sold ? at - sold + 1 : packs.length - at,
      hrgbeli: Math.round(price * 0.75),
      hrgjual: [price, roundTo(50, price * 0.95), roundTo(50, price * 0.9)],
      hrgdiskon: [discount, discount, discount],
    };
  });
}

const classes: Record<string, string> = {
  Vitamin: 'Obat Bebas',
  Analgesik: 'Obat Bebas',
  Lambung: 'Obat Bebas',
  Batuk: 'Obat Bebas Terbatas',
  Alergi: 'Obat Bebas Terbatas',
  'Alat Kesehatan': 'Alat Kesehatan',
  Layanan: 'Jasa',
  Pemeriksaan: 'Jasa',
};

type Fields = Pick<Item, 'obatnama' | 'katonama' | 'pabnama'> & {
  price: number;
  packs: Pack[];
  sold?: number;
  discount?: number;
  code?: string;
  kind?: Item['obatjenis'];
};

function item({ price, packs, sold = 0, discount, code, kind = 'NON KONSINYASI', ...names }: Fields): Item {
  const obatid = ++nextId;
  const barcode = kind === 'JASA' ? '' : `8991234${String(obatid).padStart(6, '0')}`;
  const all = units(obatid, barcode, price, packs, sold, discount);
  return {
    ...names,
    obatid,
    obatjenis: kind,
    obatkode: code ?? `OBT${String(obatid).padStart(5, '0')}`,
    barcode,
    golonama: classes[names.katonama] ?? 'Obat Keras',
    obatkandungan: kind === 'JASA' ? '' : names.obatnama.replace(/ \(.*/, ''),
    obatstatus: 1,
    obatfoto: code && kind !== 'JASA' ? code.toLowerCase() : '',
    lokid: (obatid % 12) + 1,
    loknama: `Rak ${String.fromCharCode(65 + (obatid % 12))}`,
    units: all,
    sold: all[sold]!,
  };
}

const tablet: Pack[] = [
  ['Tablet', 1],
  ['Strip', 10],
  ['Box', 100],
];
const kapsul: Pack[] = [
  ['Kapsul', 1],
  ['Strip', 10],
  ['Box', 100],
];
const botol: Pack[] = [
  ['Botol', 1],
  ['Dus', 12],
];
const tube: Pack[] = [
  ['Tube', 1],
  ['Dus', 20],
];

/** What tests and people try first; stock 300 base units in the main warehouse. */
const known = (): Item[] => [
  item({
    obatnama: 'Paracetamol 500 mg',
    katonama: 'Analgesik',
    pabnama: 'Nusa Farma',
    price: 500,
    packs: tablet,
    sold: 1,
    code: 'PCT500',
  }),
  item({
    obatnama: 'Amoxicillin 500 mg',
    katonama: 'Antibiotik',
    pabnama: 'Nusa Farma',
    price: 900,
    packs: kapsul,
    sold: 1,
    code: 'AMX500',
  }),
  item({ obatnama: 'Paracetamol Sirup 60 ml', katonama: 'Analgesik', pabnama: 'Medika Jaya', price: 12500, packs: botol, code: 'PCTSIR' }),
  item({
    obatnama: 'Vitamin C 500 mg',
    katonama: 'Vitamin',
    pabnama: 'Sehat Alami',
    price: 1500,
    packs: tablet,
    sold: 1,
    discount: 10,
    code: 'VITC500',
  }),
  item({ obatnama: 'Antasida DOEN', katonama: 'Lambung', pabnama: 'Medika Jaya', price: 400, packs: tablet, sold: 1, code: 'ANTDOEN' }),
  item({ obatnama: 'Salep Kulit 10 g', katonama: 'Kulit', pabnama: 'Medika Jaya', price: 17500, packs: tube, code: 'SLPKLT' }),
  item({
    obatnama: 'Masker Medis 3 Lapis',
    katonama: 'Alat Kesehatan',
    pabnama: 'Bina Husada',
    price: 1000,
    packs: [
      ['Lembar', 1],
      ['Box', 50],
    ],
    kind: 'KONSINYASI',
    code: 'MSK3PLY',
  }),
  item({ obatnama: 'Cek Gula Darah', katonama: 'Layanan', pabnama: '', price: 25000, packs: [['Kali', 1]], kind: 'JASA', code: 'JSGULA' }),
  item({
    obatnama: 'Cek Tekanan Darah',
    katonama: 'Layanan',
    pabnama: '',
    price: 10000,
    packs: [['Kali', 1]],
    kind: 'JASA',
    code: 'JSTENSI',
  }),
  item({ obatnama: 'Cek Asam Urat', katonama: 'Layanan', pabnama: '', price: 20000, packs: [['Kali', 1]], kind: 'JASA', code: 'JSURAT' }),
];

const substances: [name: string, kind: string, price: number, forms: ('tablet' | 'kapsul' | 'sirup' | 'krim')[], strengths: string[]][] = [
  ['Acyclovir', 'Antivirus', 800, ['tablet', 'krim'], ['200 mg', '400 mg']],
  ['Allopurinol', 'Asam Urat', 400, ['tablet'], ['100 mg', '300 mg']],
  ['Ambroxol', 'Batuk', 450, ['tablet', 'sirup'], ['30 mg']],
  ['Amlodipine', 'Jantung', 600, ['tablet'], ['5 mg', '10 mg']],
  ['Asam Mefenamat', 'Analgesik', 500, ['tablet', 'kapsul'], ['250 mg', '500 mg']],
  ['Atorvastatin', 'Kolesterol', 1800, ['tablet'], ['10 mg', '20 mg', '40 mg']],
  ['Azithromycin', 'Antibiotik', 4500, ['tablet', 'sirup'], ['250 mg', '500 mg']],
  ['Betamethasone', 'Kulit', 9000, ['krim'], ['5 g', '10 g']],
  ['Bisoprolol', 'Jantung', 1200, ['tablet'], ['2,5 mg', '5 mg']],
  ['Bromhexine', 'Batuk', 350, ['tablet', 'sirup'], ['8 mg']],
  ['Candesartan', 'Jantung', 1900, ['tablet'], ['8 mg', '16 mg']],
  ['Captopril', 'Jantung', 300, ['tablet'], ['12,5 mg', '25 mg', '50 mg']],
  ['Cefadroxil', 'Antibiotik', 1700, ['kapsul', 'sirup'], ['250 mg', '500 mg']],
  ['Cefixime', 'Antibiotik', 3200, ['kapsul', 'sirup'], ['100 mg', '200 mg']],
  ['Cetirizine', 'Alergi', 500, ['tablet', 'sirup'], ['10 mg']],
  ['Chlorpheniramine', 'Alergi', 150, ['tablet'], ['4 mg']],
  ['Ciprofloxacin', 'Antibiotik', 900, ['tablet'], ['250 mg', '500 mg']],
  ['Clindamycin', 'Antibiotik', 1500, ['kapsul'], ['150 mg', '300 mg']],
  ['Clopidogrel', 'Jantung', 3500, ['tablet'], ['75 mg']],
  ['Dexamethasone', 'Hormon', 250, ['tablet'], ['0,5 mg', '0,75 mg']],
  ['Diclofenac', 'Analgesik', 500, ['tablet', 'krim'], ['25 mg', '50 mg']],
  ['Domperidone', 'Lambung', 500, ['tablet', 'sirup'], ['10 mg']],
  ['Doxycycline', 'Antibiotik', 700, ['kapsul'], ['100 mg']],
  ['Erythromycin', 'Antibiotik', 1300, ['kapsul', 'sirup'], ['250 mg', '500 mg']],
  ['Famotidine', 'Lambung', 500, ['tablet'], ['20 mg', '40 mg']],
  ['Furosemide', 'Jantung', 300, ['tablet'], ['40 mg']],
  ['Glibenclamide', 'Diabetes', 250, ['tablet'], ['2,5 mg', '5 mg']],
  ['Glimepiride', 'Diabetes', 900, ['tablet'], ['1 mg', '2 mg', '4 mg']],
  ['Ibuprofen', 'Analgesik', 450, ['tablet', 'sirup'], ['200 mg', '400 mg']],
  ['Ketoconazole', 'Jamur', 900, ['tablet', 'krim'], ['200 mg']],
  ['Lansoprazole', 'Lambung', 1200, ['kapsul'], ['30 mg']],
  ['Loperamide', 'Diare', 300, ['tablet'], ['2 mg']],
  ['Loratadine', 'Alergi', 600, ['tablet', 'sirup'], ['10 mg']],
  ['Meloxicam', 'Analgesik', 700, ['tablet'], ['7,5 mg', '15 mg']],
  ['Metformin', 'Diabetes', 400, ['tablet'], ['500 mg', '850 mg']],
  ['Methylprednisolone', 'Hormon', 900, ['tablet'], ['4 mg', '8 mg', '16 mg']],
  ['Metronidazole', 'Antibiotik', 400, ['tablet', 'sirup'], ['250 mg', '500 mg']],
  ['Natrium Diklofenak', 'Analgesik', 450, ['tablet'], ['25 mg', '50 mg']],
  ['Omeprazole', 'Lambung', 800, ['kapsul'], ['20 mg']],
  ['Paracetamol', 'Analgesik', 450, ['tablet', 'sirup'], ['500 mg', '650 mg']],
  ['Piroxicam', 'Analgesik', 400, ['kapsul'], ['10 mg', '20 mg']],
  ['Prednisone', 'Hormon', 250, ['tablet'], ['5 mg']],
  ['Ranitidine', 'Lambung', 400, ['tablet'], ['150 mg']],
  ['Salbutamol', 'Asma', 250, ['tablet', 'sirup'], ['2 mg', '4 mg']],
  ['Simvastatin', 'Kolesterol', 700, ['tablet'], ['10 mg', '20 mg']],
  ['Vitamin B Kompleks', 'Vitamin', 200, ['tablet', 'sirup'], ['60 mg']],
  ['Vitamin D3', 'Vitamin', 1500, ['kapsul'], ['1000 IU', '5000 IU']],
  ['Zinc', 'Vitamin', 500, ['tablet', 'sirup'], ['20 mg']],
];
const makers = [
  'Nusa Farma',
  'Medika Jaya',
  'Sehat Alami',
  'Bina Husada',
  'Prima Medis',
  'Tirta Farma',
  'Karya Obat',
  'Mitra Sehat',
  'Cipta Medika',
  'Sumber Waras',
  'Graha Farma',
  'Anugerah Medis',
  'Wijaya Farma',
  'Surya Husada',
  'Indah Medika',
  'Mega Farma',
  'Bumi Sehat',
  'Lestari Medis',
  'Jaya Farma',
  'Puri Medika',
];
const forms = {
  tablet: { packs: tablet, sold: 1, times: 1 },
  kapsul: { packs: kapsul, sold: 1, times: 1.2 },
  sirup: { packs: botol, sold: 0, times: 25 },
  krim: { packs: tube, sold: 0, times: 12 },
};

/** Only where doctors work. */
const examinations = (): Item[] =>
  (
    [
      ['Konsultasi Dokter Umum', 50_000],
      ['Konsultasi Dokter Spesialis', 120_000],
      ['Pemeriksaan Gigi', 150_000],
    ] as const
  ).map(([obatnama, price]) => item({ obatnama, katonama: 'Pemeriksaan', pabnama: '', price, packs: [['Kali', 1]], kind: 'JASA' }));

/** Some 2,000 items: every substance in its forms and strengths, from many makers. */
function make(): Item[] {
  const all = known();
  for (const [at, maker] of makers.entries()) {
    for (const [name, katonama, price, kinds, strengths] of substances) {
      for (const kind of kinds) {
        for (const [step, strength] of strengths.entries()) {
          const { packs, sold, times } = forms[kind];
          const word = kind === 'tablet' ? '' : ` ${kind[0]!.toUpperCase()}${kind.slice(1)}`;
          all.push(
            item({
              obatnama: `${name}${word} ${strength} (${maker})`,
              katonama,
              pabnama: maker,
              price: price * times * (1 + step * 0.5) * (1 + at * 0.03),
              packs,
              sold,
            }),
          );
        }
      }
    }
  }
  return [...all, ...examinations()];
}

let made: readonly Readonly<Item>[] | undefined;
/** Made once: its rows are read-only. */
export const catalogue = () => (made ??= make());
