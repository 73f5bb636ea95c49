import { StatusBar } from 'expo-status-bar';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useIdentitas } from '#/core/session/identity';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import type { TillHandle } from '#/sale/phone/SalePhoneScreen';
import { useSaleHead } from '#/sale/useSaleHead';

import type { CustomerPage } from './CustomerWindow';
import { barHeight } from './TotalBar';

type Props = { press: (operation: keyof TillHandle) => void; onPage: (page: CustomerPage) => void };

/** Who sells from where to whom. */
export const TabletHeader = ({ press, onPage }: Props) => {
  const { top } = useSafeAreaInsets();
  const name = useIdentitas()?.nama_lengkap;
  const { shfkode, gudnama, sales, selling, detail } = useSaleHead();
  return (
    <View>
      <StatusBar style="light" />
      <View style={[styles.bar, { paddingTop: top }]}>
        <Pressable role="button" aria-label="Kembali" style={styles.back} onPress={() => press('handleBackPress')}>
          <Icon name="arrow-left" size={20} color="white" />
        </Pressable>
        <View style={styles.who}>
          <Text style={styles.name} numberOfLines={1}>
            {name || '-'}
          </Text>
          <Text style={styles.shift}>{shfkode}</Text>
        </View>
        <Choice
          icon="user-tag"
          text={sales || 'Pilih Sales'}
          label={sales ? `Sales: ${sales}` : undefined}
          onPress={() => press('showModalPickerSales')}
        />
        <Choice
          icon="warehouse"
          text={gudnama}
          label={`Gudang: ${gudnama}`}
          disabled={selling}
          onPress={() => press('showModalPickerWarehouse')}
        />
      </View>
      <View style={styles.tabs}>
        <Tab icon="receipt" text={detail.pjresep || 'Tulis No. Resep'} onPress={() => press('showModalInputResep')} />
        <Tab icon="user-alt" text={detail.pasnama || 'Pilih Pelanggan'} onPress={() => onPage('Pasien')} />
        <Tab icon="user-md" text={detail.doknama || 'Pilih Dokter'} onPress={() => onPage('Dokter')} />
      </View>
    </View>
  );
};

const Choice = ({
  icon,
  text,
  label,
  disabled = false,
  onPress,
}: {
  icon: string;
  text: string;
  label?: string;
  disabled?: boolean;
  onPress: () => void;
}) => (
  <Pressable role="button" aria-label={label} disabled={disabled} style={[styles.choice, disabled && styles.locked]} onPress={onPress}>
    <Icon name={icon} size={16} color="white" />
    <Text style={styles.choiceText} numberOfLines={1}>
      {text}
    </Text>
  </Pressable>
);

const Tab = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={text} style={styles.tab} onPress={onPress}>
    <Icon name={icon} size={15} />
    <Text style={styles.tabText} numberOfLines={1}>
      - {text} -
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', paddingRight: 12, gap: 8, backgroundColor: themeobject.main },
  back: { width: 48, height: barHeight, alignItems: 'center', justifyContent: 'center' },
  who: { flex: 1 },
  name: { fontSize: 18, fontWeight: 'bold', color: 'white' },
  shift: { fontSize: 13, color: 'white' },
  choice: { flexShrink: 1, minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: 8 },
  locked: { opacity: 0.6 },
  choiceText: { flexShrink: 1, fontSize: 15, color: 'white' },
  tabs: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: look.line },
  tab: { flex: 1, minHeight: 46, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, paddingHorizontal: 8 },
  tabText: { flexShrink: 1, fontSize: 14, fontWeight: 'bold', color: themeobject.main },
});
