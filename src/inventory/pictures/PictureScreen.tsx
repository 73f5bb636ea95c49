import { useApolloClient } from '@apollo/client/react';
import { useEffect, useRef, useState } from 'react';
import { Image, Pressable, RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { UploadGambarS3 } from '#/core/cloud/pictures';
import { useBackHandler } from '#/core/device/backButton';
import { requestPicturePermissions } from '#/core/device/permissions';
import { config_imagepicker, type PickerAnswer } from '#/core/device/pictures';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved } from '#/core/hooks/useCreate';
import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { s3GambarObat } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { ModalImagePicker, type ModalImagePickerHandle } from '#/core/ui/dialog/ModalImagePicker';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Failed } from '#/core/ui/Empty';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog, SmallLoading } from '#/core/ui/Progress';
import { snackError, snackSuccess, snackWarning } from '#/core/ui/toast';

import { type Details, MasterobatDetailV2, UpdateFotoObatV2 } from './documents';
import { prefix, usePicture } from './usePicture';

export type PictureParams = {
  obatid: number;
  /** The name of its picture, as far as the list knows it. */
  url?: string | null;
  /** Reads the list again. */
  refresh?: () => void;
};

type Facts = [title: string, field: keyof Details][];
const medicine: Facts = [
  ['Kode Obat', 'obatkode'],
  ['Nama Obat', 'obatnama'],
  ['Pabrik', 'pabnama'],
  ['Golongan', 'golonama'],
  ['Kategori', 'katonama'],
  ['Jenis Obat', 'obatjenis'],
  ['Minimal Stok', 'obatminstok'],
  ['Deskripsi', 'obatdeskripsi'],
  ['Indikasi', 'obatindikasi'],
  ['Kandungan', 'obatkandungan'],
  ['Dosis', 'obatdosis'],
  ['Kemasan / Bentuk Sediaan', 'obatkemasan'],
  ['Efek Samping', 'obatefeksamping'],
];
const healthPackage: Facts = [
  ['Kode Paket', 'obatkode'],
  ['Nama Paket', 'obatnama'],
  ['Kategori', 'katonama'],
  ['Deskripsi', 'obatdeskripsi'],
];

/** A picture that was taken or chosen here. `name`: what the storage calls it, once it is there; `saved`: it is the item's. */
type Chosen = { uri: string; name?: string; saved?: boolean };

