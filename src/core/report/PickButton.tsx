import { type ReactNode, useRef } from 'react';
import { Pressable, StyleSheet, Text } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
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
      <Pressable role="button" aria-label={`${label} ${name}`} style={styles.button} onPress={() => picker.current?.show()}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        <Icon name="chevron-down" size={14} />
      </Pressable>
      <ModalWrapper onRef={picker} label={`Pilih ${label}`} content={() => content(() => picker.current?.hide())} />
    </>
  );
};

const styles = StyleSheet.create({
  button: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, marginHorizontal: 10 },
  name: { flexShrink: 1, fontWeight: 'bold', color: themeobject.main },
});
