import { type ReactNode, useRef } from 'react';

import { Button } from '#/core/ui/Button';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/dialog/ModalWrapper';

type Props = {
  /** What is chosen here: "Cabang". */
  label: string;
  /** The choice so far. */
  name: string;
  /** Drawn in a window over the screen. */
  content: (close: () => void) => ReactNode;
};

export const PickButton = ({ label, name, content }: Props) => {
  const picker = useRef<ModalWrapperHandle>(null);
  return (
    <>
      <Button kind="quiet" text={name} label={`${label} ${name}`} after="chevron-down" place="row" onPress={() => picker.current?.show()} />
      <ModalWrapper onRef={picker} label={`Pilih ${label}`} content={() => content(() => picker.current?.hide())} />
    </>
  );
};
