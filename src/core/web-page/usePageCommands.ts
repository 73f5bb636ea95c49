import dayjs from 'dayjs';
import { type RefObject, useRef } from 'react';

import { openLink } from '#/core/device/links';
import { currentPosition } from '#/core/device/position';
import type { Navigation } from '#/core/navigation/types';
import { snackError } from '#/core/ui/toast';

import { type Command, readMessage } from './commands';
import { isOwnPage } from './ownPages';
import type { PageViewHandle } from './pageViewProps';
import { alertInPage, answer } from './scripts';
import { usePagePictures } from './usePagePictures';

/** The phone's time zone: minutes east of UTC, and the same as +07:00. */
const timeZone = () => ({ offset: -new Date().getTimezoneOffset(), timeOffset: dayjs().format('Z') });

type Page = { url: string; canGoBack: boolean };

/** What the pages in `view` may make the phone do, and the back button that they share with it. */
export function usePageCommands(view: RefObject<PageViewHandle | null>, navigation: Navigation) {
  const page = useRef<Page>({ url: '', canGoBack: false });
  const origin = useRef('');
  const back = useRef({ locked: false, told: false });

  const run = (script: string) => view.current?.run(script);
  const send = (name: string, payload?: object) => {
    if (origin.current) run(answer(name, payload, origin.current));
  };
  const pictures = usePagePictures(
    (picture) => send('onChangeImage', picture),
    (text) => run(alertInPage(text)),
  );

  const leave = () => {
    if (navigation.isFocused()) navigation.goBack();
  };
  const goBack = () => {
    const { url, canGoBack } = page.current;
    const own = isOwnPage(url);
    if (back.current.told && own) send('onHardwareBackPress');
    // another's page can't hold anyone: it has no way to free the button again
    if (back.current.locked && own) return;
    if (canGoBack) view.current?.goBack();
    else leave();
  };

  const listen = (told: boolean) => (event: string) => {
    if (event === 'hardwareBackPress') back.current.told = told;
  };
  const lock = (locked: boolean) => () => {
    back.current.locked = locked;
  };
  const carryOut: Record<Command, (payload: string) => unknown> = {
    onBackPress: goBack,
    closeWebview: leave,
    addEventListener: listen(true),
    removeEventListener: listen(false),
    getStatusBackRN: () => {},
    setDisableBackRN: lock(true),
    setEnableBackRN: lock(false),
    screenCetak: (job) => navigation.navigate('screenCetak', { datastruk: JSON.parse(job) }),
    onSaveFile: (base64file) => navigation.navigate('screenSaveFileBase64', { base64file }),
    onModalImagePicker: pictures.pick,
    onModalImagePickerMarker: (options) => pictures.pickAndStamp(JSON.parse(options)),
    onOrigin: (payload) => {
      origin.current = payload;
    },
    onGetTimezoneOffset: () => send('onGetTimezoneOffset', timeZone()),
    onGetCurrentPosition: async () => {
      try {
        send('onGetCurrentPosition', { ...(await currentPosition()), ...timeZone() });
      } catch {
        snackError('Gagal mengambil lokasi terkini, pastikan memberi izin lokasi dan lokasi anda sudah menyala!');
      }
    },
    openExternalLink: openLink,
  };

  const onMessage = async (text: string, from: string) => {
    const message = readMessage(text, isOwnPage(from));
    try {
      if (message) await carryOut[message.command](message.payload);
    } catch (error) {
      console.log(`${message?.command}:`, (error as Error).message);
      snackError('Telah terjadi kesalahan saat memproses data!');
    }
  };

  const onPage = (now: Page) => {
    page.current = now;
  };
  /** The page that held the back button is gone, and can't free it any more. */
  const freeBack = () => {
    back.current = { locked: false, told: false };
  };
  return { goBack, freeBack, onMessage, onPage, pictures: pictures.view };
}
