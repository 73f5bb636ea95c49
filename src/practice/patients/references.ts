import { joinUrl, postForm } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import { type Named, namedRows } from '#/core/ui/form/LoadedSelect';

import { other } from './patient';

const lists = {
  agama: { path: 'pasien/get-agama', id: 'agid', nama: 'agnama' },
  pendidikan: { path: 'pasien/get-pendidikan', id: 'pendid', nama: 'pendnama' },
};

/** Religions or educations, with a last entry for one that is typed by hand; nothing when the server doesn't tell. */
export async function loadReference(list: keyof typeof lists): Promise<Named[] | undefined> {
  const { path, id, nama } = lists[list];
  const answer = await postForm<{ data?: unknown }>(joinUrl(branch.serverUrl, path), { reg: 'db' }, { done: 'any' });
  if (answer.kind === 'failed') console.log(`Terjadi Kesalahan saat get ${list}`, answer.error.message);
  const rows = answer.kind === 'done' ? namedRows(answer.data?.data, id, nama) : undefined;
  return rows && [...rows, other];
}
