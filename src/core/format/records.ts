type Row = Record<string, unknown>;

/** The rows under the text of one of their fields; rows keep their order. @unused */
export function arrayGroupByKey<T extends object>(
  rows: readonly T[] = [],
  key: keyof T & string = 'key' as keyof T & string,
): Record<string, T[]> {
  const groups: Record<string, T[]> = {};
  for (const row of rows) (groups[String(row[key])] ??= []).push(row);
  return groups;
}

/** The share of one row's value in the sum of all, in whole percent, always rounded up. */
export function computePercent({ data, index, key }: { data: readonly Row[]; index: number; key: string }): number {
  const value = Number(data[index]?.[key]);
  const total = data.reduce((sum, row) => sum + Number(row[key]), 0);
  return value > 0 ? Math.ceil((value * 100) / total) : 0;
}
