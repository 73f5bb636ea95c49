import { part, type World } from '@backoffice/server/world';

/** How many follow an outlet in the patients' app, by tenant: its pharmacy, its clinic. */
const counts: Record<string, [number, number]> = { '101': [128, 0], '102': [54, 211] };
const first = ['Andi', 'Bunga', 'Citra', 'Dewi', 'Eka', 'Fajar', 'Gita', 'Hendra', 'Intan', 'Joko', 'Kartika', 'Lukman', 'Mega'];
const last = ['Wijaya', 'Lestari', 'Saputra', 'Maharani', 'Nugroho', 'Permata', 'Hidayat'];

const all = part(() => new Map<string, { userid: number; nama_lengkap: string; logo: string }[]>());

/** 1 the pharmacy's followers, 2 the clinic's. */
export function followersOf(world: World, affid: string, kind: number) {
  const key = `${affid}/${kind}`;
  const found =
    all(world).get(key) ??
    Array.from({ length: counts[affid]?.[kind - 1] ?? 0 }, (_, at) => ({
      userid: at + 1,
      nama_lengkap: `${first[at % first.length]} ${last[at % last.length]}`,
      logo: at % 3 ? `pengikut-${at + 1}.png` : '',
    }));
  all(world).set(key, found);
  return found;
}
