import dayjs from 'dayjs';
import { type ReactNode, useRef } from 'react';

import { config_imagepicker, type PickerAnswer } from '#/core/device/pictures';
import { currentPosition } from '#/core/device/position';
import { type Position, type PositionError } from '#/core/device/positionError';
import { useStamp } from '#/core/device/stamp';
import type { StampOptions } from '#/core/device/stampStyle';
import { ModalImagePicker, type ModalImagePickerHandle, Path2Base64 } from '#/core/ui/dialog/ModalImagePicker';
import { snackError, snackWarning } from '#/core/ui/toast';

type Wish = { field: string; stamp?: StampOptions; place?: Promise<string | undefined> };

const largest = 1_000_000;

const placeText = ({ latitude, longitude }: Position) =>
  `Lat : ${latitude}, Long : ${longitude}, ${dayjs().locale('en').format('YYYY MMM DD, HH:mm')}`;

const placeFailure = ({ code }: PositionError) => {
  if (code === 2) return 'Gagal mendapatkan lokasi saat ini. Harap nyalakan GPS Anda!';
  if (code === 3) return 'Telah terjadi kesalahan. Harap coba lagi.';
  return 'Gagal mendapatkan lokasi saat ini. Harap nyalakan GPS Anda!!!';
};

/** Lets a page have a picture, as it is or with a text stamped on it. `view` belongs on the page's screen. */
export function usePagePictures(send: (picture: { value: string; field: string }) => void, alertInPage: (text: string) => void) {
  const picker = useRef<ModalImagePickerHandle>(null);
  const wish = useRef<Wish>({ field: '' });
  const { view: stampView, stamp } = useStamp();

  const open = (next: Wish) => {
    wish.current = next;
    picker.current?.show(config_imagepicker);
  };

  const pick = (field: string) => open({ field });

  const pickAndStamp = (options: (StampOptions & { fieldImage?: string }) | null) => {
    const { fieldImage: field = 'fieldImage', ...texts } = options ?? {};
    if (texts.text !== 'TextCurrentLoc') return open({ field, stamp: texts });
    const place = currentPosition().then(placeText, (error: PositionError) => {
      snackError(placeFailure(error));
      picker.current?.close();
      return undefined;
    });
    open({ field, stamp: texts, place });
  };

  const answer = async ({ assets: [picture] }: PickerAnswer) => {
    if (!picture) return;
    const { field, stamp: options, place } = wish.current;
    if (picture.fileSize > largest) return snackWarning('File tidak boleh melebihi 1MB');
    const text = place ? await place : options?.text;
    // a picture that must show its place is worth nothing without one
    if (place && !text) return;
    let path = picture.uri;
    if (options) {
      try {
        path = await stamp(picture, { ...options, ...(text !== undefined && { text }) });
      } catch (error) {
        console.log('stamping a picture:', error);
        return alertInPage('[B0] Gagal mengambil informasi gambar!');
      }
    }
    const data = await Path2Base64({ path });
    if (data === false) return alertInPage('[BC0] Gagal mengambil informasi gambar!');
    send({ value: `data:${picture.type};base64,${data}`, field });
  };

  const view: ReactNode = (
    <>
      <ModalImagePicker refs={picker} onResponse={(response) => void answer(response)} />
      {stampView}
    </>
  );
  return { view, pick, pickAndStamp };
}
