import { joinUrl, postForm } from '#/core/server/post';
import { branch } from '#/core/stage/branch';
import type { Named } from '#/core/ui/LoadedSelect';

const lists = {
  agama: { path: 'pasien/get-agama', id: 'agid', nama: 'agnama' },
  pendidikan: { path: 'pasien/get-pendidikan', id: 'pendid', nama: 'pendnama' },
};

/** Religions or educations, with a last entry for one that is typed by hand. */
export async function loadReference(list: keyof typeof lists): Promise<Named[]> {
  const { path, id, nama } = lists[list];
  const answer = await postForm<{ data?: Record<string, unknown>[] }>(joinUrl(branch.serverUrl, path), { reg: 'db' }, { done: 'any' });
  if (answer.kind === 'failed') console.log(`Terjadi Kesalahan saat get ${list}`, answer.error.message);
  const rows = answer.kind === 'done' && Array.isArray(answer.data?.data) ? answer.data.data : [];
  return [...rows.map((row) => ({ id: String(row[id]), nama: String(row[nama]) })), { id: '0', nama: 'Lain-lain (Isi Sendiri)' }];
}
