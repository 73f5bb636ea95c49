import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Button, type ButtonProps } from '#/core/ui/Button';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';

import { useWaitingCodes } from './scanning';

type Props = {
  title?: string;
  message?: string;
  /** Centred unless told: a list of things to do stands at the left. */
  messageAlign?: 'left';
  /** What leads back stands first, what leads on last. */
  buttons?: ButtonProps[];
  fontFamily?: 'poppins';
  /** Shows a cross beside the title. */
  onClose?: () => void;
  /** Scrolls under the message; the buttons stay in sight. */
  children?: ReactNode;
  /** Stands under the buttons. */
  foot?: ReactNode;
};

/** The card of every small window: it stands in a `Popup` or a `ModalWrapper`. */
export const DialogCard = ({ title, message, messageAlign, buttons = [], fontFamily, onClose, children, foot }: Props) => {
  const poppins = fontFamily === 'poppins';
  const waiting = useWaitingCodes();
  // on a phone held sideways a long message would hide the question at its end
  const low = useWindowDimensions().height < 480;
  const stacked = buttons.length > 2 || (buttons.length === 2 && !low && buttons.some(({ text }) => text.length > 14));
  return (
    <View style={[styles.card, low && styles.low]}>
      {title !== undefined &&
        (poppins ? (
          <PoppinsText role="heading" type="semibold" style={[font.title, styles.title, { fontWeight: undefined }]}>
            {title}
          </PoppinsText>
        ) : (
          <Text role="heading" style={[font.title, styles.title]}>
            {title}
          </Text>
        ))}
      {onClose && (
        <View style={styles.close}>
          <IconTouch label="Tutup" name="times" color={look.muted} onPress={onClose} />
        </View>
      )}
      {(message !== undefined || children !== undefined) && (
        <ScrollView persistentScrollbar style={styles.content} keyboardShouldPersistTaps="handled">
          {message !== undefined &&
            (poppins ? (
              <PoppinsText style={styles.message}>{message}</PoppinsText>
            ) : (
              <Text style={[styles.message, messageAlign && { textAlign: messageAlign }]}>{message}</Text>
            ))}
          {children}
        </ScrollView>
      )}
      {waiting > 0 && <Text style={[font.small, styles.waiting]}>{waiting} barcode menunggu</Text>}
      {buttons.length > 0 && (
        <View style={[styles.buttons, stacked && styles.stacked]}>
          {buttons.map((button, at) => (
            <Button key={at} {...button} style={[!stacked && styles.share, button.style]} />
          ))}
        </View>
      )}
      {foot}
    </View>
  );
};

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    alignSelf: 'center',
    width: '88%',
    maxWidth: 400,
    marginVertical: 32,
    padding: 20,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
  },
  low: { maxWidth: 600, marginVertical: 24, paddingVertical: 12 },
  title: { marginHorizontal: 28, textAlign: 'center' },
  close: { position: 'absolute', top: 10, right: 8 },
  content: { flexGrow: 0, flexShrink: 1, marginTop: 8 },
  message: { ...font.body, lineHeight: 23, textAlign: 'center', color: look.muted },
  waiting: { marginTop: 8, textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: 12, marginTop: 20 },
  stacked: { flexDirection: 'column' },
  share: { flexGrow: 1, flexBasis: 0 },
});
