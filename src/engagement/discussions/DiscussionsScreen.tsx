import { useCallback } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import type { RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { font, fullPage, look } from '#/core/ui/look';

import { qLoadListDiskusi } from './documents';
import { customerPhoto, Photo, Writer } from './Writer';

type Row = RowOf<typeof qLoadListDiskusi>;

/** What customers of the marketplace ask about the outlet's products. */
export const DiscussionsScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid');
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Diskusi Produk" menuButton backButtonSpecial />
      {session && <Discussions appid={session.appid} navigation={navigation} />}
    </View>
  );
};

const Discussions = ({ appid, navigation }: { appid: string } & Pick<ScreenProps, 'navigation'>) => {
  const paged = usePagedQuery({
    query: qLoadListDiskusi,
    variables: { appid, offset: 0, limit: 15 },
    rows: ({ loadListDiskusi }) => rowsIn(loadListDiskusi),
  });
  const { change, renew } = paged;
  const openOne = useCallback(
    ({ diskusiid }: Row) => {
      change((rows) => rows.map((row) => (row.diskusiid === diskusiid ? { ...row, flagdiskusi: 0 } : row)));
      navigation.navigate('menuDiskusiProdukDetail', { diskusiid: diskusiid ?? '', pengirim: '1', reload: renew });
    },
    [change, renew, navigation],
  );
  const draw = useCallback((row: Row) => <DiscussionRow row={row} onPress={openOne} />, [openOne]);
  return (
    <PagedList
      paged={paged}
      refreshControl
      message={paged.rows.length ? undefined : 'Data tidak ditemukan'}
      keyOf={({ diskusiid }) => String(diskusiid)}
      renderItem={draw}
    />
  );
};

const DiscussionRow = ({ row, onPress }: { row: Row; onPress: (row: Row) => void }) => (
  <Pressable
    role="button"
    android_ripple={{ color: look.line }}
    style={[styles.row, row.flagdiskusi === 1 && styles.fresh]}
    onPress={() => onPress(row)}
  >
    <Photo uri={customerPhoto(row.logo)} size={48} />
    <View style={styles.texts}>
      <Writer side="Pengguna" name={row.nama_lengkap} />
      <Text numberOfLines={1} style={font.small}>
        {row.obatnama}
      </Text>
      <Text style={font.body}>{row.diskusi}</Text>
      <View style={styles.foot}>
        <Text style={[font.label, styles.date]}>{row.tgldiskusi}</Text>
        <Icon name="comment" size={14} color={look.muted} />
        <Text style={font.small}>{Number(row.jumlahchat) - 1}</Text>
      </View>
    </View>
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    gap: 12,
    padding: look.margin,
    borderLeftWidth: 4,
    borderLeftColor: 'transparent',
    borderTopWidth: 1,
    borderTopColor: 'transparent',
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  fresh: { borderLeftColor: look.brand, borderTopColor: look.brand, borderBottomColor: look.brand },
  texts: { flex: 1, gap: 4 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  date: { flex: 1 },
});
