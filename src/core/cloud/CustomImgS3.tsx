import type { ReactNode } from 'react';

import { defaultImgUrl, greyPicture, medicinePhoto, pictureLink } from '#/core/cloud/pictures';
import type { Bucket } from '#/core/cloud/storage';
import { useLoaded } from '#/core/hooks/useLoaded';
import { s3GambarObat } from '#/core/stage/config';

type Props = {
  appid?: string | number;
  /** The picture's name; an item without one has none. */
  obatfoto?: string | null;
  renderContent: (address: string) => ReactNode;
  /** Another bucket than that of the medicine pictures, and the file in it. */
  storageConf?: { config: Bucket; file: string };
  prefix?: string;
};

/** Finds an item's picture: in the storage, else among the back office's photos. */
export const CustomImgS3 = ({ appid, obatfoto, renderContent, storageConf, prefix = 'gambar_obat' }: Props) => {
  const bucket = storageConf?.config ?? s3GambarObat().config;
  const file = storageConf?.file ?? (obatfoto ? `${s3GambarObat().folder}/${obatfoto}.jpeg` : '');
  const elsewhere = obatfoto ? medicinePhoto(appid, obatfoto) : defaultImgUrl;
  const wanted = file ? `${prefix}/public/${file}` : '';
  const found = useLoaded(wanted, async (key) => (await pictureLink(bucket, key).catch(() => undefined)) ?? elsewhere);
  return renderContent(wanted ? (found ?? greyPicture) : defaultImgUrl);
};
