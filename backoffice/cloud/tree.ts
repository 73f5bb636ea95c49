/** What a realtime database holds: no empty branches, lists kept by their places. */
export type Tree = string | number | boolean | { [key: string]: Tree };

const isBranch = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;
const keys = (path: string) => path.split('/').filter(Boolean);

/** The value as the database keeps it: server timestamps filled in, nothing left that holds nothing. */
function kept(value: unknown): Tree | undefined {
  if (value === null || value === undefined) return undefined;
  if (!isBranch(value)) return value as Tree;
  if ('.sv' in value) {
    if (value['.sv'] !== 'timestamp') throw new Error('the only server value here is the timestamp');
    return Date.now();
  }
  const children = Object.entries(value).flatMap(([key, child]) => {
    const tree = kept(child);
    return tree === undefined ? [] : [[key, tree] as const];
  });
  return children.length ? Object.fromEntries(children) : undefined;
}

export function read(tree: Tree | undefined, path: string): Tree | undefined {
  return keys(path).reduce<Tree | undefined>((at, key) => (isBranch(at) ? (at[key] as Tree) : undefined), tree);
}

/** The tree with another value at that path. */
export function written(tree: Tree | undefined, path: string, value: unknown): Tree | undefined {
  const [key, ...rest] = keys(path);
  if (key === undefined) return kept(value);
  const children = isBranch(tree) ? tree : {};
  return kept({ ...children, [key]: written(children[key], rest.join('/'), value) });
}

export type Query = { i?: string; sp?: unknown; ep?: unknown; sn?: string; en?: string; l?: number };

/** The children that a query asks for. The app only ever asks for equality with one value. */
export function asked(tree: Tree | undefined, query: Query = {}): Tree | undefined {
  if (!('sp' in query) && !('ep' in query) && !('l' in query)) return tree;
  const equality = query.i && 'sp' in query && query.sp === query.ep && !('l' in query);
  if (!equality) throw new Error(`no such query here: ${JSON.stringify(query)}`);
  if (!isBranch(tree)) return undefined;
  return kept(Object.fromEntries(Object.entries(tree).filter(([, child]) => (read(child as Tree, query.i!) ?? null) === query.sp)));
}
