import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { CustomImgS3 } from '#/core/cloud/CustomImgS3';
import { getTGLFULL } from '#/core/format/dates';
import { PagedList } from '#/core/lists/PagedList';
import { useListChange } from '#/core/lists/useListChange';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import type { RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { s3MartConfig } from '#/core/stage/config';
import { AddButton } from '#/core/ui/AddButton';
import { Button } from '#/core/ui/Button';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, look } from '#/core/ui/look';
import { Tile } from '#/core/ui/Tile';

import { mDeleteStatus, qLoadStatus } from './documents';
import { LinkedText } from './LinkedText';

type Post = RowOf<typeof qLoadStatus>;

/** What the outlet tells the customers of its shop on the marketplace. */
export const PostsScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'uid');
  return (
    <View style={styles.page}>
      <HeaderCustom navigation={navigation} title="Status" menuButton backButtonSpecial />
      {session && <Posts appid={session.appid} uid={session.uid} navigation={navigation} />}
    </View>
  );
};

const Posts = ({ appid, uid, navigation }: Record<'appid' | 'uid', string> & Pick<ScreenProps, 'navigation'>) => {
  const client = useApolloClient();
  const paged = usePagedQuery({
    query: qLoadStatus,
    variables: { appid, statusuid: uid, limit: 15, offset: 0 },
    rows: ({ loadStatus2 }) => rowsIn(loadStatus2),
  });
  const { refresh } = paged;
  const { change, progress } = useListChange(paged);
  const { ask, alerts } = useAlerts();
  const kinds = useDialog();
  const [whole, setWhole] = useState<readonly (number | null)[]>([]);

  const remove = (statusid: number | null) =>
    ask({ message: 'Apakah Anda yakin menghapus status ini ?' }, () => {
      const failed = 'Terjadi kesalahan saat hapus status.';
      void change({
        send: () => answerOf(client.mutate({ mutation: mDeleteStatus, variables: { statusid } }), 'deleteStatus'),
        edit: (rows) => rows.filter((post) => post.statusid !== statusid),
        failed,
        refused: () => failed,
      });
    });
  const write = (banyak: '0' | '1') => kinds.close(() => navigation.navigate('menuAddStatus', { banyak, refresh }));
  return (
    <View style={styles.list}>
      <PagedList
        paged={paged}
        refreshControl
        message={paged.rows.length ? undefined : 'Data tidak ditemukan'}
        keyOf={({ statusid }) => String(statusid)}
        renderItem={(post) => (
          <PostCard
            post={post}
            whole={whole.includes(post.statusid)}
            onWhole={(on) => setWhole(on ? [...whole, post.statusid] : whole.filter((id) => id !== post.statusid))}
            onEdit={() => navigation.navigate('menuAddStatus', { statusid: post.statusid ?? undefined, refresh })}
            onRemove={() => remove(post.statusid)}
          />
        )}
      />
      <AddButton label="Tambah Status" onPress={() => kinds.show(undefined)} />
      <Popup phase={kinds.phase} label="Tambah Status" onBack={() => kinds.close()}>
        <DialogCard buttons={[{ text: 'Batal', kind: 'stop', onPress: () => kinds.close() }]}>
          <View style={styles.kinds}>
            <Tile name="file-alt" text="Satu Status" onPress={() => write('0')} />
            <Tile name="copy" text="Banyak Status" onPress={() => write('1')} />
          </View>
        </DialogCard>
      </Popup>
      {progress}
      {alerts}
    </View>
  );
};

type CardProps = { post: Post; whole: boolean; onWhole: (on: boolean) => void; onEdit: () => void; onRemove: () => void };

const PostCard = ({ post, whole, onWhole, onEdit, onRemove }: CardProps) => {
  const { appid, obatkode, obatnama, tglstatus, statusgambar } = post;
  const text = post.status ?? '';
  const long = text.length >= 240;
  const { config, folder } = s3MartConfig();
  return (
    <View style={styles.card}>
      {Boolean(obatkode) && <Text style={font.strong}>{obatkode}</Text>}
      {Boolean(obatnama) && <Text style={font.strong}>{obatnama}</Text>}
      <Text style={font.small}>{getTGLFULL(tglstatus ?? '')}</Text>
      <LinkedText text={text} numberOfLines={whole ? undefined : 5} style={styles.text} />
      {long && (
        <Pressable role="button" style={styles.more} onPress={() => onWhole(!whole)}>
          <Text style={styles.moreText}>{whole ? 'Lebih Sedikit' : 'Lihat Selengkapnya'}</Text>
        </Pressable>
      )}
      {Boolean(statusgambar) && (!long || whole) && (
        <CustomImgS3
          storageConf={{ config, file: `${folder}/${appid}/${statusgambar}.jpeg` }}
          prefix="status"
          renderContent={(uri) => <Image source={{ uri }} style={styles.picture} />}
        />
      )}
      <View style={styles.actions}>
        <Button kind="quiet" place="row" icon="pencil-alt" text="Ubah" onPress={onEdit} />
        <Button kind="quiet" place="row" icon="trash" text="Hapus" textColor={look.danger} onPress={onRemove} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.soft },
  list: { ...column, flex: 1 },
  card: { gap: 4, marginTop: 8, padding: look.margin, backgroundColor: look.white },
  text: { ...font.body, lineHeight: 23, marginTop: 4 },
  more: { minHeight: look.touch, justifyContent: 'center', alignSelf: 'flex-start' },
  moreText: { ...font.small, color: look.deep, textDecorationLine: 'underline' },
  picture: { width: '100%', aspectRatio: 1, marginTop: 8, borderRadius: look.radius, backgroundColor: look.soft },
  actions: { flexDirection: 'row', gap: 8 },
  kinds: { flexDirection: 'row', justifyContent: 'space-around' },
});
