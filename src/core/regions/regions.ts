import { joinUrl, postForm } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import { type Named, namedRows } from '#/core/ui/form/LoadedSelect';

const levels = {
  provinsi: { title: 'Provinsi', path: 'findprovinsi' },
  kota: { title: 'Kota', path: 'findkota-t' },
  kecamatan: { title: 'Kecamatan', path: 'findkecamatan-t' },
};

export type Level = keyof typeof levels;

export const titleOf = (level: Level): string => levels[level].title;

type Body = { status?: number; message?: string; data?: unknown };

/** The provinces, the cities of a province or the districts of a city; nothing when the server doesn't tell. */
export async function loadRegions(level: Level, parent: string): Promise<Named[] | undefined> {
  const { title, path } = levels[level];
  const which = level === 'provinsi' ? { provinsiaktif: 1 } : { id: parent };
  const answer = await postForm<Body>(joinUrl(branch.serverUrl, `backend-tiket/${path}`), { a: 'default', ...which }, { done: 'any' });
  if (answer.kind === 'failed') console.log(`Error saat Get data ${title}`, answer.error.message);
  if (answer.kind !== 'done') return undefined;
  const { status, data } = Object(answer.data) as Body;
  return namedRows(data, `id${level}`, level) ?? (status === undefined ? undefined : []);
}
