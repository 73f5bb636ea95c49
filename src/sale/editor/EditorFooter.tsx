import { StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { Button } from '#/core/ui/Button';
import { look } from '#/core/ui/look';
import { AmountButton } from '#/sale/AmountButton';

type Props = {
  backText?: string;
  icon?: string;
  total: number;
  /** A price or an item is on its way: what would be saved now isn't what was chosen. */
  busy: boolean;
  onBack: () => void;
  onSave: () => void;
};

export const EditorFooter = ({ backText = 'Kembali', icon = 'pencil-alt', total, busy, onBack, onSave }: Props) => (
  <View style={styles.foot}>
    <Button kind="danger" place="foot" icon="arrow-left" text={backText} style={styles.back} onPress={onBack} />
    <View style={styles.save}>
      <AmountButton
        icon={icon}
        amount={toCurrency(total)}
        text="Simpan"
        label={`Simpan ${toCurrency(total)}`}
        busy={busy}
        onPress={onSave}
      />
    </View>
  </View>
);

const styles = StyleSheet.create({
  foot: { flexDirection: 'row', gap: 12, padding: look.margin, borderTopWidth: 1, borderTopColor: look.line },
  back: { flexGrow: 1 },
  save: { flexGrow: 2 },
});
