const documents = new Map<string, Blob>();

/** The browser's stand-in for the documents folder: each file is a blob with an address of its own. */
export async function writeDocument(_name: string, text: string): Promise<string> {
  const blob = new Blob([text]);
  const uri = URL.createObjectURL(blob);
  documents.set(uri, blob);
  return uri;
}

export async function deleteFile(uri: string): Promise<void> {
  documents.delete(uri);
  URL.revokeObjectURL(uri);
}

const read = async (uri: string) => documents.get(uri) ?? (await fetch(uri)).blob();

export const readBytes = async (uri: string) => new Uint8Array(await (await read(uri)).arrayBuffer());

export async function readBase64(uri: string): Promise<string> {
  const blob = await read(uri);
  return new Promise((done, failed) => {
    const reader = new FileReader();
    reader.onload = () => done(String(reader.result).split(',')[1] ?? '');
    reader.onerror = () => failed(reader.error);
    reader.readAsDataURL(blob);
  });
}

export const fileSize = async (uri: string) => (await read(uri)).size;

export async function appendFile(form: FormData, field: string, file: { uri: string; name: string; type: string }): Promise<void> {
  form.append(field, new Blob([await read(file.uri)], { type: file.type }), file.name);
}

/** A real download of the browser. */
export async function saveDownload(name: string, base64: string, type: string): Promise<string> {
  const bytes = Uint8Array.from(atob(base64), (letter) => letter.charCodeAt(0));
  if (!bytes.length) return '';
  download(URL.createObjectURL(new Blob([bytes], { type })), name);
  return `Download/${name}`;
}

export async function savePhoto(uri: string, name: string): Promise<string> {
  download(uri, name);
  return `Pictures/${name}`;
}

function download(address: string, name: string): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = name;
  link.click();
}
