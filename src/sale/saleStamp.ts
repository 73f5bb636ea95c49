import { getSekarang } from '#/core/format/dates';

/** What a sale is known by before it has a number: 2026-12-21 08:03:07.1230 */
export const saleStamp = (date = new Date()): string => `${getSekarang(date)}.${String(date.getMilliseconds()).padStart(3, '0')}0`;
