import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Image, StyleSheet, Text, TextInput, View } from 'react-native';

import { noPicture, UploadGambarS3 } from '#/core/cloud/pictures';
import { signedLink } from '#/core/cloud/storage';
import { growing } from '#/core/device/growing';
import { requestCameraPermission, requestStoragePermission } from '#/core/device/permissions';
import { launchCamera, launchImageLibrary, type PickerAnswer } from '#/core/device/pictures';
import { getSekarang } from '#/core/format/dates';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, useCreate } from '#/core/hooks/useCreate';
import { rowsThere } from '#/core/lists/rowsThere';
import type { ScreenProps } from '#/core/navigation/types';
import { useContentCame } from '#/core/navigation/useContentCame';
import type { Id } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import type { VariablesOf } from '#/core/server/graphql';
import { joinUrl, postForm } from '#/core/server/post';
import { useSession } from '#/core/session/useSession';
import { branch } from '#/core/stage/branch';
import { s3MartConfig } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { keyPressed } from '#/core/ui/dialog/scanning';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Failed } from '#/core/ui/Empty';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { Tile } from '#/core/ui/Tile';
import { snackSuccess, snackWarning } from '#/core/ui/toast';

import { mInsertStatus, mUpdateStatus, qLoadStatus } from './documents';
import { type Item, ItemPicker } from './ItemPicker';

export type PostFormParams = {
  /** "1": one post after the other. */
  banyak?: '0' | '1';
  /** The post to change. */
  statusid?: number;
  /** Reads the list again. */
  refresh: () => void;
};

type Session = Record<'appid' | 'uid' | 'reg' | 'kl_id', string>;
/** `name`: what the storage calls it, once it is there. */
type Picture = { uri: string; name?: string };
/** Without an item's id none was ever chosen; 0 says that it was taken away. */
type Post = Item & { status: string; picture?: Picture };
type Sent = { tglstatus: string; status: string };

const noItem = { obatid: null, obatkode: null, obatnama: null };
const empty: Post = { ...noItem, status: '' };

/** Writes posts, or changes one. */
export const PostFormScreen = ({ navigation, route: { params } }: ScreenProps<PostFormParams>) => {
  const session = useSession('appid', 'uid', 'reg', 'kl_id');
  const statusid = params?.statusid;
  const [post, setPost] = useState<Post | 'loading' | 'failed'>(statusid === undefined ? empty : 'loading');
  const load = async () => {
    setPost('loading');
    setPost((await loadPost(statusid!)) ?? 'failed');
  };
  const start = useEffectEvent(() => {
    if (statusid !== undefined) void load();
  });
  useEffect(() => start(), []);
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title={statusid === undefined ? 'Tambah Status' : 'Ubah Status'} backButton />
      {post === 'failed' && <Failed title="Terjadi kesalahan saat load data status" onAgain={() => void load()} />}
      {session && typeof post === 'object' && <PostForm first={post} session={session} params={params} navigation={navigation} />}
      <ProgressDialog visible={post === 'loading'} message="Loading..." />
    </View>
  );
};

type Stored = { appid: string; obatid?: Id | null; status: string; obatnama?: string; obatkode?: string; statusgambar?: string };

/** Nothing when it can't be had. */
async function loadPost(statusid: number): Promise<Post | undefined> {
  const answer = await postForm<{ data?: Stored }>(joinUrl(branch.serverMart, 'mob-status/detail-status'), { statusid }, { done: 'any' });
  const found = answer.kind === 'done' ? answer.data.data : undefined;
  if (!found) return undefined;
  const { appid, obatid = null, obatkode = null, obatnama = null, status, statusgambar } = found;
  const post = { obatid: obatid === null ? null : Number(obatid), obatkode, obatnama, status };
  if (!statusgambar) return post;
  const { config, folder } = s3MartConfig();
  const uri = await signedLink(config, `status/public/${folder}/${appid}/${statusgambar}.jpeg`).catch(() => {
    snackWarning('Terjadi kesalahan saat load gambar s3');
    return noPicture;
  });
  return { ...post, picture: { uri, name: statusgambar } };
}

type Props = { first: Post; session: Session; params: PostFormParams | undefined } & Pick<ScreenProps, 'navigation'>;

