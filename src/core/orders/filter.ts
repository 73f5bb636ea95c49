type Delivery = { pjjenis: number; pjkurir: string };

/** What an order list is narrowed down to; an empty list leaves all of its kind in. */
export type OrderFilter = {
  listStatus: number[];
  listPengiriman: Delivery[];
  listJenisOrder: string[];
  platformOnline: (number | string)[];
};

/** One choice: which list it stands in, and what it puts there. */
type FilterChoice = { [List in keyof OrderFilter]: { list: List; values: OrderFilter[List] } }[keyof OrderFilter];
export type FilterGroup = { title: string; options: { text: string; value: FilterChoice }[] };

const same = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
const among = (values: readonly unknown[]) => (one: unknown) => values.some((other) => same(one, other));

export const isChosen = (filter: OrderFilter, { list, values }: FilterChoice): boolean => filter[list].some(among(values));

/** Whether some orders are left out: of a kind that is chosen whole, as of one without a choice, all are there. */
export const isNarrowed = (filter: OrderFilter, groups: FilterGroup[]): boolean =>
  groups.some(({ options }) => new Set(options.map(({ value }) => isChosen(filter, value))).size > 1);

/** Takes all that a choice stands for out of the filter, or puts it in. */
export function toggled(filter: OrderFilter, choice: FilterChoice): OrderFilter {
  const { list, values } = choice;
  const chosen: readonly unknown[] = filter[list];
  const next = isChosen(filter, choice) ? chosen.filter((one) => !among(values)(one)) : [...chosen, ...values];
  return { ...filter, [list]: next };
}
