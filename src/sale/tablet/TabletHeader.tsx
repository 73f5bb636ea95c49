import { Pressable, StyleSheet, Text, View } from 'react-native';

import { useIdentitas } from '#/core/session/identity';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import type { TillHandle } from '#/sale/phone/SalePhoneScreen';
import { Choice, SaleBar } from '#/sale/SaleBar';
import { useSaleHead } from '#/sale/useSaleHead';

import type { CustomerPage } from './CustomerWindow';

type Props = { press: (operation: keyof TillHandle) => void; onPage: (page: CustomerPage) => void };

/** Who sells from where to whom. */
export const TabletHeader = ({ press, onPage }: Props) => {
  const name = useIdentitas()?.nama_lengkap ?? '';
  const { shfkode, gudnama, sales, selling, detail } = useSaleHead();
  return (
    <View>
      <SaleBar icon="arrow-left" name={name} shift={shfkode} onBack={() => press('handleBackPress')}>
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
      </SaleBar>
      <View style={styles.tabs}>
        <Tab icon="receipt" text={detail.pjresep || 'Tulis No. Resep'} onPress={() => press('showModalInputResep')} />
        <Tab icon="user-alt" text={detail.pasnama || 'Pilih Pelanggan'} onPress={() => onPage('Pasien')} />
        <Tab icon="user-md" text={detail.doknama || 'Pilih Dokter'} onPress={() => onPage('Dokter')} />
      </View>
    </View>
  );
};

const Tab = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" aria-label={text} style={styles.tab} onPress={onPress}>
    <Icon name={icon} size={15} />
    <Text style={styles.tabText} numberOfLines={1}>
      - {text} -
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', borderBottomWidth: 1, borderBottomColor: look.line },
  tab: { flex: 1, minHeight: 48, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, paddingHorizontal: 8 },
  tabText: { ...font.title, flexShrink: 1, color: look.brand },
});
