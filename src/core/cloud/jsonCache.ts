import { get, put } from '#/core/cloud/storage';
import { noAnswer } from '#/core/format/text';
import { onSessionChanged, sessionCount } from '#/core/session/session';
import { s3KORAConfig } from '#/core/stage/config';
import { snackWarning } from '#/core/ui/toast';

type Cached = { affid: string | number; name: string };

const pathOf = (...parts: (string | number)[]) => ['data_json/public', s3KORAConfig().folder, ...parts].join('/');

/** A stored file is worth this long a wait: the server can be asked, too. */
const patience = 2000;
/** Storage that didn't answer in time is left alone for so long. */
const rest = 60_000;
let restsUntil = 0;

async function readJson<T>(key: string): Promise<T | false> {
  if (Date.now() < restsUntil) return false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<false>((done) => {
    timer = setTimeout(() => {
      restsUntil = Date.now() + rest;
      done(false);
    }, patience);
  });
  const read = async () => (await (await get(s3KORAConfig().config, key)).json()) as T;
  return Promise.race([read().catch(() => false as const), late]).finally(() => clearTimeout(timer));
}

/** What was read or written in this session, and when. */
const known = new Map<string, { file: unknown; at: number }>();
onSessionChanged(() => known.clear());
const keep = (key: string, file: unknown) => known.set(key, { file, at: Date.now() });
/** The office may replace a file at any time: after this long it is read again, for the next one who asks. */
const freshFor = 600_000;

/** What lies in the tenant's cache under that name, or false. */
export async function getJSONS3<T = unknown>({ affid, name }: Cached): Promise<T | false> {
  const key = pathOf(affid, `${name}V2.json`);
  const session = sessionCount();
  const read = async () => {
    const file = await readJson<T>(key);
    if (file && session === sessionCount()) keep(key, file);
    return file;
  };
  const found = known.get(key);
  if (!found) return read();
  if (Date.now() - found.at > freshFor) {
    keep(key, found.file);
    void read();
  }
  return found.file as T;
}

/** Writes the tenant's cache. Nobody has to wait for it: a cache that could not be written is asked for again. */
export async function uploadJSONS3({ affid, name, data }: Cached & { data: object }): Promise<void> {
  const key = pathOf(affid, `${name}V2.json`);
  keep(key, data);
  await put(s3KORAConfig().config, key, JSON.stringify({ ...data }), 'application/json').catch(() => undefined);
}

type Lookup<File, Answer> = {
  tenant: string | number;
  name: string;
  /** Whether the file will do; any file does unless told. */
  usable?: (file: File) => boolean;
  /** Asks the server. */
  fetch: () => Promise<Answer>;
  /** The file's form of the server's answer; the answer itself unless told. */
  toFile?: (answer: Answer) => File;
};

/** A tenant's lookup data in the form of its cache file: read from there, else asked for and written there. Rejects as `fetch` does. */
export async function cachedLookup<File extends object, Answer = File>(lookup: Lookup<File, Answer>): Promise<File> {
  const { tenant, name, usable = () => true, fetch, toFile = (answer: Answer) => answer as unknown as File } = lookup;
  const session = sessionCount();
  const file = await getJSONS3<File>({ affid: tenant, name });
  if (file && usable(file)) return file;
  const fresh = toFile(await fetch());
  // neither an answer that the next reader would refuse nor one that may be another tenant's is kept
  if (fresh && usable(fresh) && session === sessionCount()) void uploadJSONS3({ affid: tenant, name, data: fresh });
  return fresh;
}

type Named = { path: string; filename: string };

/** A JSON file under its own name, or false. */
export const GetFile = <T = unknown>({ path, filename }: Named): Promise<T | false> => readJson<T>(pathOf(path, filename));

/** A failure shows by itself, unless nobody is to hear of it. */
export async function SaveFile({
  path,
  filename,
  object,
  config,
  quiet = false,
}: Named & { object: string; config?: { contentType?: string }; quiet?: boolean }): Promise<void> {
  try {
    await put(s3KORAConfig().config, pathOf(path, filename), object, config?.contentType ?? 'application/json');
  } catch {
    if (!quiet) snackWarning(`[7] Error : ${noAnswer}`);
  }
}
