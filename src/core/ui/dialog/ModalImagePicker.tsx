import { type Ref, useImperativeHandle, useRef } from 'react';

import { readBase64 } from '#/core/device/files';
import { launchCamera, launchImageLibrary, type PickerAnswer, type PictureOptions } from '#/core/device/pictures';
import { snackWarning } from '#/core/ui/toast';

import { DialogCard } from './DialogCard';
import { Popup, type PopupAnimation } from './Popup';
import { useDialog } from './useDialog';

type Choice = { type: string; title: string; action?: () => void };

type Settings = {
  title: string;
  takePhotoButtonTitle: string;
  chooseFromLibraryButtonTitle: string;
  cancelButtonTitle: string;
  options: PictureOptions;
  /** Shown after the camera and the library. */
  additionalButtons: Choice[];
  /** Runs once the window has left the screen. */
  onCancel: () => void;
  setCanceledOnTouchOutside: boolean;
};

export type ModalImagePickerHandle = { show: (settings?: Partial<Settings>) => void; close: (after?: () => void) => void };

type Props = {
  onResponse: (answer: PickerAnswer) => void;
  refs?: Ref<ModalImagePickerHandle>;
  animationIn?: PopupAnimation;
  animationOut?: PopupAnimation;
};

/** A file of the phone as Base64 text, or false when it can't be read. */
export const Path2Base64 = ({ path = '' } = {}): Promise<string | false> =>
  readBase64(path).catch((error: Error) => {
    console.log('reading a file:', error.message);
    return false;
  });

const first: Settings = {
  title: 'Select a Photo',
  takePhotoButtonTitle: 'Take Photo…',
  chooseFromLibraryButtonTitle: 'Choose from Library…',
  cancelButtonTitle: 'Cancel',
  options: { saveToPhotos: true, maxHeight: 500, maxWidth: 500, quality: 1 },
  additionalButtons: [],
  onCancel: () => {},
  setCanceledOnTouchOutside: true,
};

/** Asks where a picture comes from, then opens the camera or the phone's pictures. */
export const ModalImagePicker = ({ onResponse, refs, animationIn, animationOut }: Props) => {
  const { phase, content, show, close } = useDialog<Settings>();
  const latest = useRef(first);
  useImperativeHandle(
    refs,
    () => ({
      show: (settings) => {
        latest.current = { ...latest.current, ...settings };
        show(latest.current);
      },
      close: (after) => {
        latest.current = { ...latest.current, setCanceledOnTouchOutside: true };
        close(after);
      },
    }),
    [show, close],
  );

  const { title, options, additionalButtons, onCancel, setCanceledOnTouchOutside, ...captions } = content ?? latest.current;
  const choices: Choice[] = [
    { type: 'capture', title: captions.takePhotoButtonTitle },
    { type: 'library', title: captions.chooseFromLibraryButtonTitle },
    ...additionalButtons,
  ];
  const choose = ({ type }: Choice) => {
    close();
    const launch = { capture: launchCamera, library: launchImageLibrary }[type];
    if (!launch) return additionalButtons.find((one) => one.type === type)?.action?.();
    launch(options).then(onResponse, (error: Error) => {
      console.log('picking a picture:', error.message);
      snackWarning('Gagal mebuka popup pilih gambar!');
    });
  };
  const cancel = () => close(onCancel);
  const leave = setCanceledOnTouchOutside ? cancel : undefined;

  return (
    <Popup phase={phase} label={title} animationIn={animationIn} animationOut={animationOut} onPressOutside={leave} onBack={leave}>
      <DialogCard
        title={title}
        buttons={[
          ...choices.map((choice) => ({ text: choice.title, onPress: () => choose(choice) })),
          { text: captions.cancelButtonTitle, kind: 'danger', onPress: cancel },
        ]}
      />
    </Popup>
  );
};
