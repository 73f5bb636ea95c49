import { isImageURL, medicinePhoto, pictureLink } from '#/core/cloud/pictures';
import { useLoaded } from '#/core/hooks/useLoaded';
import { s3GambarObat } from '#/core/stage/config';

export const prefix = 'gambar_obat/public/';

/** Where a medicine's picture lies: in the storage, else among the back office's photos. */
async function findPicture(appid: string, obatfoto: string): Promise<string | undefined> {
  const { config, folder } = s3GambarObat();
  const stored = await pictureLink(config, `${prefix}${folder}/${obatfoto}.jpeg`).catch(() => undefined);
  if (stored) return stored;
  const photo = medicinePhoto(appid, obatfoto);
  return (await isImageURL(photo)) ? photo : undefined;
}

/** What was found by name. A list keeps it for rows that come back into sight. */
export type Found = Map<string, string | undefined>;

/** The address of the picture of that name; nothing until it is found, or when there is none. */
export function usePicture(appid: string | undefined, obatfoto: string | null | undefined, known?: Found): string | undefined {
  const name = (appid && obatfoto) || '';
  const found = useLoaded(known?.has(name) ? '' : name, async () => {
    const address = await findPicture(appid!, name);
    known?.set(name, address);
    return address;
  });
  return known?.get(name) ?? found;
}
