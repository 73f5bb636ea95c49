import { joinUrl, postForm } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import type { Named } from '#/core/ui/LoadedSelect';

const levels = {
  provinsi: { title: 'Provinsi', path: 'findprovinsi' },
  kota: { title: 'Kota', path: 'findkota-t' },
  kecamatan: { title: 'Kecamatan', path: 'findkecamatan-t' },
};

export type Level = keyof typeof levels;

export const titleOf = (level: Level): string => levels[level].title;

type Body = { message?: string; data?: Record<string, string | number>[] | null };

/** The provinces, the cities of a province or the districts of a city; none when the server doesn't tell. */
export async function loadRegions(level: Level, parent: string): Promise<Named[]> {
  const { title, path } = levels[level];
  const which = level === 'provinsi' ? { provinsiaktif: 1 } : { id: parent };
  const answer = await postForm<Body>(joinUrl(branch.serverUrl, `backend-tiket/${path}`), { a: 'default', ...which }, { done: 'any' });
  const rows = answer.kind === 'done' ? answer.data?.data : undefined;
  if (answer.kind === 'failed') console.log(`Error saat Get data ${title}`, answer.error.message);
  return Array.isArray(rows) ? rows.map((row) => ({ id: String(row[`id${level}`]), nama: String(row[level]) })) : [];
}
