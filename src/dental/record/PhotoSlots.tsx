import { useRef } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { S3Image } from '#/core/cloud/S3Image';
import { signedLink } from '#/core/cloud/storage';
import { addImageLocal } from '#/core/device/pictures';
import type { Navigation } from '#/core/navigation/types';
import { s3KORAConfig } from '#/core/stage/config';
import { ModalImagePicker, type ModalImagePickerHandle } from '#/core/ui/dialog/ModalImagePicker';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { snackError, snackWarning } from '#/core/ui/toast';
import { lockedGround, lockedIcon, photoGround } from '#/dental/look';

import { type DentalRecord, type PhotoKind, photoKinds, type PhotoPlace } from './fields';
import { dentalPictures, pictureKey } from './pictures';
import type { Chosen } from './record';

type Props = {
  navigation: Pick<Navigation, 'navigate'>;
  record: Partial<Record<PhotoPlace, string | null>>;
  /** On the phone only. */
  photos: Chosen;
  readOnly: boolean;
  onChange: (photos: Chosen, record?: Partial<DentalRecord>) => void;
};

/** Three photos from before the examination and three from after it. */
export const PhotoSlots = ({ navigation, record, photos, readOnly, onChange }: Props) => {
  const picker = useRef<ModalImagePickerHandle>(null);
  const wanted = useRef<PhotoPlace>('rmfotoA1');
  const isFilled = (slot: PhotoPlace | undefined) => Boolean(slot && (photos[slot] || record[slot]));

  const look = async (slot: PhotoPlace) => {
    try {
      const uri = photos[slot] ?? (await signedLink(s3KORAConfig().config, dentalPictures.customPrefix.public + pictureKey(record[slot]!)));
      navigation.navigate('menuFullImage', { uri, title: 'Preview Gambar' });
    } catch {
      snackError('Telah terjadi kesalahan. Silakan coba lagi.');
    }
  };

  /** Those behind it move up. */
  const remove = ({ slots, behind }: PhotoKind, from: number) => {
    const places = [...slots, ...behind];
    const next = (at: number) => places[from + at + 1]!;
    onChange(
      Object.fromEntries(places.slice(from).map((place, at) => [place, photos[next(at)]])),
      Object.fromEntries(slots.slice(from).map((slot, at) => [slot, record[next(at)] ?? ''])),
    );
  };

  const press = async (kind: PhotoKind, slot: PhotoPlace, at: number) => {
    if (readOnly) return look(slot);
    try {
      const settings = await addImageLocal();
      const additionalButtons = [
        { type: 'delete', title: 'Hapus Gambar', action: () => remove(kind, at) },
        { type: 'view', title: 'Lihat Gambar', action: () => void look(slot) },
      ];
      wanted.current = slot;
      picker.current?.show({ ...settings, additionalButtons: isFilled(slot) ? additionalButtons : [] });
    } catch (refused) {
      snackWarning(String(refused));
    }
    return undefined;
  };

  return (
    <View style={styles.kinds}>
      {photoKinds.map((kind) => (
        <View key={kind.heading}>
          <Text role="heading" style={styles.heading}>
            {kind.heading}
          </Text>
          <View style={styles.slots}>
            {[...kind.slots, ...kind.behind].map((slot, at, places) => {
              const filled = isFilled(slot);
              const locked = at > 0 && !filled && !isFilled(places[at - 1]);
              if ((readOnly || at >= kind.slots.length) && !filled) return null;
              return (
                <Pressable
                  key={slot}
                  role="button"
                  aria-label={`${kind.heading} ${at + 1}`}
                  disabled={locked}
                  style={[styles.slot, locked && styles.locked]}
                  onPress={() => void press(kind, slot, at)}
                >
                  {photos[slot] ? (
                    <Image source={{ uri: photos[slot] }} style={styles.photo} />
                  ) : record[slot] ? (
                    <S3Image imgKey={pictureKey(record[slot])} config={dentalPictures} style={styles.photo} />
                  ) : (
                    <Icon name="plus" size={40} color={locked ? lockedIcon : undefined} />
                  )}
                </Pressable>
              );
            })}
          </View>
        </View>
      ))}
      <ModalImagePicker
        refs={picker}
        onResponse={({ didCancel, assets }) => {
          const uri = assets[0]?.uri;
          if (!didCancel && uri) onChange({ [wanted.current]: uri });
        }}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  kinds: { gap: 16 },
  heading: { ...font.strong, marginBottom: 8, textAlign: 'center', color: look.deep },
  slots: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-evenly', rowGap: 8 },
  slot: {
    width: 80,
    height: 80,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.radius,
    overflow: 'hidden',
    backgroundColor: photoGround,
  },
  locked: { backgroundColor: lockedGround },
  photo: { width: 80, height: 80 },
});
