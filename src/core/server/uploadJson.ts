import { systemAlert } from '#/core/device/alert';
import { appendFile, deleteFile } from '#/core/device/files';
import { ask, joinUrl, ServerError } from '#/core/server/post';
import { BASE_API_PEMBELIAN } from '#/core/stage/config';

/** A file of the documents folder, and the form field that carries it. */
type UploadFile = { name: string; filename: string; filepath: string; filetype: string };

/**
 * Uploads JSON files that a following request names. True once the server has them. What goes wrong is told right here;
 * the files are deleted as soon as the server has answered.
 */
export async function apiPemUpload(
  base: string | undefined,
  files: UploadFile[],
  tell: (message: string) => void = (message) => systemAlert('', message),
  timeout = 180_000,
): Promise<boolean> {
  const form = new FormData();
  for (const { name, filename, filepath, filetype } of files)
    await appendFile(form, name, { uri: filepath, name: filename, type: filetype });
  const request = { method: 'POST', headers: { Accept: 'application/json' }, body: form };
  const answer = await ask(joinUrl(base ?? BASE_API_PEMBELIAN(), 'sys/upload-json'), request, { done: 'any', timeout });
  const reached = answer.kind !== 'failed' || answer.error instanceof ServerError;
  if (!reached) tell('Gagal upload file');
  else if (answer.kind === 'failed') tell('Terjadi kesalahan ketika upload file');
  for (const { filepath } of reached ? files : []) await deleteFile(filepath).catch(() => tell('Gagal menghapus file'));
  return answer.kind !== 'failed';
}
