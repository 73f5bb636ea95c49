import { Directory, File, Paths } from 'expo-file-system';

import { requestStoragePermission } from './permissions';

/** Writes a text into the app's documents folder and gives the file's address. */
export async function writeDocument(name: string, text: string): Promise<string> {
  const file = new File(Paths.document, name);
  file.write(text);
  return file.uri;
}

export async function deleteFile(uri: string): Promise<void> {
  new File(uri).delete();
}

export const readBytes = (uri: string) => new File(uri).bytes();

/** The file's content as Base64. */
export const readBase64 = (uri: string) => new File(uri).base64();

export const fileSize = async (uri: string) => new File(uri).size;

/** Adds a file of the phone to a form that is posted in parts. */
export async function appendFile(form: FormData, field: string, file: { uri: string; name: string; type: string }): Promise<void> {
  const part = { name: file.name, type: file.type, bytes: () => new File(file.uri).bytes() };
  form.append(field, part as unknown as Blob);
}

/** Saves a file in the phone's download folder, or in a folder there, and gives its full path; '' when nothing was written. */
export const saveDownload = (name: string, base64: string, type: string, folder?: string) =>
  saveShared('Download', name, base64, type, folder);

/** Puts a picture into the phone's photo album. */
export const savePhoto = async (uri: string, name: string) => saveShared('Pictures', name, await readBase64(uri), 'image/jpeg');

/** The name, or the first one after it that is free: rekap.pdf, rekap (1).pdf ... */
function freeName(folder: Directory, name: string): string {
  const [, stem = name, ending = ''] = /^(.+?)(\.\w+)?$/.exec(name) ?? [];
  let free = name;
  for (let count = 1; new File(folder, free).exists; count++) free = `${stem} (${count})${ending}`;
  return free;
}

async function saveShared(place: string, name: string, base64: string, type: string, inner?: string): Promise<string> {
  await requestStoragePermission();
  const folderName = inner ? `${place}/${inner}` : place;
  const folder = new Directory(`file:///storage/emulated/0/${folderName}`);
  // it can only be made by the one around it
  if (inner && !folder.exists) new Directory(`file:///storage/emulated/0/${place}`).createDirectory(inner);
  const write = (free: string) => {
    // outside the app's own folders only a file that exists may be opened
    const file = folder.createFile(free, type);
    file.write(base64, { encoding: 'base64' });
    return file.size ? `/storage/emulated/0/${folderName}/${free}` : '';
  };
  try {
    return write(freeName(folder, name));
  } catch {
    // a file of another app, or of an earlier installation, can't be seen, but keeps its name
    return write(name.replace(/(\.\w+)?$/, ` ${Date.now()}$1`));
  }
}