/** One item of the item master under its picture, which can be replaced. */
export const PictureScreen = ({ navigation, route: { params } }: ScreenProps<PictureParams>) => {
  const client = useApolloClient();
  const { top } = useSafeAreaInsets();
  const { ask, alerts } = useAlerts();
  const picker = useRef<ModalImagePickerHandle>(null);
  const session = useSession('appid', 'reg', 'kl_id', 'uid');
  const { obatid, url, refresh } = params ?? {};
  useEffect(() => {
    if (session && !obatid && navigation.canGoBack()) navigation.goBack();
  }, [session, obatid, navigation]);

  const { appid = '', reg = '', kl_id, uid } = session ?? {};
  const details = useAnswer(MasterobatDetailV2, session && obatid ? { inputMasobat: { kl_id, appid, reg, obatid } } : undefined);
  const answer = details.answer?.MasterobatDetailV2;
  const item = answer?.status ? answer.obat : undefined;

  const [chosen, setChosen] = useState<Chosen>();
  const pending = chosen && !chosen.saved;
  const found = usePicture(appid, (chosen?.saved && chosen.name) || url || item?.obatfoto);
  const shown = pending ? chosen.uri : (found ?? chosen?.uri);

  const choose = async () => {
    if (await requestPicturePermissions()) picker.current?.show(config_imagepicker);
    else snackWarning('Tidak memiliki akses kamera dan penyimpanan!');
  };
  const onResponse = ({ didCancel, assets: [picture] }: PickerAnswer) => {
    if (didCancel || !picture) return;
    if (picture.fileSize > 1_000_000) snackWarning('File tidak boleh melebihi 1MB');
    setChosen({ uri: picture.uri });
  };

  /** What the item had before a save without an answer. */
  const [before, setBefore] = useState<string>();
  /** What was saved here last: the details may be older. */
  const own = useRef<string>(undefined);
  const send = (obatfoto: string) => {
    const variables = { inputMasobat: { obatfoto, appid, reg, obatid, uid } };
    return answerOf(client.mutate({ mutation: UpdateFotoObatV2, variables }), 'UpdateFotoObatV2', [1, 'true']);
  };
  const [save, saving] = useAction(async ({ uri, name }: Chosen) => {
    let obatfoto = name;
    if (!obatfoto) {
      const { config, folder } = s3GambarObat();
      const stored = await UploadGambarS3(uri, `${appid}/${obatid}`, folder, { bucket: config, customPrefix: { public: prefix } });
      if (!stored.status) {
        return stored.message ? snackError('Harap periksa jaringan Anda.') : snackWarning('[EUO - 1] Gagal menyimpan pembaruan data!');
      }
      obatfoto = stored.name;
      setChosen({ uri, name: obatfoto });
    }
    const saved = await send(obatfoto);
    if (saved.kind === 'failed') {
      setBefore(before ?? own.current ?? item?.obatfoto ?? url ?? '');
      return snackWarning(`Gagal menyimpan pembaruan data! ${maybeSaved}`);
    }
    if (saved.kind === 'refused') return snackWarning('Gagal menyimpan pembaruan data!');
    setBefore(undefined);
    own.current = obatfoto;
    setChosen({ uri, name: obatfoto, saved: true });
    details.refresh();
    return snackSuccess('Berhasil menyimpan data.');
  });

  const leave = () => {
    navigation.goBack();
    refresh?.();
  };
  const [giveUp, givingUp] = useAction(async () => {
    // it may be the item's by now: the one from before takes its place again
    const isBack = before === undefined || (before && (await send(before)).kind === 'done');
    if (!isBack) snackWarning('Gambar baru mungkin sudah tersimpan. Periksa lagi gambar obat ini.');
    leave();
  });
  const onBack = () => {
    if (pending) ask({ message: 'Apakah Anda yakin akan membatalkan perubahan gambar?' }, () => void giveUp());
    else leave();
    return true;
  };
  useBackHandler(onBack);

  return (
    <View style={fullPage}>
      <View style={{ height: top, backgroundColor: look.brand }} />
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.content}
        refreshControl={<RefreshControl refreshing={details.refreshing} onRefresh={details.refresh} />}
      >
        <View>
          <Pressable
            role="button"
            aria-label={shown ? 'Lihat gambar' : 'Tambah gambar'}
            style={styles.picture}
            onPress={() => (shown ? navigation.navigate('menuFullImageUbahGambar', { uri: shown }) : void choose())}
          >
            {shown ? (
              <Image source={{ uri: shown }} resizeMode="contain" style={StyleSheet.absoluteFill} />
            ) : (
              <Icon type="MaterialCommunityIcons" name="image-plus" size={80} color={look.faint} />
            )}
          </Pressable>
          <View style={[styles.round, styles.left]}>
            <IconTouch label="Kembali" name="arrow-left" onPress={onBack} />
          </View>
          <View style={[styles.round, styles.right]}>
            <IconTouch label="Ubah gambar" type="MaterialCommunityIcons" name="image-edit-outline" onPress={() => void choose()} />
          </View>
        </View>
        {pending && <Button kind="go" place="foot" text="Simpan" style={styles.save} onPress={() => void save(chosen)} />}
        {details.state === 'loading' && <SmallLoading />}
        {(details.state === 'failed' || (details.state === 'done' && !item)) && (
          <Failed title="Gagal mengambil detail informasi" onAgain={details.refresh} />
        )}
        {item &&
          (item.obatjenis === 'PAKET' ? healthPackage : medicine).map(([title, field]) => (
            <View key={title} style={styles.fact}>
              <Text style={font.strong}>{title}</Text>
              <Text style={font.body}>{item[field] || '-'}</Text>
            </View>
          ))}
      </ScrollView>
      <ModalImagePicker refs={picker} onResponse={onResponse} />
      <ProgressDialog visible={saving || givingUp} message="Loading..." />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, paddingBottom: 24 },
  picture: { width: '100%', aspectRatio: 1.5, alignItems: 'center', justifyContent: 'center', backgroundColor: look.soft },
  round: { position: 'absolute', top: 8, borderRadius: look.round, backgroundColor: look.white },
  left: { left: 8 },
  right: { right: 8 },
  save: { margin: look.margin },
  fact: { paddingHorizontal: look.margin, paddingVertical: 8, borderBottomWidth: 1, borderBottomColor: look.line },
});
