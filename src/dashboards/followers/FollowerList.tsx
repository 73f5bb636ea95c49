import { useCallback } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { graphql } from '#/core/server/graphql';
import { getPasienUrl } from '#/core/stage/config';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { fullPage, portrait } from '#/core/ui/look';

const qFollower = graphql(`
  query Follower($appid: String, $limit: Int, $offset: Int, $jenis: Int) {
    loadFollower(appid: $appid, limit: $limit, offset: $offset, jenis: $jenis) {
      status
      message
      data {
        userid
        nama_lengkap
        logo
      }
    }
  }
`);

type Follower = { userid: number | null; nama_lengkap: string | null; logo: string | null };

/** `jenis`: 1 who follows the pharmacy, 2 who follows the clinic. */
export type FollowerParams = { kl_nama?: string; app_id?: string; jenis?: number };

/** The people who follow an outlet in the patients' app. */
export const FollowerList = ({ navigation, route: { params } }: ScreenProps<FollowerParams>) => {
  const { kl_nama = '', app_id, jenis = 1 } = params ?? {};
  const paged = usePagedQuery({
    query: qFollower,
    variables: { appid: app_id, limit: 15, offset: 0, jenis },
    rows: (answer) => answer.loadFollower?.data,
  });
  const renderItem = useCallback(({ nama_lengkap, logo }: Follower) => {
    const uri = `${getPasienUrl()}foto/${encodeURIComponent(logo || 'default-user.jpg')}`;
    return <ListRow name={nama_lengkap ?? ''} before={<Image source={{ uri }} accessible={false} style={styles.photo} />} />;
  }, []);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={`Follower ${kl_nama}`} backButton menuButton />
      <PagedList paged={paged} renderItem={renderItem} keyOf={({ userid }) => String(userid)} texts={{ end: '' }} refreshControl />
    </View>
  );
};

const styles = StyleSheet.create({
  photo: portrait(44),
});
