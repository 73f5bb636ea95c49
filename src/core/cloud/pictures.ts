import { type Bucket, put, signedLink } from '#/core/cloud/storage';
import { readBytes } from '#/core/device/files';
import { inTime } from '#/core/server/inTime';
import { branch } from '#/core/stage/branch';
import { BASE_URL_FOTO_PASRO, outside } from '#/core/stage/config';

/** Shown for a user without a picture. */
export const fotoUserDefault = `${branch.serverApp}foto/UserDefault.png`;
/** Shown where an item has no picture. */
export const defaultImgUrl = `${BASE_URL_FOTO_PASRO()}foto/nopict.png`;
/** Shown while a picture is looked for. */
export const greyPicture = `${outside.photos}foto/gray.png`;
/** Shown when the storage gives no link. */
export const noPicture = `${outside.photos}foto/nopict.png`;

/** A medicine's picture among the back office's own photos. */
export const medicinePhoto = (appid: string | number | undefined, obatfoto: string): string =>
  `${branch.serverApp}foto-obat/${appid}/${obatfoto}`;

/** Whether a picture lies at that address, and comes within some seconds. */
export async function isImageURL(address?: string): Promise<boolean> {
  if (!address) return false;
  const rest = new AbortController();
  try {
    const reply = await fetch(address, { credentials: 'omit', signal: AbortSignal.any([rest.signal, AbortSignal.timeout(5000)]) });
    return reply.ok && /image|jpe?g|png/.test(reply.headers.get('content-type') ?? '');
  } catch {
    return false;
  } finally {
    // the head is enough: whoever shows the picture loads it
    rest.abort();
  }
}

type Upload = {
  /** Where its readers look for it, such as s3MartConfig().config. */
  bucket: Bucket;
  customPrefix?: { public: string };
  /** Store it under `stem` as it stands, without the time. */
  keepName?: boolean;
  /** A drawing: its file is a PNG. */
  png?: boolean;
};

type Uploaded = { status: 1; name: string; url: string } | { status: 0; message?: string };

/** Stores a picture of the phone as <prefix><folder>/<name>.jpeg, or .png. */
export async function UploadGambarS3(source: string, stem: string, folder: string, options: Upload): Promise<Uploaded> {
  const { bucket, customPrefix = { public: 'status/public/' }, keepName = false, png = false } = options;
  const name = keepName ? stem : `${stem}-${new Date().toISOString()}`;
  const type = png ? 'png' : 'jpeg';
  const key = `${customPrefix.public}${folder}/${name}.${type}`;
  let picture: Uint8Array<ArrayBuffer>;
  try {
    picture = await readBytes(source);
  } catch {
    return { status: 0 };
  }
  try {
    await put(bucket, key, picture, `image/${type}`);
  } catch {
    return { status: 0, message: '[EU33] Gagal upload gambar S3' };
  }
  const url = stem === 'image_pbf' ? await signedLink(bucket, key).catch(() => defaultImgUrl) : '';
  return { status: 1, name, url };
}

/** A signed link to the object if it is a picture; rejects when no link can be had within some seconds. */
export async function pictureLink(bucket: Bucket, key: string): Promise<string | undefined> {
  const link = await inTime(signedLink(bucket, key), 5000);
  return (await isImageURL(link)) ? link : undefined;
}
