import { useCallback, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { ReadyForCodes, useSearchedCodes } from '#/core/ui/dialog/ScannedCodes';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { column, fullPage, look } from '#/core/ui/look';

import { MasterobatV2, type Medicine } from './documents';
import { type Found, usePicture } from './usePicture';

type Who = Record<'appid' | 'reg' | 'kl_id', string>;
/** `dummyR` makes each new search a request of its own. */
type Search = { cari: string; dummyR?: string };
const searchFor = (cari: string): Search => ({ cari, dummyR: String(Date.now()) });

/** The outlet's medicines with their pictures; each leads to its own. */
export const PicturesScreen = ({ navigation }: ScreenProps) => {
  const who = useSession('appid', 'reg', 'kl_id');
  const [typed, setTyped] = useState('');
  const [search, setSearch] = useState(() => searchFor(''));
  const apply = (text: string) => {
    const cari = text.trim();
    setTyped(cari);
    setSearch((now) => (now.cari === cari ? now : searchFor(cari)));
  };
  useSearchedCodes(apply);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Ubah Gambar Obat" light backButton menuButton />
      <View style={styles.search}>
        <SearchField
          placeholder="Ketik Barcode / Kode / Nama Obat"
          autoFocus
          value={typed}
          returnKeyType="done"
          enterKeyHint="done"
          onChangeText={setTyped}
          onSubmitEditing={() => apply(typed)}
          onBlur={() => apply(typed)}
          onClear={() => apply('')}
          onScan={() => navigation.navigate('menuScanBarcode', { backButton: true, getBarcode: apply })}
        />
      </View>
      {who && <Medicines {...{ who, search, navigation }} />}
      <ReadyForCodes />
    </View>
  );
};

const Medicines = ({ who, search, navigation }: { who: Who; search: Search; navigation: Navigation }) => {
  const { appid } = who;
  const paged = usePagedQuery({
    query: MasterobatV2,
    variables: { inputMasobat: { ...who, ...search, limit: 10, offset: 0, sorting: '' } },
    rows: ({ MasterobatV2: answer }) => {
      if (!answer) throw new Error('the answer is empty');
      return answer.obat;
    },
    next: ({ variables: { inputMasobat }, rows }, shown) => {
      const { dummyR: first, limit = 0, offset: last = 0, ...input } = inputMasobat!;
      // services don't count
      const goods = shown.filter(({ obatjenis }) => obatjenis !== 'JASA').length;
      // a page with nothing but rows that are shown already: on behind it
      const offset = first || goods > last ? goods : last + limit;
      return rows.length < limit ? null : { inputMasobat: { ...input, limit: 5, offset } };
    },
    // so they may come again
    keyOf: ({ obatid }) => obatid,
  });
  const [known, setKnown] = useState<Found>(() => new Map());
  const { refresh: readAgain } = paged;
  const refresh = useCallback(() => {
    // a picture that wasn't found may only have been out of reach
    setKnown((now) => new Map([...now].filter(([, address]) => address)));
    readAgain();
  }, [readAgain]);
  const draw = useCallback(
    (medicine: Medicine) => (
      <MedicineRow
        {...{ medicine, appid, known }}
        onPress={() => navigation.navigate('menuDetailGambarObat', { url: medicine.obatfoto, obatid: medicine.obatid!, refresh })}
      />
    ),
    [appid, known, navigation, refresh],
  );
  return (
    <PagedList
      paged={{ ...paged, refresh }}
      refreshControl
      keyOf={({ obatid }) => String(obatid)}
      renderItem={draw}
      message={paged.state === 'done' && !paged.rows.length ? `Obat "${search.cari}" tidak ditemukan!` : undefined}
      texts={{ failed: 'Gagal mengambil data obat!', end: 'Sudah tidak ada data!' }}
    />
  );
};

type RowProps = { medicine: Medicine; appid: string; known: Found; onPress: () => void };

const MedicineRow = ({ medicine, appid, known, onPress }: RowProps) => {
  const { obatkode, obatnama, obatjenis, golonama, katonama, obatfoto } = medicine;
  const address = usePicture(appid, obatfoto, known);
  const thumbnail = address ? (
    <Image source={{ uri: address }} style={styles.picture} />
  ) : (
    <View style={styles.picture}>
      <Icon type="MaterialCommunityIcons" name="image-plus" size={32} color={look.faint} />
    </View>
  );
  return (
    <ListRow
      name={obatnama ?? '-'}
      facts={[obatkode || '-', obatjenis === 'PAKET' ? 'Paket Kesehatan' : golonama || '-', katonama || '-']}
      label={`Gambar ${obatnama}`}
      before={thumbnail}
      onPress={onPress}
    />
  );
};

const styles = StyleSheet.create({
  search: { ...column, padding: look.margin },
  picture: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.radius,
    backgroundColor: look.soft,
  },
});
