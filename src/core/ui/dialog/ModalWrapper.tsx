import { type ReactNode, type Ref, useEffectEvent, useLayoutEffect, useMemo, useState } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Popup, type PopupAnimation } from './Popup';
import { useDialog } from './useDialog';

export type ModalWrapperHandle = {
  show: () => void;
  /** `after` runs once the window has left the screen. */
  hide: (after?: () => void) => void;
  getStatus: () => boolean;
  setModalVisible: (visible: boolean) => void;
};

type Props = {
  content: () => ReactNode;
  /** Receives the window: `onRef={picker}` with `const picker = useRef<ModalWrapperHandle>(null)`, or a function. */
  onRef: Ref<ModalWrapperHandle>;
  /** What a screen reader calls the window. */
  label?: string;
  margin?: number;
  bg?: string;
  transparent?: boolean;
  styleModal?: StyleProp<ViewStyle>;
  styleView?: StyleProp<ViewStyle>;
  disableBack?: boolean;
  onBackdropPress?: () => void;
  animationInTiming?: number;
  animationOutTiming?: number;
  animationIn?: PopupAnimation;
  animationOut?: PopupAnimation;
};

/** An empty window over the screen for its host's own content. */
export const ModalWrapper = ({
  content,
  onRef,
  label,
  margin = 15,
  bg = 'rgba(0, 0, 0, 0.1)',
  transparent = false,
  styleModal,
  styleView,
  disableBack = false,
  onBackdropPress,
  animationInTiming = 300,
  animationOutTiming = 300,
  animationIn,
  animationOut,
}: Props) => {
  const { phase, show, close, isOpen } = useDialog<void>(animationOutTiming);
  const handle = useMemo(
    (): ModalWrapperHandle => ({
      show,
      hide: close,
      getStatus: isOpen,
      setModalVisible: (visible) => (visible ? show() : close()),
    }),
    [show, close, isOpen],
  );
  const handOut = useEffectEvent((wrapper: ModalWrapperHandle | null) => {
    if (typeof onRef === 'function') onRef(wrapper);
    else if (onRef) onRef.current = wrapper;
  });
  useLayoutEffect(() => {
    handOut(handle);
    return () => handOut(null);
  }, [handle]);

  // the look is the one that the window was created with
  const [look] = useState(() => ({
    frame: [styles.frame, { backgroundColor: transparent ? 'rgba(0, 0, 0, 0)' : bg }, styleModal],
    box: [styles.box, { margin }, styleView],
  }));
  return (
    <Popup
      phase={phase}
      label={label}
      fadeIn={animationInTiming}
      fadeOut={animationOutTiming}
      animationIn={animationIn}
      animationOut={animationOut}
      onPressOutside={onBackdropPress ?? (() => close())}
      onBack={disableBack ? undefined : () => close()}
    >
      <View style={look.frame}>
        <View style={look.box}>{phase !== 'hidden' && content()}</View>
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  frame: { flex: 1, justifyContent: 'center', pointerEvents: 'box-none' },
  box: { flexShrink: 1, backgroundColor: 'transparent' },
});
