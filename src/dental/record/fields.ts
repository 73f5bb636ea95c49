import { type ConditionField, conditionFields, type DrawingField, drawingFields } from '#/dental/tooth/teeth';

/**
 * The record of one visit: flat, all of it text. This table is the only place that names its fields: the form, the queries and
 * the saves are made from it, and so is the schema of the development back office.
 */

type Words<T extends string, Found = never> = T extends `${infer Word} ${infer Rest}` ? Words<Rest, Found | Word> : Found | T;
const words = <const T extends string>(...texts: T[]) => texts.flatMap((text) => text.split(' ')) as Words<T>[];

/** What the server tells of the visit, its patient and the record. */
const told = words(
  'kuntgl pasienid kunjunganid kunnomer pasrm pasnoktp pasnama pasalamat pasjk pasalergi umur katnama polnama doknama pastgllahir',
  'rmid rmtgl kuntglhistory kunid pasid uidawal uidakhir tgl umur2 icdutama icdsekunder icdtambahan',
);

/** The general examination, which other programs of the back office write. */
const elsewhere = words(
  'rmrambut rmmatapupil rmmatasclera rmtelingamembran rmtelingacerumen rmhidungpolip rmhidungdeviasi rmtengggorokan rmgigicaries',
  'rmgigikelainan rmleher rmjantunghr rmjantungbunyi rmjantungmur rmparuvesikuler rmparuronchi rmpalpasinyeri rmpalpasibenjol',
  'rmpalpasihepar rmpalpasilien rmauskultasi rmataskelainan rmataskuku rmatasfisio rmataspato rmbawahkelainan rmbawahkuku',
  'rmbawahfisio rmbawahpato rmkulit rmanjuran rmhasil',
);

/** `lines` grow with their text; a `measure` is a number with up to two decimals. */
type Input<Name> = { name: Name; label: string; kind: 'line' | 'lines' | 'measure'; unit?: string };
export type Group<Name = FindingField> = { heading?: string; inputs: Input<Name>[] };

const input =
  (kind: Input<string>['kind']) =>
  <const Name extends string>(name: Name, label: string, unit?: string): Input<Name> => ({ name, label, kind, unit });
const [line, lines, measure] = [input('line'), input('lines'), input('measure')];

const general = [
  { inputs: [lines('rmkeluhanutama', 'Keluhan Utama'), lines('rmkeluhantambahan', 'Keluhan Tambahan')] },
  {
    heading: 'Keadaan Umum',
    inputs: [
      line('rmnadi', 'Nadi'),
      line('rmsuhu', 'Suhu'),
      line('rmnafas', 'Pernafasan'),
      line('rmtekanandarah', 'Tek. Darah'),
      measure('rmtinggi', 'Tinggi Badan', 'CM'),
      measure('rmberat', 'Berat Badan', 'KG'),
    ],
  },
  {
    inputs: [
      lines('rmkelaianankogen', 'Kelainan Kongenital'),
      lines('rmsistemik', 'Kondisi Sistemik / Penyakit Penyerta'),
      lines('rmalergi', 'Alergi'),
      lines('rmoral', 'Bad Oral Habit'),
    ],
  },
];

const face = [
  {
    inputs: [
      line('rmmukatipe', 'Tipe Muka'),
      lines('rmmukaprofil', 'Profil Muka'),
      lines('rmbibir', 'Relasi Bibir'),
      lines('rmgarisra', 'Garis Median RA'),
      lines('rmgarisrb', 'Garis Median RB'),
    ],
  },
  {
    heading: 'TMJ',
    inputs: [
      line('rmtmjnormal', 'Normal / Clicking / Deviasi'),
      line('rmtmjkeluhan', 'Keluhan'),
      line('rmtmjtmd', 'Riwayat TMD'),
      line('rmkelainanlain', 'Kelainan Lain'),
      line('rmoklusi', 'Oklusi'),
      line('rmpalatinus', 'Torus Palatinus'),
      line('rmmandibularis', 'Torus Mandibularis'),
      line('rmpalatum', 'Palatum'),
      line('rmdiastema', 'Diastema (Lokasi, Ukuran)'),
      line('rmgigianomali', 'Gigi Anomali'),
      line('rmdmf', 'D/M/F'),
      line('rmeolainnya', 'Lain-Lain'),
    ],
  },
  {
    heading: 'OPG',
    inputs: [
      line('rmopgjmlgigi', 'Jumlah Gigi'),
      line('rmopgimpaksi', 'Impaksi'),
      line('rmopgposisi', 'Posisi M3'),
      line('rmopgkaries', 'Karies'),
      line('rmopgtmj', 'TMJ'),
      line('rmopglainnya', 'Lainnya'),
    ],
  },
  {
    heading: 'Selafometri',
    inputs: [
      line('rmsefasna', 'SNA'),
      line('rmsefasnb', 'SNB'),
      line('rmsefaanb', 'ANB'),
      line('rmsefaskeletal', 'Relasi Skeletal'),
      line('rmsefairairb', 'I RA - I RB'),
      line('rmsefairana', 'I RA - NA'),
      line('rmsefairbsn', 'I RB - SN'),
      line('rmsefairbmp', 'I RB - MP'),
      line('rmsefaangle', 'Go Angle'),
    ],
  },
];

