import { type ReactNode, useEffect, useState } from 'react';

import { defaultImgUrl, greyPicture, medicinePhoto, pictureLink } from '#/core/cloud/pictures';
import type { Bucket } from '#/core/cloud/storage';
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
  const [found, setFound] = useState<{ for: string; address: string }>();
  useEffect(() => {
    if (!wanted) return;
    let asked = true;
    void pictureLink(bucket, wanted)
      .catch(() => undefined)
      .then((link) => asked && setFound({ for: wanted, address: link ?? elsewhere }));
    return () => {
      asked = false;
    };
  }, [bucket, wanted, elsewhere]);

  if (!wanted) return renderContent(defaultImgUrl);
  return renderContent(found?.for === wanted ? found.address : greyPicture);
};
