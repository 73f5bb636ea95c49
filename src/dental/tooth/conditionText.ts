import { type DentalRecord } from '#/dental/record/fields';
import { sound } from '#/dental/record/record';

import type { Tooth } from './teeth';

/**
 * What the record says of a position once these conditions were found on a tooth. In a child's chart both teeth of a position
 * share the text, the permanent one first: "15 : mis ; 55 : sou". An adult's leaves out a milk tooth on which nothing was found.
 */
export function conditionText(record: DentalRecord, { number, milk, condition, partner }: Tooth, found: string[]): string {
  const codes =
    found
      .map((code) => code + (code.length === 1 ? ' ' : '-'))
      .join('')
      .replace(/-$/, '') || sound;
  const before = record[condition] ?? '';
  const pair = before.includes(' ; ');
  const [first = '', ...rest] = before.split(' ; ');
  if (!partner || (record.rmjenisodonto === '1' && !namesConditions(rest.join()))) return codes;
  const own = `${number} : ${codes}`;
  if (milk) return `${pair ? first : `${partner} : ${before || sound}`} ; ${own}`;
  return `${own} ; ${pair ? rest.join(' ; ') : `${partner} : ${sound}`}`;
}

/** Whether a text of the record says that something was found, on either tooth of its position. */
export const namesConditions = (text: string | null | undefined) => /[a-z]/i.test((text ?? '').split(sound).join(''));
