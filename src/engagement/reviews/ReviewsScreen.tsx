import { useCallback, useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { CustomImgS3 } from '#/core/cloud/CustomImgS3';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import type { RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { Empty } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { font, fullPage, look, portrait } from '#/core/ui/look';
import { Tabs } from '#/core/ui/Tabs';

import { qLoadListUlasan } from './documents';
import { Stars } from './Stars';

export type Review = RowOf<typeof qLoadListUlasan>;

const tabs = [
  { value: 0, text: 'BELUM DIBALAS' },
  { value: 1, text: 'SUDAH DIBALAS' },
];

/** What customers of the marketplace think of the outlet's products. */
export const ReviewsScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid');
  const [type, setType] = useState(0);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Ulasan" menuButton backButtonSpecial light customMarginBottom={10} />
      <Tabs tabs={tabs} value={type} onChange={setType} />
      {session && <ReviewList key={type} type={type} appid={session.appid} navigation={navigation} />}
    </View>
  );
};

const ReviewList = ({ type, appid, navigation }: { type: number; appid: string } & Pick<ScreenProps, 'navigation'>) => {
  const paged = usePagedQuery({
    query: qLoadListUlasan,
    variables: { appid, type, offset: 0, limit: 15 },
    rows: ({ loadListUlasan }) => rowsIn(loadListUlasan),
  });
  const { refresh } = paged;
  const draw = useCallback(
    (review: Review) => (
      <View style={styles.review}>
        <View style={styles.product}>
          <CustomImgS3
            appid={review.appid ?? ''}
            obatfoto={review.obatfoto}
            renderContent={(uri) => <Image source={{ uri }} style={styles.picture} />}
          />
          <Text numberOfLines={1} style={[font.strong, styles.grow]}>
            {review.obatnama}
          </Text>
        </View>
        <View style={styles.rating}>
          <Stars rating={Number(review.bintang)} size={15} />
          <Text style={font.small}>{review.tglulas}</Text>
        </View>
        <Text style={font.small}>{review.nama_lengkap}</Text>
        <Text style={font.strong}>{review.komentar}</Text>
        <View style={styles.rule} />
        {type === 0 ? (
          <Button
            kind="quiet"
            place="row"
            text="balas Ulasan"
            style={styles.answer}
            onPress={() => navigation.navigate('menuUlasanProdukBalas', { data: review, reload: refresh })}
          />
        ) : (
          <View style={styles.answered}>
            <Text style={font.small}>{review.tglbalas}</Text>
            <Text style={font.body}>{review.balasan}</Text>
          </View>
        )}
      </View>
    ),
    [type, navigation, refresh],
  );
  return (
    <PagedList
      paged={paged}
      refreshControl
      message={paged.rows.length ? undefined : <Empty icon="file" title="Data tidak ditemukan" hint="Sudah tidak ada data." />}
      keyOf={({ ulasanid }) => String(ulasanid)}
      renderItem={draw}
    />
  );
};

const styles = StyleSheet.create({
  grow: { flex: 1 },
  review: { gap: 6, padding: look.margin, borderBottomWidth: 12, borderBottomColor: look.soft },
  product: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: portrait(44),
  rating: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  rule: { height: 1, marginTop: 4, backgroundColor: look.line },
  answer: { alignSelf: 'flex-end' },
  answered: { gap: 2, marginTop: 4, padding: look.margin, borderRadius: look.radius, backgroundColor: look.soft },
});
