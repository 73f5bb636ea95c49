import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { Popup } from '#/core/ui/Popup';
import { useShownDialog } from '#/core/ui/useDialog';

type Props = { isVisible: boolean; onBackButtonPress?: () => void; onCancelPress: () => void; onPositivePress: () => void };

/** Nobody sells without a shift. */
export const OpenShiftNotice = ({ isVisible, onBackButtonPress, onCancelPress, onPositivePress }: Props) => {
  const { phase } = useShownDialog(isVisible, 300);
  const title = 'Pergantian Shift';
  return (
    <Popup phase={phase} label={title} fadeIn={300} fadeOut={300} onBack={onBackButtonPress}>
      <View style={styles.card}>
        <PoppinsText type="bold" role="heading" style={styles.title}>
          {title}
        </PoppinsText>
        <PoppinsText style={styles.text}>
          Anda belum melakukan buka shift, silakan mengakses menu <PoppinsText type="bold">Transaksi &gt; Buka/Tutup Shift</PoppinsText>{' '}
          pada aplikasi web atau bisa klik <PoppinsText type="bold">BUKA SHIFT</PoppinsText> untuk melakukan buka shift.
        </PoppinsText>
        <View style={styles.buttons}>
          <Choice text="Batal" onPress={onCancelPress} />
          <Choice text="Buka Shift" onPress={onPositivePress} />
        </View>
      </View>
    </Popup>
  );
};

const Choice = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={styles.button} onPress={onPress}>
    <Text style={styles.buttonText}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '90%', maxWidth: 420, padding: 20, borderRadius: 12, backgroundColor: 'white' },
  title: { fontSize: 20, color: look.ink },
  text: { marginTop: 12, fontSize: 15, lineHeight: 24, color: look.ink },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: 10, marginTop: 24 },
  button: {
    minHeight: look.touch,
    justifyContent: 'center',
    paddingHorizontal: 18,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.main,
  },
  buttonText: { fontSize: 15, fontWeight: 'bold', color: 'white' },
});
