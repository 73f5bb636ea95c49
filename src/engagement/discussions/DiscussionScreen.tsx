import { useApolloClient, useQuery } from '@apollo/client/react';
import { useCallback, useEffect, useEffectEvent, useState } from 'react';
import { FlatList, Image, StyleSheet, Text, View } from 'react-native';

import { MessageField } from '#/core/chat/MessageField';
import { CustomImgS3 } from '#/core/cloud/CustomImgS3';
import { systemAlert } from '#/core/device/alert';
import { getSekarang } from '#/core/format/dates';
import { isSameText, noAnswer } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import { PagedList } from '#/core/lists/PagedList';
import { rowsThere } from '#/core/lists/rowsThere';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import type { DataOf, RowOf } from '#/core/server/graphql';
import { getRavika } from '#/core/stage/config';
import { Empty, Failed } from '#/core/ui/Empty';
import { KeyboardSpace } from '#/core/ui/form/KeyboardSpace';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, look } from '#/core/ui/look';
import { FullLoading, ProgressDialog, SmallLoading } from '#/core/ui/Progress';

import { mTambahDiskusi, qLoadChatDiskusi, qLoadDetailDiskusi } from './documents';
import { customerPhoto, Photo, Writer } from './Writer';

export type DiscussionParams = {
  diskusiid: number | string;
  /** Which side reads: "1" the seller. */
  pengirim: string;
  /** Reads the list again once the reader has left. */
  reload: () => void;
};

type Discussion = DataOf<typeof qLoadDetailDiskusi>;
type Reply = RowOf<typeof qLoadChatDiskusi>;

/** One customer's question about a product, with its replies. */
export const DiscussionScreen = ({ navigation, route: { params } }: ScreenProps<DiscussionParams>) => {
  const { diskusiid = 0, pengirim = '0' } = params ?? {};
  const left = useEffectEvent(() => params?.reload());
  useEffect(() => () => left(), []);
  const { data, error, loading, refetch } = useQuery(qLoadDetailDiskusi, {
    variables: { diskusiid: Number(diskusiid), pengirim },
    fetchPolicy: 'no-cache',
    notifyOnNetworkStatusChange: true,
  });
  const found = data?.loadDetailDiskusi;
  if (found?.status === 1 && found.data) return <Thread discussion={found.data} navigation={navigation} />;
  return (
    <View style={styles.page}>
      <HeaderCustom navigation={navigation} title="Diskusi Produk" backButton notifOrderChatVisible={false} />
      {loading ? (
        <FullLoading />
      ) : found?.status === 0 ? (
        <Empty title="Tidak ada data" />
      ) : (
        <Failed title={error ? 'Error' : 'Failed get Data'} hint={error && noAnswer} onAgain={() => void refetch()} />
      )}
    </View>
  );
};

