import { printToFileAsync } from 'expo-print';

import { deleteFile, saveDownload } from './files';

/** Saves a page of HTML as a PDF on A4, in a folder of the phone's download folder, and gives its full path; fails when nothing was written. */
export async function savePdf(html: string, name: string, folder: string): Promise<string | undefined> {
  const { uri, base64 = '' } = await printToFileAsync({ html, width: 595.3, height: 841.9, base64: true });
  await deleteFile(uri);
  const path = await saveDownload(name, base64, 'application/pdf', folder);
  if (!path) throw new Error('the file is empty');
  return path;
}