const PostForm = ({ first, session, params, navigation }: Props) => {
  const { appid, uid } = session;
  const { statusid, banyak = '0', refresh } = params ?? {};
  const several = banyak === '1';
  const client = useApolloClient();
  const [post, setPost] = useState(first);
  const set = (change: Partial<Post>) => setPost((now) => ({ ...now, ...change }));
  const [picking, setPicking] = useState(false);
  const [opened] = useState(() => String(Date.now()));
  const { warn, alerts } = useAlerts();

  useEffect(() => void requestCameraPermission().then(requestStoragePermission), []);
  // a picture is made smaller first: until then the post can't be saved without it
  const [take, taking] = useAction(async (allowed: Promise<boolean>, refused: string, launch: () => Promise<PickerAnswer>) => {
    if (!(await allowed)) return snackWarning(refused);
    const uri = (await launch().catch(() => undefined))?.assets[0]?.uri;
    if (uri) set({ picture: { uri } });
  });
  const fromGallery = () =>
    take(requestStoragePermission(), 'Aktifkan izin akses file di aplikasi ini!', () =>
      launchImageLibrary({ maxWidth: 500, quality: 0.5 }),
    );
  const fromCamera = () =>
    take(requestCameraPermission(), 'Aktifkan izin akses kamera di aplikasi ini!', () =>
      launchCamera({ maxWidth: 500, maxHeight: 500, quality: 1, saveToPhotos: true }),
    );

  const create = useCreate();
  /** 0 for a single post; of several the first has 1, the others 2. */
  const place = useRef(Number(banyak));
  const change = (variables: VariablesOf<typeof mUpdateStatus>) =>
    answerOf(client.mutate({ mutation: mUpdateStatus, variables }), 'updateStatus');
  /** The post that one of these tries has made, by its time and text. */
  const find = async (tried: Sent[]) => {
    const variables = { appid, statusuid: uid, limit: 15, offset: 0 };
    const rows = await rowsThere(client, { query: qLoadStatus, variables }, ({ loadStatus2 }) => loadStatus2);
    const has = (row: Record<keyof Sent, string | null>, key: keyof Sent) => tried.some((one) => one[key] === row[key]);
    return rows.find((row) => row && has(row, 'tglstatus') && has(row, 'status'));
  };
  const [save, saving] = useAction(async () => {
    const { status, obatid, picture } = post;
    if (!status) return warn('Harap isi status!');
    let statusgambar = picture?.name;
    if (picture && !statusgambar) {
      const { config, folder } = s3MartConfig();
      const stored = await UploadGambarS3(picture.uri, 'image', `${folder}/${appid}`, { bucket: config });
      if (!stored.status) return snackWarning('Terjadi kesalahan saat upload gambar S3.');
      statusgambar = stored.name;
      set({ picture: { ...picture, name: statusgambar } });
    }
    if (statusid !== undefined) {
      const saved = await change({ statusid, obatid, status, statusgambar });
      // without an answer it may be there all the same, and after a refusal a colleague may have removed it
      refresh?.();
      if (saved.kind !== 'done') return snackWarning((saved.kind === 'refused' && saved.message) || 'Gagal memperbarui status!');
      snackSuccess('Berhasil memperbarui status');
      return navigation.goBack();
    }
    const entry = { tglstatus: getSekarang(), status };
    const variables = { appid, obatid, ...entry, banyak: place.current, statusuid: uid, statusgambar };
    const saved = await create({
      entry,
      look: find,
      correct: (there) => change({ statusid: there.statusid, obatid, status, statusgambar }),
      make: () => answerOf(client.mutate({ mutation: mInsertStatus, variables }), 'insertStatus2'),
    });
    const failed = 'Gagal membuat status';
    if (saved.kind === 'refused') return snackWarning(saved.message || failed);
    refresh?.();
    if (saved.kind === 'failed') return snackWarning(`${failed}. ${maybeSaved}`);
    snackSuccess('Berhasil membuat status');
    if (!several) return navigation.goBack();
    place.current = 2;
    set({ status: '', picture: undefined });
  });

  // the second tap of a double one on "Simpan" would find the next post, which is empty
  useContentCame(saving);

  const { status, obatid, obatkode, obatnama, picture } = post;
  return (
    <>
      <FormScroll contentContainerStyle={styles.form}>
        <View style={styles.tiles}>
          <Tile name="image" text="Galeri" onPress={() => void fromGallery()} />
          <Tile name="camera" text="Kamera" onPress={() => void fromCamera()} />
          <Tile name="pills" text="Obat" onPress={() => setPicking(true)} />
        </View>
        {picture && (
          <View>
            <Image source={{ uri: picture.uri }} style={styles.picture} />
            <View style={styles.cross}>
              <IconTouch label="Hapus gambar" name="times" color={look.danger} onPress={() => set({ picture: undefined })} />
            </View>
          </View>
        )}
        {Boolean(obatid) && (
          <View style={styles.item}>
            <View style={styles.grow}>
              <Text style={font.small}>{obatkode}</Text>
              <Text style={font.strong}>{obatnama}</Text>
            </View>
            <IconTouch label="Hapus obat" name="times" color={look.danger} onPress={() => set({ ...noItem, obatid: 0 })} />
          </View>
        )}
        <TextInput
          multiline
          aria-label="Ketik Informasi Status"
          placeholder="Ketik Informasi Status"
          placeholderTextColor={look.faint}
          style={[styles.text, growing]}
          value={status}
          onChangeText={(text) => {
            keyPressed();
            set({ status: text });
          }}
        />
        <Button kind="go" place="foot" text="Simpan" onPress={() => void save()} />
        {several && <Button text="Selesai" onPress={() => navigation.goBack()} />}
      </FormScroll>
      <ItemPicker
        who={session}
        opened={opened}
        isVisible={picking}
        close={() => setPicking(false)}
        choose={({ obatid: id, obatkode: code, obatnama: name }) => {
          set({ obatid: id, obatkode: code, obatnama: name });
          setPicking(false);
        }}
      />
      <ProgressDialog visible={saving || taking} message="Loading..." />
      {alerts}
    </>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  grow: { flex: 1 },
  tiles: { flexDirection: 'row', justifyContent: 'space-around' },
  picture: { width: '100%', height: 200, borderRadius: look.radius, backgroundColor: look.soft },
  cross: { position: 'absolute', top: 8, right: 8, borderRadius: look.round, backgroundColor: look.white },
  item: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: look.margin,
    paddingVertical: 4,
    borderRadius: look.radius,
    backgroundColor: look.tint,
  },
  text: {
    ...font.body,
    minHeight: 120,
    padding: look.margin,
    borderWidth: 1.5,
    borderColor: look.edge,
    borderRadius: look.radius,
    textAlignVertical: 'top',
  },
});
