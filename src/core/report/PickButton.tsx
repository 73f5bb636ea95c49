import { type ReactNode, useRef } from 'react';
import { StyleSheet } from 'react-native';

import { Button } from '#/core/ui/Button';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/ModalWrapper';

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
      <Button
        kind="quiet"
        text={name}
        label={`${label} ${name}`}
        icon="chevron-down"
        place="row"
        style={styles.button}
        onPress={() => picker.current?.show()}
      />
      <ModalWrapper onRef={picker} label={`Pilih ${label}`} content={() => content(() => picker.current?.hide())} />
    </>
  );
};

// the chevron stands after the name
const styles = StyleSheet.create({ button: { flexDirection: 'row-reverse' } });
