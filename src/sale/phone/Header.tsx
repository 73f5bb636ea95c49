import { type RefObject, useState } from 'react';
import { Pressable, StyleSheet, Text, type TextInput, useWindowDimensions, View } from 'react-native';

import { selectAll } from '#/core/device/selectAll';
import type { Navigation } from '#/core/navigation/types';
import { useIdentitas } from '#/core/session/identity';
import { useAppSelector } from '#/core/store/hooks';
import { sentText } from '#/core/ui/dialog/scanning';
import { SearchField } from '#/core/ui/form/SearchField';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { Choice, InfoMark, SaleBar } from '#/sale/SaleBar';
import { useSaleHead } from '#/sale/useSaleHead';

import { GroupButton } from './GroupButton';
import type { TillHandle } from './SalePhoneScreen';

type Props = {
  navigation: Navigation;
  till: TillHandle;
  searchRef: RefObject<TextInput | null>;
  onSearch: (text: string) => void;
};

/** Who sells from where to whom, and the way to the items. */
export const Header = ({ navigation, till, searchRef, onSearch }: Props) => {
  // a phone held sideways has little height to give away
  const wide = useWindowDimensions().width >= 560;
  const name = useIdentitas()?.nama_lengkap ?? '';
  const { shfkode, gudnama, sales, selling, detail } = useSaleHead();
  return (
    <View>
      <SaleBar icon="chevron-left" name={name} shift={shfkode} onBack={till.handleBackPress}>
        <Pressable role="button" aria-label="Info Promo Member" style={styles.touch} onPress={till.showModalInfoPromo}>
          <InfoMark />
        </Pressable>
      </SaleBar>
      <View style={wide && styles.beside}>
        <View style={[styles.row, wide && styles.half]}>
          <Choice
            icon="warehouse"
            text={gudnama}
            label={`Gudang: ${gudnama}`}
            style={styles.half}
            disabled={selling}
            onPress={till.showModalPickerWarehouse}
          />
          <Choice
            icon="tag"
            text={sales || 'Pilih Sales'}
            style={styles.half}
            label={sales ? `Sales: ${sales}` : undefined}
            onPress={till.showModalPickerSales}
          />
        </View>
        <View style={[styles.row, wide && styles.half]}>
          <Search ref={searchRef} onSearch={onSearch} />
          <GroupButton icon="pills" text="Racikan" onPress={() => navigation.navigate('menuDetailRacikan', { isNew: true })} />
          <GroupButton icon="receipt" text="Resep" onPress={() => navigation.navigate('menuDetailResep')} />
        </View>
      </View>
      <View style={styles.customer}>
        <Tab icon="receipt" text={detail.pjresep || 'Tulis No. Resep'} onPress={till.showModalInputResep} />
        <Tab
          icon="user-alt"
          text={detail.pasnama || 'Pilih Pelanggan'}
          onPress={() => navigation.navigate('menuTransPenjualanDetailPasien')}
        />
        <Tab icon="user-md" text={detail.doknama || 'Pilih Dokter'} onPress={() => navigation.navigate('menuTransPenjualanDetailDokter')} />
      </View>
    </View>
  );
};

/**
 * Holds its search until that has been dealt with; what is typed counts when it is sent off. A scanner goes on typing meanwhile: a code
 * that came from elsewhere isn't shown, or the next one would be typed behind it.
 */
const Search = ({ ref, onSearch }: { ref: RefObject<TextInput | null>; onSearch: (text: string) => void }) => {
  const cari = useAppSelector((state) => state.transaksipenjualanReducer.cari);
  const [shown, setShown] = useState({ cari, text: cari, sent: true });
  // the same code may stand there again, about to be sent off
  const dealtWith = shown.sent && shown.text === shown.cari;
  if (shown.cari !== cari) setShown({ ...shown, cari, text: dealtWith ? '' : shown.text });
  return (
    <SearchField
      ref={ref}
      placeholder="Cari Data Obat"
      submitBehavior="submit"
      blurOnSubmit={false}
      style={styles.half}
      value={shown.text}
      onChangeText={(text) => setShown({ cari, text, sent: false })}
      onSubmitEditing={(event) => {
        const text = sentText(event);
        setShown({ cari, text, sent: true });
        if (ref.current) selectAll(ref.current, text);
        onSearch(text);
      }}
    />
  );
};

const Tab = ({ icon, text, onPress }: { icon: string; text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.tab} onPress={onPress}>
    <Icon name={icon} size={14} color={look.white} />
    <Text style={styles.tabText} numberOfLines={2}>
      {text}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  touch: { width: look.touch, height: look.touch, alignItems: 'center', justifyContent: 'center' },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: look.margin, paddingTop: 8 },
  beside: { flexDirection: 'row' },
  half: { flex: 1 },
  customer: { flexDirection: 'row', marginTop: 8, backgroundColor: look.deep },
  // as wide as its text, as far as there is room; a long name leaves some to the others
  tab: {
    minWidth: 92,
    flexGrow: 1,
    flexShrink: 1,
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 4,
  },
  tabText: { ...font.small, flexShrink: 1, lineHeight: 17, color: look.white },
});
