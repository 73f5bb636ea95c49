import { StatusBar } from 'expo-status-bar';
import { type RefObject, useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { selectAll } from '#/core/device/selectAll';
import type { Navigation } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppSelector } from '#/core/store/hooks';
import { Icon, type IconFamily } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { keyPressed } from '#/sale/search/scanning';
import { s } from '#/sale/styles';
import { useSaleHead } from '#/sale/useSaleHead';

import { GroupButton } from './GroupButton';
import type { TillHandle } from './SalePhoneScreen';

type Props = {
  navigation: Navigation;
  nama_lengkap: string;
  till: TillHandle;
  searchRef: RefObject<TextInput | null>;
  onSearch: (text: string) => void;
};

/** Who sells from where to whom, and the way to the items. */
export const Header = ({ navigation, nama_lengkap, till, searchRef, onSearch }: Props) => {
  const { top } = useSafeAreaInsets();
  // a phone held sideways has little height to give away
  const wide = useWindowDimensions().width >= 600;
  const { shfkode, gudnama, sales, selling, detail } = useSaleHead();
  return (
    <View>
      <StatusBar style="light" />
      <View style={[styles.bar, { paddingTop: top }]}>
        <Pressable role="button" aria-label="Kembali" style={styles.touch} onPress={till.handleBackPress}>
          <Icon name="chevron-left" size={20} color="white" />
        </Pressable>
        <View style={styles.who}>
          <Text style={[s.tHeaderBold, styles.name]} numberOfLines={1}>
            {nama_lengkap || '-'}
          </Text>
          <Text style={s.tHeader}>{shfkode}</Text>
        </View>
        <Pressable role="button" aria-label="Info Promo Member" style={styles.touch} onPress={till.showModalInfoPromo}>
          <View style={styles.info}>
            <Icon name="info" size={14} color="white" />
          </View>
        </Pressable>
      </View>
      <View style={wide && styles.beside}>
        <View style={[styles.row, wide && styles.half]}>
          <Choice icon="warehouse" text={gudnama} label={`Gudang: ${gudnama}`} disabled={selling} onPress={till.showModalPickerWarehouse} />
          <Choice
            icon="tag"
            text={sales || 'Pilih Sales'}
            label={sales ? `Sales: ${sales}` : undefined}
            onPress={till.showModalPickerSales}
          />
        </View>
        <View style={[styles.row, wide && styles.half]}>
          <SearchField ref={searchRef} onSearch={onSearch} />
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
    <Icon name={icon} size={15} />
    <Text style={styles.choiceText} numberOfLines={1}>
      {text}
    </Text>
  </Pressable>
);

/** Shows the last search; what is typed counts when it is sent off. A scanner goes on typing meanwhile. */
const SearchField = ({ ref, onSearch }: { ref: RefObject<TextInput | null>; onSearch: (text: string) => void }) => {
  const cari = useAppSelector((state) => state.transaksipenjualanReducer.cari);
  const [shown, setShown] = useState({ cari, text: cari });
  if (shown.cari !== cari) setShown({ cari, text: shown.text === shown.cari ? cari : shown.text });
  return (
    <View style={styles.search}>
      <Icon name="search" size={15} color={look.faint} />
      <TextInput
        ref={ref}
        aria-label="Cari Data Obat"
        placeholder="Cari Data Obat"
        placeholderTextColor={look.faint}
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType="search"
        selectTextOnFocus
        submitBehavior="submit"
        blurOnSubmit={false}
        style={styles.input}
        value={shown.text}
        onChangeText={(text) => {
          keyPressed();
          setShown({ cari, text });
        }}
        onSubmitEditing={() => {
          if (ref.current) selectAll(ref.current, shown.text);
          onSearch(shown.text);
        }}
      />
    </View>
  );
};

const Tab = ({ icon, type, text, onPress }: { icon: string; type?: IconFamily; text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.tab} onPress={onPress}>
    <Icon type={type} name={icon} size={14} color="white" />
    <Text style={styles.tabText} numberOfLines={1}>
      {text}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4, backgroundColor: themeobject.main },
  touch: { width: look.touch, height: 56, alignItems: 'center', justifyContent: 'center' },
  who: { flex: 1 },
  name: { fontSize: 19 },
  info: {
    width: 28,
    height: 28,
    borderRadius: 14,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: themeobject.dangercolor,
  },
  row: { flexDirection: 'row', gap: 8, paddingHorizontal: 10, paddingTop: 8 },
  beside: { flexDirection: 'row' },
  half: { flex: 1 },
  choice: {
    flex: 1,
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 12,
    borderRadius: 8,
    backgroundColor: look.soft,
  },
  locked: { opacity: 0.6 },
  choiceText: { flex: 1, fontSize: 14, color: look.ink },
  search: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingLeft: 12,
    borderWidth: 1,
    borderColor: look.line,
    borderRadius: 8,
    backgroundColor: 'white',
  },
  input: { flex: 1, minWidth: 0, minHeight: 46, paddingVertical: 6, paddingRight: 10, fontSize: 16, color: look.ink },
  customer: { flexDirection: 'row', gap: 2, marginTop: 8, backgroundColor: themeobject.main },
  tab: {
    flex: 1,
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    paddingHorizontal: 8,
  },
  tabText: { flexShrink: 1, fontSize: 13, fontWeight: 'bold', color: 'white' },
});
