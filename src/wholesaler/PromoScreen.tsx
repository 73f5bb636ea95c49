import { useEffect, useMemo, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { graphql, type RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Empty } from '#/core/ui/Empty';
import { SentSearch } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';

const qPesanObat = graphql(`
  query ($input: reqPbfPesanObatLoad) {
    PbfPesanObatLoad(input: $input) {
      status
      data {
        obatidravika
        obatid
        obatnama
        obatstatus
        obatkandungan
        obatindikasi
        obatefeksamping
        obatkemasan
        obatdosis
        obatdeskripsi
        obattampil
        obatharga
        appid
        stgpbfcari
        obattampilharga
        namapbf
        kotaid
        _id
        kl_nama
        kl_kota
        obatsatuan1 {
          sonama11
          obathargajual11
          obatdiskon11
          obatdiskontext11
        }
        obatsatuan2 {
          sonama12
          obathargajual12
          obatdiskon12
          obatdiskontext12
        }
      }
    }
  }
`);
type Offer = RowOf<typeof qPesanObat>;

/** The first page of each search, to be shown while it is asked for again. */
const kept = new Map<string, Offer[]>();

const guide = [
  '1. Login ke Aplikasi Ravika versi Web',
  '2. Masuk ke menu Pesan Obat Online -> Pesan Obat ke PBF',
  '3. Pilih Obat yang akan dipesan ke PBF',
  '4. Lengkapi pesanan dengan Upload Surat Pesanan Obat',
  '5. Pesanan Anda sudah terkirim otomatis, tunggu Konfirmasi dari PBF untuk mendapatkan Invoice.',
];

/** What wholesalers offer at a discount, and how it is ordered. */
export const PromoScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'reg');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Data Obat Promo" backButtonSpecial menuButton disableNotif light />
      {session && <Offers {...session} />}
    </View>
  );
};

const Offers = ({ appid, reg }: Record<'appid' | 'reg', string>) => {
  const [cari, setCari] = useState('');
  const popup = useDialog();
  const input = { appid, reg, cari, limit: 10, offset: 0, sorting: 'diskon desc' };
  const paged = usePagedQuery({
    query: qPesanObat,
    variables: { input },
    rows: ({ PbfPesanObatLoad }) => rowsIn(PbfPesanObatLoad),
  });
  const { state, rows } = paged;
  const search = JSON.stringify(input);
  useEffect(() => {
    if (state === 'done' && rows.length) kept.set(search, rows.slice(0, 10));
  }, [state, rows, search]);
  const before = state === 'loading' ? kept.get(search) : undefined;
  const { show } = popup;
  const draw = useMemo(() => (offer: Offer) => <OfferCard offer={offer} onPress={() => show(undefined)} />, [show]);
  return (
    <View style={styles.place}>
      <SentSearch placeholder="Cari Nama Obat / Nama PBF / Kota" style={styles.search} onSearch={setCari} />
      <PagedList
        paged={before ? { ...paged, state: 'done', refreshing: true, rows: before } : paged}
        refreshControl
        numColumns={2}
        texts={{ failed: 'Terjadi kesalahan saat ambil data dokter.' }}
        message={state === 'done' && !rows.length ? <Empty hint="Tidak ada data yang ditemukan." /> : undefined}
        renderItem={draw}
      />
      <Popup phase={popup.phase} label="Cara Pesan Obat Online ke PBF" onPressOutside={() => popup.close()} onBack={() => popup.close()}>
        <DialogCard
          title="Cara Pesan Obat Online ke PBF"
          onClose={() => popup.close()}
          buttons={[{ text: 'Ok', kind: 'go', onPress: () => popup.close() }]}
        >
          {guide.map((line) => (
            <Text key={line} style={styles.line}>
              {line}
            </Text>
          ))}
        </DialogCard>
      </Popup>
    </View>
  );
};

const OfferCard = ({ offer, onPress }: { offer: Offer; onPress: () => void }) => {
  const { sonama11, obathargajual11, obatdiskon11, obatdiskontext11 } = offer.obatsatuan1 ?? {};
  return (
    <Pressable role="button" android_ripple={{ color: look.line }} style={styles.card} onPress={onPress}>
      <Text numberOfLines={2} style={styles.name}>
        {offer.obatnama}
      </Text>
      <Text numberOfLines={1} adjustsFontSizeToFit style={font.strong}>
        {toCurrency(obathargajual11)}
      </Text>
      <Text style={font.small}>{sonama11}</Text>
      {readAmount(obatdiskon11) > 0 && (
        <View style={styles.discount}>
          <Text style={styles.percent}>Diskon {toCurrency(obatdiskon11)}%</Text>
          <Text style={styles.before}>{toCurrency(obatdiskontext11)}</Text>
        </View>
      )}
      <Text numberOfLines={1} style={styles.seller}>
        {offer.kl_nama}
      </Text>
      <Text numberOfLines={1} style={font.small}>
        {offer.kl_kota}
      </Text>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1, paddingHorizontal: 6 },
  search: { marginHorizontal: 6, marginVertical: look.margin },
  card: {
    flex: 1,
    gap: 2,
    margin: 6,
    padding: look.margin,
    borderWidth: 1,
    borderColor: look.brand,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
    overflow: 'hidden',
  },
  name: { ...font.strong, color: look.deep },
  discount: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 8 },
  percent: { ...font.small, color: look.danger },
  before: { ...font.small, textDecorationLine: 'line-through' },
  seller: { ...font.small, marginTop: 4, fontWeight: 'bold', color: look.ink },
  line: { ...font.body, marginBottom: 8 },
});
