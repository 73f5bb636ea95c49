import { useCallback, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { getTGLFULL, tglSpasi } from '#/core/format/dates';
import { pbfStatus } from '#/core/format/orderStatus';
import { advice } from '#/core/format/text';
import { usePeriod } from '#/core/hooks/usePeriod';
import { useReturn } from '#/core/hooks/useReturn';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { noOrders, OrderListHead } from '#/core/orders/OrderListHead';
import { graphql, type RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { getRavika } from '#/core/stage/config';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { column, fullPage, portrait } from '#/core/ui/look';

const qLapTrans = graphql(`
  query ($input: inputLapTransPBF) {
    loadLapTransPBF(input: $input) {
      status
      message
      data {
        popno
        poptanggal
        popstatus
        popid
        nama_apotek
        popjenis
        logo
        alamat
        notelp
        popongkir
        appid_pel
      }
    }
  }
`);
export type DeliveryRow = RowOf<typeof qLapTrans>;

/** What a wholesaler's own courier has to bring to outlets. */
export const PbfDeliveryListScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'uid', 'lvl');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Pengiriman Pesanan Online" backButtonSpecial menuButton disableNotif light />
      {session && <Deliveries session={session} navigation={navigation} />}
    </View>
  );
};

type Props = { session: Record<'appid' | 'uid' | 'lvl', string> } & Pick<ScreenProps, 'navigation'>;

const Deliveries = ({ session: { appid, uid, lvl }, navigation }: Props) => {
  const [period, setPeriod] = usePeriod();
  const [cari, setCari] = useState('');
  const input = {
    ...{ a: appid, cari: '4', tanggalawal: tglSpasi(period.from), tanggalakhir: tglSpasi(period.to) },
    ...{ offset: 0, limit: 15, carimobile: cari, lvl, uid_kirim: uid },
  };
  const paged = usePagedQuery({
    query: qLapTrans,
    variables: { input },
    rows: ({ loadLapTransPBF }) => {
      if (Number(loadLapTransPBF?.status) === 0) throw new Error('the server refuses the list');
      return rowsIn(loadLapTransPBF);
    },
    keyOf: ({ popid }) => popid,
    shrinks: true,
  });
  // what was delivered on another screen has left the list
  useReturn(navigation, paged.renew);
  const draw = useCallback(
    (row: DeliveryRow) => (
      <ListRow
        name={row.popno ?? ''}
        facts={[
          getTGLFULL(row.poptanggal).split(',')[0],
          row.nama_apotek ?? '',
          Number(row.popstatus) === pbfStatus.paid ? 'Pembayaran Berhasil' : 'Pesanan sedang dikirim',
        ]}
        before={<Image source={{ uri: `${getRavika()}foto/${row.logo || 'IdentityDefault.png'}` }} alt="" style={styles.logo} />}
        onPress={() => navigation.navigate('menuAntarDetailPBF', { data: row })}
      />
    ),
    [navigation],
  );
  return (
    <View style={styles.place}>
      <OrderListHead hint="Cari No. Faktur, Apotek, Nama Obat" onSearch={setCari} period={period} onPeriod={setPeriod} withinMonth />
      <PagedList
        paged={paged}
        refreshControl
        keyOf={({ popid }) => String(popid)}
        texts={{ failed: `Gagal mengambil data! [EK000] ${advice}` }}
        message={paged.state === 'done' && !paged.rows.length ? noOrders : undefined}
        renderItem={draw}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  logo: portrait(48),
});
