import { BadRequest, type Resolver } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { catalogue } from '@backoffice/world/catalogue';
import { type Item, itemOf } from '@backoffice/world/items';
import { booksOf } from '@backoffice/world/outlets';

/** The central catalogue: outlets write the same medicine in their own way. */
const entries = () =>
  catalogue()
    .filter(({ obatjenis }) => obatjenis !== 'JASA')
    .map((item) => ({
      ...item,
      obatid: 500_000 + item.obatid,
      obatidravika: `RVK${item.obatid}`,
      obatkode: `RVK${String(item.obatid).padStart(6, '0')}`,
      obatkodebpom: item.katonama === 'Alat Kesehatan' ? null : `DKL${String(item.obatid * 7919).padStart(10, '0')}A1`,
      obatnama: item.obatnama.toUpperCase(),
    }));
type Entry = ReturnType<typeof entries>[number];
let made: Entry[] | undefined;
const central = () => (made ??= entries());

const proposed = 'pengajuan';

/** By outlet and item: the catalogue's key, or that it was proposed. */
const links = part<Map<string, Map<number, string>>>(() => new Map());
export function linksOf(world: Parameters<typeof links>[0], affid: string): Map<number, string> {
  const all = links(world);
  if (!all.has(affid)) {
    const linked = central()
      .filter((_, at) => at % 4 === 3)
      .map(({ obatid, obatidravika }): [number, string] => [obatid - 500_000, obatidravika]);
    all.set(affid, new Map([...linked, [6, proposed]]));
  }
  return all.get(affid)!;
}

const stateOf = (link: string | undefined) => (!link ? 0 : link === proposed ? 1 : 2);
const has = (text: string, word: string) => text.toLowerCase().includes(word.toLowerCase());
const fits: Record<string, (item: Readonly<Item>, text: string) => boolean> = {
  barcode: ({ barcode }, text) => text !== '' && barcode === text,
  kode: ({ obatkode }, text) => text !== '' && obatkode.toLowerCase() === text.toLowerCase(),
  name: ({ obatnama }, text) => has(obatnama, text),
};

const ownItems: (...args: Parameters<Resolver>) => Item[] = ({ inputTransaksi: { a, c = '', t, s } }, { world, user }) => {
  const known = linksOf(world, a);
  return [...booksOf(world, user, a).items.values()].filter(
    (item) => item.obatjenis !== 'JASA' && stateOf(known.get(item.obatid)) === s && fits[t]!(item, c),
  );
};

const words = (name: string) => new Set(name.toLowerCase().match(/[\p{L}\d]+/gu));
/** How much of both names is the same, in percent. */
function likeness(one: string, other: string): number {
  const [mine, theirs] = [words(one), words(other)];
  const same = [...mine].filter((word) => theirs.has(word)).length;
  return Math.round((200 * same) / (mine.size + theirs.size));
}

const refused = (message: string) => ({ status: 0, message });
const done = { status: 1, message: 'berhasil' };

export const matching = {
  Query: {
    qMatchingIndex: (args, call) => {
      const { a, l = 10, o = 0, t } = args.inputTransaksi;
      const known = linksOf(call.world, a);
      const data = ownItems(args, call)
        .slice(o, o + l)
        .map((item) => ({ ...item, katoid: 1, obatidravika: known.get(item.obatid) ?? null }));
      return { status: data.length ? 1 : 0, type: t, data };
    },
    qMatchingStatistik: (args, call) => {
      const { a, s } = args.inputTransaksi;
      const jml = ownItems(args, call).length;
      const total = [...booksOf(call.world, call.user, a).items.values()].filter(({ obatjenis }) => obatjenis !== 'JASA').length;
      return {
        status: 1,
        data: { jml, total, capt: `${jml} dari ${total} item ${['belum terhubung', 'dalam pengajuan', 'terhubung'][s]}` },
      };
    },
    qMatchingIndexRavikaV2: ({ inputTransaksi: { c = '', strlen = 3, l = 10, o = 0 } }) => {
      const start = c.slice(0, strlen).toLowerCase();
      const data = central()
        .filter(({ obatnama }) => obatnama.toLowerCase().startsWith(start))
        .map((entry) => ({ ...entry, percent: likeness(entry.obatnama, c) }))
        .sort((one, other) => other.percent - one.percent)
        .slice(o, o + l);
      return { status: data.length ? 1 : 0, data };
    },
    qIsConnectRavika: ({ inputTransaksi: { a, c } }, { world, user }) => {
      const [obatid] = [...linksOf(world, a)].find(([, key]) => key === c) ?? [];
      return obatid ? { status: 1, data: itemOf(booksOf(world, user, a), obatid) } : { status: 0 };
    },
    qGetSatuan: ({ inputTransaksi: { a, obatidapt } }, { world, user }) => ({
      status: 1,
      data: itemOf(booksOf(world, user, a), obatidapt).units[0],
    }),
    qGetObatRavika: ({ inputTransaksi: { obatidravk } }) => {
      const data = central().find(({ obatidravika }) => obatidravika === obatidravk);
      return { status: data ? 1 : 0, data };
    },
  },
  Mutation: {
    mMatchingAjukanBaru: ({ inputTransaksi: { a, c, min } }, { world, user }) => {
      const { obatid } = itemOf(booksOf(world, user, a), c);
      if (typeof min !== 'number') return refused('Minimal pembelian harus berupa angka');
      if (linksOf(world, a).has(obatid)) return refused('Item sudah diajukan atau terhubung');
      linksOf(world, a).set(obatid, proposed);
      return { status: 1, message: 'Item berhasil diajukan' };
    },
    mMatchingAjukanBatal: ({ inputTransaksi: { a, c } }, { world }) => {
      if (linksOf(world, a).get(Number(c)) !== proposed) return refused('Item tidak dalam proses pengajuan');
      linksOf(world, a).delete(Number(c));
      return { status: 1, message: 'Pengajuan item dibatalkan' };
    },
    mHubungkanObat: ({ inputTransaksi: { a, obatidapt, obatidravk, minorder } }, { world, user }) => {
      const { obatid } = itemOf(booksOf(world, user, a), obatidapt);
      const entry = central().find((one) => one.obatid === obatidravk);
      if (!entry || minorder < 1) throw new BadRequest(`no catalogue item ${obatidravk}, or a minimum of ${minorder}`);
      const others = [...linksOf(world, a)].some(([id, key]) => key === entry.obatidravika && id !== obatid);
      if (others) return refused('Item sudah terhubung');
      linksOf(world, a).set(obatid, entry.obatidravika);
      return done;
    },
    mPutusHubunganObat: ({ inputTransaksi: { a, obatidapt } }, { world }) => {
      linksOf(world, a).delete(obatidapt);
      return done;
    },
  },
} satisfies Record<string, Record<string, Resolver>>;
