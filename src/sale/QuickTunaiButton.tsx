import { Pressable } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { s } from '#/sale/styles';

/** Cash that customers often hand over. */
export const QuickTunaiButton = ({ value, onPress }: { value: number; onPress: () => void }) => (
  <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={s.btnBayarNominal} onPress={onPress}>
    <PoppinsText type="semibold" style={s.tBtnBayarNominal}>
      {plainCurrency(value)}
    </PoppinsText>
  </Pressable>
);