const therapy = [{ inputs: [lines('rmterapi', 'Terapi'), lines('rmsaran', 'Saran / Edukasi')] }];

type NameIn<Groups extends { inputs: { name: string }[] }[]> = Groups[number]['inputs'][number]['name'];
export type FindingField = NameIn<typeof general> | NameIn<typeof face> | NameIn<typeof therapy>;

/** What is typed, section by section. */
export const findings: Record<'general' | 'face' | 'therapy', Group[]> = { general, face, therapy };
const namesIn = (groups: Group[]) => groups.flatMap(({ inputs }) => inputs.map(({ name }) => name));

/** No two may be the same. Each can be chosen once the one before it is. */
export const diagnoses = [
  { kind: 'Diagnosa Utama', id: 'icdid', text: 'icdutama' },
  { kind: 'Diagnosa Sekunder', id: 'rmdiagnosa', text: 'icdsekunder' },
  { kind: 'Diagnosa Tambahan', id: 'rmdiagnosatambahan', text: 'icdtambahan' },
] as const;
export type Diagnosis = (typeof diagnoses)[number];

/** All that is entered by hand: the field, where its text stands, and what the user calls it. */
export const entries: { name: Field; text: Field; label: string }[] = [
  ...[general, face, therapy]
    .flat()
    .flatMap(({ heading, inputs }: Group) =>
      inputs.map(({ name, label }) => ({ name, text: name, label: heading === undefined ? label : `${heading}, ${label}` })),
    ),
  ...diagnoses.map(({ id, text, kind }) => ({ name: id, text, label: kind })),
];

/**
 * Each kind fills up from its first slot. What was chosen here and has none left, as others have filled them, waits behind them: the server
 * knows only the slots. `fileWord` begins the name of the stored file's number.
 */
export const photoKinds = [
  {
    heading: 'Foto Sebelum Diperiksa',
    fileWord: 'sebelum',
    slots: ['rmfotoA1', 'rmfotoA2', 'rmfotoA3'],
    behind: ['A4', 'A5', 'A6'],
  },
  {
    heading: 'Foto Setelah Diperiksa',
    fileWord: 'sesudah',
    slots: ['rmfotoB1', 'rmfotoB2', 'rmfotoB3'],
    behind: ['B4', 'B5', 'B6'],
  },
] as const;
export type PhotoKind = (typeof photoKinds)[number];
export type PhotoField = PhotoKind['slots'][number];
export type PhotoPlace = PhotoField | PhotoKind['behind'][number];
const photoFields: PhotoField[] = photoKinds.flatMap(({ slots }) => slots);

export type Field =
  | (typeof told)[number]
  | (typeof elsewhere)[number]
  | FindingField
  | Diagnosis['id']
  | PhotoField
  | 'rmjenisodonto'
  | ConditionField
  | DrawingField;
export type DentalRecord = { [name in Field]: string | null };

/** Who saves what, and when. */
export const identity = words('affid kunid pasid kunnomer uid tgl reg');
const examination = [...namesIn(general), ...namesIn(face), ...conditionFields, ...diagnoses.map(({ id }) => id), ...namesIn(therapy)];

/** What each save sends beside the identity. */
export const contents = {
  insertLite: [],
  insertFull: [...examination, ...photoFields],
  updateLite: [...conditionFields, ...drawingFields],
  updateFull: [...examination, ...photoFields, 'rmjenisodonto' as const, ...drawingFields],
} satisfies Record<string, Field[]>;

export const recordFields: Field[] = [...told, ...elsewhere, ...contents.updateFull];
