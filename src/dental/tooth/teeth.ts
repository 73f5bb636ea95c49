/** A tooth by its two digits: the quadrant, and its place from the middle. Right and left are the patient's own. */
export type Tooth = {
  number: string;
  milk: boolean;
  jaw: 'top' | 'bottom';
  kind: 'front' | 'back';
  /** The record's field that holds the conditions; a milk tooth shares that of its partner. */
  condition: ConditionField;
  /** The field that names the stored drawing. */
  drawing: DrawingField;
  /** The milk tooth of a permanent one and the other way round; places 6 to 8 have none. */
  partner?: string;
};

export type ConditionField = `rm${'upp' | 'low'}${'right' | 'left'}${number}`;
export type DrawingField = `rmgigi${number}`;

const sides = [, 'uppright', 'uppleft', 'lowleft', 'lowright'] as const;

function toothOf(number: string): Tooth {
  const [quadrant = 0, place = 0] = [...number].map(Number);
  const milk = quadrant > 4;
  const permanent = milk ? quadrant - 4 : quadrant;
  return {
    number,
    milk,
    jaw: permanent < 3 ? 'top' : 'bottom',
    kind: place < 4 ? 'front' : 'back',
    condition: `rm${sides[permanent]!}${permanent * 10 + place}`,
    drawing: `rmgigi${Number(number)}`,
    partner: place < 6 ? `${milk ? permanent : quadrant + 4}${place}` : undefined,
  };
}

/** The chart, as one looks at the patient: permanent teeth outside, milk teeth between them. */
export const rows = [
  '18 17 16 15 14 13 12 11 21 22 23 24 25 26 27 28',
  '55 54 53 52 51 61 62 63 64 65',
  '85 84 83 82 81 71 72 73 74 75',
  '48 47 46 45 44 43 42 41 31 32 33 34 35 36 37 38',
].map((row) => row.split(' ').map(toothOf));

export const teeth = rows.flat();

/** Quadrant by quadrant, each from the middle: the order in which the record keeps the conditions. */
export const conditionFields = teeth
  .filter(({ milk }) => !milk)
  .sort((one, other) => Number(one.number) - Number(other.number))
  .map(({ condition }) => condition);

export const drawingFields = teeth.map(({ drawing }) => drawing);
