import { type ReactNode, type Ref, useEffect, useEffectEvent, useImperativeHandle, useMemo } from 'react';

import type { ButtonProps } from '#/core/ui/Button';

import { DialogCard } from './DialogCard';
import { Popup, type PopupAnimation } from './Popup';
import { ScannedCodes } from './ScannedCodes';
import { useDialog, useShownDialog } from './useDialog';

const nothing = () => {};
const coloured = (colour: string) => ({ borderColor: colour, backgroundColor: colour });

/** What a host holds of an alert in its layout: `const question = useRef<AlertYesNoHandle>(null)`. */
type AlertHandle<Options> = {
  show: (options: Options, onConfirm?: () => void, onCancel?: () => void) => void;
  /** Closes the alert; `after` runs once it has left the screen. */
  close: (after?: () => void) => void;
  isOpen: () => boolean;
};
type Common = {
  title?: string;
  message?: string;
  messageAlign?: 'left';
  /** Whether a tap beside the alert and the back button cancel it. */
  setCanceledOnTouchOutside?: boolean;
};
export type AlertOkHandle = AlertHandle<Common & { buttonColor?: string }>;
export type AlertYesNoHandle = AlertHandle<Common & { confirmText?: string; cancelText?: string }>;

type AlertProps<Handle> = {
  ref?: Ref<Handle>;
  /** Receives the alert once it is on the screen. */
  refs?: (alert: Handle) => void;
  animationIn?: PopupAnimation;
  animationOut?: PopupAnimation;
  fontFamily?: 'poppins';
};

function useAlert<Options>({ ref, refs = nothing }: AlertProps<AlertHandle<Options>>) {
  const dialog = useDialog<{ options: Options; onConfirm: () => void; onCancel: () => void }>();
  const { show, close, isOpen } = dialog;
  const handle = useMemo(
    (): AlertHandle<Options> => ({
      show: (options, onConfirm = nothing, onCancel = nothing) => show({ options, onConfirm, onCancel }),
      close,
      isOpen,
    }),
    [show, close, isOpen],
  );
  useImperativeHandle(ref, () => handle, [handle]);
  const handOut = useEffectEvent(() => refs(handle));
  useEffect(() => void handOut(), []);
  return dialog;
}

type Asked = Common & { buttonColor?: string; confirmText?: string; cancelText?: string };
type ButtonsOf = (asked: Asked, cancel: () => void, confirm: () => void) => ButtonProps[];

const Alert = ({ buttonsOf, ...props }: AlertProps<AlertHandle<Asked>> & { buttonsOf: ButtonsOf }) => {
  const { phase, content, close } = useAlert(props);
  // a closing one has lost its texts
  const asked: Asked = content?.options ?? { title: '', confirmText: '', cancelText: '' };
  const { title = 'Peringatan', message = '', messageAlign, setCanceledOnTouchOutside = true } = asked;
  const cancel = () => close(content?.onCancel);
  const outside = setCanceledOnTouchOutside ? cancel : undefined;
  const buttons = buttonsOf(asked, cancel, () => close(content?.onConfirm));
  return (
    <Popup
      phase={phase}
      label={title}
      onPressOutside={outside}
      onBack={outside}
      codes={<ScannedCodes question={buttons.length > 1} />}
      animationIn={props.animationIn}
      animationOut={props.animationOut}
    >
      <DialogCard {...{ title, message, messageAlign }} fontFamily={props.fontFamily} buttons={buttons} />
    </Popup>
  );
};

/** A message with one button. What follows it is the cancel callback; the confirm callback never runs. */
export const AlertOkV2 = (props: AlertProps<AlertOkHandle>) => (
  <Alert
    {...props}
    buttonsOf={({ buttonColor }, cancel) => [
      { text: 'OK', kind: 'brand', onPress: cancel, style: buttonColor ? coloured(buttonColor) : undefined },
    ]}
  />
);

/** A question. The chosen callback runs once the alert has left the screen. */
export const AlertYesNoV2 = (props: AlertProps<AlertYesNoHandle>) => (
  <Alert
    {...props}
    buttonsOf={({ confirmText = 'Ya', cancelText = 'Tidak' }, cancel, confirm) => [
      { text: cancelText, kind: 'stop', onPress: cancel },
      { text: confirmText, kind: 'go', large: true, onPress: confirm },
    ]}
  />
);

/** A question that its host shows and hides. */
export const ConfirmDialog = ({
  isVisible,
  title,
  message,
  negativeText = 'tidak',
  positiveText = 'ya',
  showNegativeButton = true,
  showPositiveButton = true,
  onNegativeButtonPress,
  onPositiveButtonPress,
  onBackdropPress,
  onBackButtonPress,
  onModalHide,
  additionalButton,
  animationIn = 'zoomIn',
  animationOut = 'zoomOut',
}: {
  isVisible: boolean;
  title: string;
  message: string;
  negativeText?: string;
  positiveText?: string;
  showNegativeButton?: boolean;
  showPositiveButton?: boolean;
  onNegativeButtonPress?: () => void;
  onPositiveButtonPress?: () => void;
  onBackdropPress?: () => void;
  onBackButtonPress?: () => void;
  onModalHide?: () => void;
  additionalButton?: ReactNode;
  animationIn?: PopupAnimation;
  animationOut?: PopupAnimation;
}) => {
  const { phase } = useShownDialog(isVisible, 200, onModalHide);
  const buttons: ButtonProps[] = [];
  if (showNegativeButton) buttons.push({ text: negativeText, kind: 'stop', onPress: onNegativeButtonPress });
  if (showPositiveButton) buttons.push({ text: positiveText, kind: 'go', large: true, onPress: onPositiveButtonPress });
  return (
    <Popup
      phase={phase}
      label={title}
      fadeIn={200}
      fadeOut={200}
      animationIn={animationIn}
      animationOut={animationOut}
      onPressOutside={onBackdropPress}
      onBack={onBackButtonPress}
      codes={<ScannedCodes question={buttons.length > 1} />}
    >
      <DialogCard {...{ title, message, buttons }} foot={additionalButton} />
    </Popup>
  );
};
