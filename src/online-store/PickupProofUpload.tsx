import { useRef, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { UploadGambarS3 } from '#/core/cloud/pictures';
import { signedLink } from '#/core/cloud/storage';
import { addImageLocal, type PickerAnswer } from '#/core/device/pictures';
import { useAction } from '#/core/hooks/useAction';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { ScreenProps } from '#/core/navigation/types';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { s3GambarObat } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { ModalImagePicker, type ModalImagePickerHandle } from '#/core/ui/dialog/ModalImagePicker';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { column, font, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError, snackSuccess, snackWarning } from '#/core/ui/toast';

export type ProofParams = {
  /** The file of the photo that the order has; empty without one. */
  url: string;
  pjnofaktur: string;
  /** Reads the order again. */
  refresh?: () => void;
};

const customPrefix = { public: 'gambar_web/public/' };
const folderOf = (appid: string) => `${s3GambarObat().folder}/bukti_pengiriman_custom/${appid}`;

/** A photo that proves that an order was handed over. */
export const PickupProofUpload = ({ navigation, route: { params } }: ScreenProps<ProofParams>) => {
  const url = params?.url ?? '';
  const stored = useLoaded(url, storedPhoto) ?? '';
  const [chosen, setChosen] = useState('');
  /** The file that the chosen photo has been stored as: it isn't stored again when only the order couldn't be changed. */
  const filename = useRef('');
  const picker = useRef<ModalImagePickerHandle>(null);
  const photo = chosen || stored;

  const pick = () =>
    addImageLocal().then(
      (settings) => picker.current?.show(settings),
      (refused) => snackWarning(String(refused)),
    );
  const take = ({ didCancel, assets: [picture] }: PickerAnswer) => {
    if (didCancel || !picture) return;
    if (picture.fileSize > 1_000_000) return snackWarning('File tidak boleh melebihi 1MB');
    setChosen(picture.uri);
  };
  const [save, saving] = useAction(async () => {
    if (!chosen) return snackWarning('Tidak ada foto yang dipilih');
    if (!filename.current) {
      const { appid } = await readSession('appid');
      const options = { bucket: s3GambarObat().config, customPrefix, keepName: true, png: true };
      const uploaded = await UploadGambarS3(chosen, `BP${Date.now()}`, folderOf(appid), options);
      if (uploaded.status === 0) {
        return uploaded.message ? snackError('Harap periksa jaringan Anda.') : snackWarning('[EUO - 1] Gagal menyimpan pembaruan data!');
      }
      filename.current = `${uploaded.name}.png`;
    }
    const answer = await postForm(joinUrl(branch.serverUrl, 'apt-laporder-pasro/update-foto-kirim'), {
      filename: filename.current,
      pjnofaktur: params?.pjnofaktur,
    });
    // also without an answer the order may have it
    params?.refresh?.();
    if (answer.kind !== 'done') return snackWarning('Kesalahan melakukan update foto bukti pengiriman');
    snackSuccess('Berhasil melakukan update');
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Foto Bukti Pengambilan Obat" backButton disableNotif />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.content}>
        <Text style={font.body}>Pilih Foto untuk upload bukti pengambilan obat.</Text>
        {url || chosen ? (
          <Pressable
            role="button"
            aria-label="Lihat foto"
            style={styles.panel}
            onPress={() => navigation.navigate('menuFullImageUbahGambar', { uri: photo })}
          >
            {photo !== '' && <Image source={{ uri: photo }} alt="Bukti pengambilan" resizeMode="contain" style={StyleSheet.absoluteFill} />}
          </Pressable>
        ) : (
          <Pressable role="button" android_ripple={{ color: look.line }} style={styles.panel} onPress={() => void pick()}>
            <Icon name="images" size={48} />
            <Text style={font.body}>Klik Untuk Memilih Foto</Text>
          </Pressable>
        )}
        {!url && <Button kind="go" text="Simpan" onPress={() => void save()} />}
      </ScrollView>
      <ModalImagePicker refs={picker} onResponse={take} />
      <ProgressDialog visible={saving} message="Loading..." />
    </View>
  );
};

/** A link to the photo that the order has. */
async function storedPhoto(url: string): Promise<string> {
  const { appid } = await readSession('appid');
  return signedLink(s3GambarObat().config, `${customPrefix.public}${folderOf(appid)}/${url}`);
}

const styles = StyleSheet.create({
  content: { ...column, gap: 16, padding: 20 },
  panel: {
    aspectRatio: 1.4,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 12,
    borderRadius: look.cardRadius,
    overflow: 'hidden',
    backgroundColor: look.soft,
  },
});
