import { type ReactNode, type Ref, useEffect, useEffectEvent, useImperativeHandle, useMemo } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { Popup, type PopupAnimation } from '#/core/ui/Popup';
import { useDialog, useShownDialog } from '#/core/ui/useDialog';

const nothing = () => {};

/** What a host holds of an alert in its layout: `const question = useRef<AlertYesNoHandle>(null)`. */
export type AlertHandle<Options> = {
  show: (options: Options, onConfirm?: () => void, onCancel?: () => void) => void;
  /** Closes the alert; `after` runs once it has left the screen. */
  close: (after?: () => void) => void;
};
type Common = {
  title?: string;
  message?: string;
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
  const { show, close } = dialog;
  const handle = useMemo(
    (): AlertHandle<Options> => ({
      show: (options, onConfirm = nothing, onCancel = nothing) => show({ options, onConfirm, onCancel }),
      close,
    }),
    [show, close],
  );
  useImperativeHandle(ref, () => handle, [handle]);
  const handOut = useEffectEvent(() => refs(handle));
  useEffect(() => handOut(), []);
  return dialog;
}

/** A message with one button. What follows it is the cancel callback; the confirm callback never runs. */
export const AlertOkV2 = (props: AlertProps<AlertOkHandle>) => {
  const { phase, content, close } = useAlert(props);
  const { title = 'Peringatan', message = '', setCanceledOnTouchOutside = true, buttonColor } = content?.options ?? { title: '' };
  const cancel = () => close(content?.onCancel);
  const outside = setCanceledOnTouchOutside ? cancel : undefined;
  return (
    <Popup
      phase={phase}
      label={title}
      onPressOutside={outside}
      onBack={outside}
      animationIn={props.animationIn}
      animationOut={props.animationOut}
    >
      <Card title={title} message={message} fontFamily={props.fontFamily}>
        <DialogButton text="OK" colour={buttonColor || themeobject.main} bold onPress={cancel} />
      </Card>
    </Popup>
  );
};

/** A question. The chosen callback runs once the alert has left the screen. */
export const AlertYesNoV2 = (props: AlertProps<AlertYesNoHandle>) => {
  const { phase, content, close } = useAlert(props);
  const {
    title = 'Peringatan',
    message = '',
    confirmText = 'Ya',
    cancelText = 'Tidak',
    setCanceledOnTouchOutside = true,
  } = content?.options ?? { title: '', confirmText: '', cancelText: '' };
  const cancel = () => close(content?.onCancel);
  const outside = setCanceledOnTouchOutside ? cancel : undefined;
  const { fontFamily } = props;
  return (
    <Popup
      phase={phase}
      label={title}
      onPressOutside={outside}
      onBack={outside}
      animationIn={props.animationIn}
      animationOut={props.animationOut}
    >
      <Card title={title} message={message} fontFamily={fontFamily}>
        <View style={[styles.buttons, { gap: 12 }]}>
          <DialogButton text={cancelText} colour={themeobject.materialred} fontFamily={fontFamily} onPress={cancel} />
          <DialogButton
            text={confirmText}
            colour={themeobject.materialgreen}
            fontFamily={fontFamily}
            onPress={() => close(content?.onConfirm)}
          />
        </View>
      </Card>
    </Popup>
  );
};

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
    >
      <Card title={title} message={message}>
        <View style={[styles.buttons, { gap: 8 }]}>
          {showNegativeButton && <DialogButton text={negativeText} colour={themeobject.materialred} bold onPress={onNegativeButtonPress} />}
          {showPositiveButton && (
            <DialogButton text={positiveText} colour={themeobject.materialgreen} bold onPress={onPositiveButtonPress} />
          )}
        </View>
        {additionalButton}
      </Card>
    </Popup>
  );
};

const Card = ({
  title,
  message,
  fontFamily,
  children,
}: {
  title: string;
  message: string;
  fontFamily?: 'poppins';
  children: ReactNode;
}) => {
  const poppins = fontFamily === 'poppins';
  return (
    <View style={styles.card}>
      {poppins ? (
        <PoppinsText type="semibold" style={styles.title}>
          {title}
        </PoppinsText>
      ) : (
        <Text style={[styles.title, styles.bold]}>{title}</Text>
      )}
      <ScrollView style={styles.messageArea}>
        {poppins ? <PoppinsText style={styles.message}>{message}</PoppinsText> : <Text style={styles.message}>{message}</Text>}
      </ScrollView>
      {children}
    </View>
  );
};

const DialogButton = ({
  text,
  colour,
  bold,
  fontFamily,
  onPress,
}: {
  text: string;
  colour: string;
  bold?: boolean;
  fontFamily?: 'poppins';
  onPress?: () => void;
}) => (
  <Pressable
    role="button"
    android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }}
    style={[styles.button, { backgroundColor: colour }]}
    onPress={onPress}
  >
    {fontFamily === 'poppins' ? (
      <PoppinsText style={styles.buttonText}>{text}</PoppinsText>
    ) : (
      <Text style={[styles.buttonText, bold && styles.bold]}>{text}</Text>
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    alignSelf: 'center',
    width: '88%',
    maxWidth: 400,
    marginVertical: 32,
    padding: 20,
    borderRadius: 12,
    backgroundColor: 'white',
  },
  title: { textAlign: 'center', fontSize: 18, color: '#1F2933' },
  bold: { fontWeight: 'bold' },
  messageArea: { flexGrow: 0, flexShrink: 1, marginTop: 10, marginBottom: 20 },
  message: { textAlign: 'center', fontSize: 16, lineHeight: 23, color: '#52606D' },
  buttons: { flexDirection: 'row' },
  button: {
    flexGrow: 1,
    flexBasis: 0,
    minHeight: 46,
    paddingHorizontal: 8,
    paddingVertical: 8,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  buttonText: { textAlign: 'center', fontSize: 16, color: 'white' },
});
