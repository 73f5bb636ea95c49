import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import type { Navigation } from '#/core/navigation/types';
import { ConfirmDialog } from '#/core/ui/dialog/alerts';
import { Failed } from '#/core/ui/Empty';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';

export const toDashboard = (navigation: Navigation) => navigation.navigate('screenDashboard', undefined, { pop: true });

export const till = 'menuTransPenjualanObat';
/** A till that starts afresh finds the open shift, and what this phone has left unfinished. */
export const toTill = (navigation: Navigation) => navigation.reset({ index: 1, routes: [{ name: 'screenDashboard' }, { name: till }] });

type Props = {
  navigation: Navigation;
  title: string;
  busy?: boolean;
  /** Nothing that was typed is lost any more. */
  saved?: boolean;
  /** Going back, with the arrow or the phone's button; asks whether to leave unless told. */
  onBack?: () => void;
  /** Gets the question whether to leave. */
  children: (leave: () => void) => ReactNode;
};

/** The frame of the forms that open and close a shift. */
export const ShiftPage = ({ navigation, title, busy = false, saved = false, onBack, children }: Props) => {
  const [alertVisible, setAlertVisible] = useState(false);
  const leave = () => setAlertVisible(true);
  const back = onBack ?? leave;
  useBackHandler(() => {
    back();
    return true;
  });
  return (
    <View style={styles.page}>
      <ShiftHeader navigation={navigation} title={title} onBack={back} />
      <FormScroll contentContainerStyle={styles.form}>{children(leave)}</FormScroll>
      <ConfirmDialog
        isVisible={alertVisible}
        title="Keluar Menu Shift ?"
        message={`Apakah anda yakin keluar dari menu Shift ?${saved ? '' : " Jika 'YA' maka perubahan tidak disimpan."}`}
        positiveText="YA"
        onPositiveButtonPress={() => toDashboard(navigation)}
        negativeText="TIDAK"
        onNegativeButtonPress={() => setAlertVisible(false)}
      />
      <ProgressDialog visible={busy} version={2} />
    </View>
  );
};

const ShiftHeader = ({ navigation, title, onBack }: { navigation: Navigation; title: string; onBack: () => void }) => (
  <HeaderCustom navigation={navigation} title={title} light backButtonCustom backButtonOnpress={onBack} notifOrderChatVisible={false} />
);

type FailedProps = { navigation: Navigation; text: string; onAgain: () => void };

/** The shift's state couldn't be had. */
export const ShiftFailed = ({ navigation, text, onAgain }: FailedProps) => {
  const leave = () => toDashboard(navigation);
  useBackHandler(() => {
    leave();
    return true;
  });
  return (
    <View style={styles.page}>
      <ShiftHeader navigation={navigation} title="Shift" onBack={leave} />
      <Failed title={text} onAgain={onAgain} />
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1 },
  form: { alignSelf: 'center', width: '100%', maxWidth: 560, gap: 12, padding: look.margin },
});
