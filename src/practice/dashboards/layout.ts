/** One figure or chart: its title, and what it holds from the oldest to the current. */
export type Entry = { title: string; values: Record<string, unknown>[] };

/** What the server wants shown of its data, in its order: each entry with the kind of card or chart that it makes. */
export function laidOut(data: object | null | undefined, layout: unknown): (Entry & { key: string; kind: unknown })[] {
  const pairs = Array.isArray(layout) ? (layout as unknown[]) : [];
  return pairs.flatMap((pair) => {
    const [key, kind] = Array.isArray(pair) ? (pair as unknown[]) : [];
    const entry = (data as Record<string, unknown> | null | undefined)?.[String(key)];
    if (!Array.isArray(entry) || !entry.length) return [];
    const values = entry.filter((one): one is Entry['values'][number] => typeof one === 'object' && one !== null);
    return [{ key: String(key), kind, title: String(entry[0]), values }];
  });
}