const Thread = ({ discussion, navigation }: { discussion: Discussion } & Pick<ScreenProps, 'navigation'>) => {
  const { diskusiid, diskusi, tgldiskusi, nama_lengkap, logo, obatnama, obatfoto, appid } = discussion;
  const client = useApolloClient();
  const first = { diskusiid: diskusiid ?? 0, offset: 0, limit: 15 };
  const paged = usePagedQuery({ query: qLoadChatDiskusi, variables: first, rows: ({ loadChatDiskusi }) => rowsIn(loadChatDiskusi) });
  /** What was sent here stands in the thread at once: the list may take a while, and whoever doesn't see his words writes them again. */
  const [sent, setSent] = useState<Reply[]>([]);
  const isIn = (rows: readonly Reply[], { diskusi: words, tgldiskusi: at }: Pick<Reply, 'diskusi' | 'tgldiskusi'>) =>
    rows.some((reply) => reply.pengirim === 1 && isSameText(words, reply.diskusi) && at === reply.tgldiskusi);
  const replies = [...sent.filter((own) => !isIn(paged.rows, own)), ...paged.rows];
  const [text, setText] = useState('');

  const create = useCreate();
  const [send, sending] = useAction(async (words: string) => {
    if (!words) return systemAlert('', 'Diskusi tidak boleh kosong!');
    const entry = { diskusi: words, tgldiskusi: getSekarang() };
    /** What an earlier try has sent. */
    let there: string | undefined;
    const saved = await create({
      entry,
      look: async (tried) => {
        const rows = await rowsThere(client, { query: qLoadChatDiskusi, variables: first }, ({ loadChatDiskusi }) => loadChatDiskusi);
        const present = rows.filter((row) => row !== null);
        there = tried.find((one) => isIn(present, one))?.diskusi;
        return there !== undefined;
      },
      make: () =>
        answerOf(
          client.mutate({ mutation: mTambahDiskusi, variables: { ...entry, diskusiid: first.diskusiid, pengirim: 1 } }),
          'actionTambahDiskusi',
          'not 0',
        ),
    });
    if (saved.kind === 'refused') return systemAlert('', saved.message || 'Terjadi kesalahan pada server.');
    if (saved.kind === 'done' && there === undefined) setSent([{ ...entry, detailid: null, pengirim: 1, nama: null, foto: null }, ...sent]);
    // without an answer it may be there all the same
    paged.renew();
    if (saved.kind === 'failed') return systemAlert('', `${noAnswer}\n${maybeSaved}`);
    // the user reads it before he sends these words, too
    return there === undefined || there === words ? setText('') : void tellOfEarlier(there);
  });

  const draw = useCallback(({ item }: { item: Reply }) => <ReplyRow reply={item} />, []);
  return (
    <View style={styles.page}>
      <HeaderCustom
        navigation={navigation}
        title="Diskusi Produk"
        backButton
        notifOrderChatVisible={false}
        customRightButton={() => <IconTouch label="Muat ulang" name="redo" color={look.white} onPress={paged.refresh} />}
      />
      <KeyboardSpace>
        <View style={styles.thread}>
          <View style={styles.product}>
            <CustomImgS3
              appid={appid ?? ''}
              obatfoto={obatfoto}
              renderContent={(uri) => <Image source={{ uri }} style={styles.productPicture} />}
            />
            <Text numberOfLines={2} style={[font.strong, styles.grow]}>
              <Text style={font.small}>Untuk </Text>
              {obatnama}
            </Text>
          </View>
          <View style={styles.question}>
            <Photo uri={customerPhoto(logo)} size={44} />
            <View style={styles.texts}>
              <Text style={font.strong}>{nama_lengkap}</Text>
              <Text style={font.label}>{tgldiskusi}</Text>
              <Text style={font.body}>{diskusi}</Text>
            </View>
          </View>
          {paged.state !== 'failed' && replies.length ? (
            <FlatList
              inverted
              data={replies}
              renderItem={draw}
              keyExtractor={({ detailid, tgldiskusi: at, diskusi: words }) => String(detailid ?? `${at} ${words}`)}
              keyboardShouldPersistTaps="handled"
              onEndReached={paged.loadMore}
              onEndReachedThreshold={0.1}
              ListFooterComponent={
                paged.more === 'failed' ? (
                  <Failed title="Gagal mengambil data. Silakan coba kembali" onAgain={paged.loadMore} />
                ) : paged.ended ? null : (
                  <SmallLoading />
                )
              }
            />
          ) : (
            <View style={styles.grow}>
              <PagedList paged={paged} renderItem={() => null} message="Data tidak ditemukan" />
            </View>
          )}
          <View style={styles.box}>
            <MessageField
              submitBehavior="submit"
              returnKeyType="send"
              placeholder="Tulis komentar Anda"
              value={text}
              onChangeText={setText}
              onSubmitEditing={({ nativeEvent }) => void send(nativeEvent.text)}
            />
            <IconTouch label="Kirim" type="MaterialIcons" name="send" size={24} onPress={() => void send(text)} />
          </View>
        </View>
      </KeyboardSpace>
      <ProgressDialog visible={sending} message="Loading..." />
    </View>
  );
};

const ReplyRow = ({ reply: { pengirim, foto, nama, diskusi, tgldiskusi } }: { reply: Reply }) => (
  <View style={styles.reply}>
    <Photo uri={!foto || pengirim === 2 ? customerPhoto(foto) : `${getRavika()}foto/${foto}`} size={36} />
    <View style={styles.texts}>
      <Writer side={pengirim === 1 ? 'Penjual' : 'Pengguna'} name={nama} />
      <Text selectable style={styles.bubble}>
        {diskusi}
      </Text>
      <Text style={font.label}>{tgldiskusi}</Text>
    </View>
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.soft },
  thread: { ...column, flex: 1 },
  grow: { flex: 1 },
  product: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: look.margin, backgroundColor: look.white },
  productPicture: { width: 44, height: 44, borderRadius: look.radius },
  question: {
    flexDirection: 'row',
    gap: 12,
    padding: look.margin,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    borderColor: look.line,
    backgroundColor: look.white,
  },
  texts: { flex: 1, gap: 4 },
  reply: { flexDirection: 'row', gap: 12, paddingHorizontal: look.margin, paddingVertical: 8 },
  bubble: {
    ...font.body,
    alignSelf: 'flex-start',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
    overflow: 'hidden',
  },
  box: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    padding: 8,
    borderTopWidth: 1,
    borderColor: look.line,
    backgroundColor: look.white,
  },
});
