import { saveDownload } from '#/core/device/files';

const mockDisk = new Map<string, string>();
const mockFolders = new Set(['file:///storage/emulated/0/Download']);
jest.mock('expo-file-system', () => {
  class File {
    path: string;
    constructor(folder: { path: string }, name: string) {
      this.path = `${folder.path}/${name}`;
    }
    get exists() {
      return mockDisk.has(this.path);
    }
    get size() {
      return mockDisk.get(this.path)!.length;
    }
    write(text: string) {
      mockDisk.set(this.path, text);
    }
  }
  class Directory {
    path: string;
    constructor(path: string) {
      this.path = path;
    }
    get exists() {
      return mockFolders.has(this.path);
    }
    createDirectory(name: string) {
      mockFolders.add(`${this.path}/${name}`);
    }
    createFile(name: string) {
      if (!this.exists) throw new Error(`there is no ${this.path}`);
      if (name === 'milik lain.pdf') throw new Error('not ours');
      return new File(this, name);
    }
  }
  return { File, Directory };
});
jest.mock('#/core/device/permissions', () => ({ requestStoragePermission: async () => true }));

test('a saved file never takes the place of another', async () => {
  const names = ['rekap.pdf', 'rekap.pdf', 'rekap.pdf', 'catatan', 'catatan'];
  const paths = [];
  for (const [at, name] of names.entries()) paths.push(await saveDownload(name, `QUJ${at}`, 'application/pdf'));
  const folder = '/storage/emulated/0/Download';
  expect(paths).toEqual(['rekap.pdf', 'rekap (1).pdf', 'rekap (2).pdf', 'catatan', 'catatan (1)'].map((name) => `${folder}/${name}`));
  expect([...mockDisk.values()]).toEqual(['QUJ0', 'QUJ1', 'QUJ2', 'QUJ3', 'QUJ4']);
});

test('a folder in the download folder is made when it is first needed', async () => {
  for (const ending of ['', ' (1)'])
    expect(await saveDownload('rekam.pdf', 'QUJD', 'application/pdf', 'Ravika')).toBe(
      `/storage/emulated/0/Download/Ravika/rekam${ending}.pdf`,
    );
});

test('a name that a file of another app has is no reason to save nothing', async () => {
  expect(await saveDownload('milik lain.pdf', 'QUJD', 'application/pdf')).toMatch(/Download\/milik lain \d+\.pdf$/);
});
