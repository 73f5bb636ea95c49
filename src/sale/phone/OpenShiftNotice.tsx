import { StyleSheet } from 'react-native';

import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';

type Props = { isVisible: boolean; onBackButtonPress?: () => void; onCancelPress: () => void; onPositivePress: () => void };

/** Nobody sells without a shift. */
export const OpenShiftNotice = ({ isVisible, onBackButtonPress, onCancelPress, onPositivePress }: Props) => {
  const { phase } = useShownDialog(isVisible, 300);
  const title = 'Pergantian Shift';
  return (
    <Popup phase={phase} label={title} fadeIn={300} fadeOut={300} onBack={onBackButtonPress}>
      <DialogCard
        title={title}
        fontFamily="poppins"
        buttons={[
          { text: 'Batal', kind: 'brand', onPress: onCancelPress },
          { text: 'Buka Shift', kind: 'brand', onPress: onPositivePress },
        ]}
      >
        <PoppinsText style={styles.text}>
          Anda belum melakukan buka shift, silakan mengakses menu <PoppinsText type="bold">Transaksi &gt; Buka/Tutup Shift</PoppinsText>{' '}
          pada aplikasi web atau bisa klik <PoppinsText type="bold">BUKA SHIFT</PoppinsText> untuk melakukan buka shift.
        </PoppinsText>
      </DialogCard>
    </Popup>
  );
};

const styles = StyleSheet.create({ text: { ...font.body, lineHeight: 24, textAlign: 'center' } });
