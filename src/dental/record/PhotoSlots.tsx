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

import { type DentalRecord, type PhotoField, photoKinds } from './fields';
import { dentalPictures, pictureKey } from './pictures';
import type { Chosen } from './record';

type Props = {
  navigation: Pick<Navigation, 'navigate'>;
  record: DentalRecord;
  /** On the phone only. */
  photos: Chosen;
  readOnly: boolean;
  onChange: (photos: Chosen, record?: Partial<DentalRecord>) => void;
};

/** Three photos from before the examination and three from after it. */
export const PhotoSlots = ({ navigation, record, photos, readOnly, onChange }: Props) => {
  const picker = useRef<ModalImagePickerHandle>(null);
  const wanted = useRef<PhotoField>('rmfotoA1');
  const isFilled = (slot: PhotoField | undefined) => Boolean(slot && (photos[slot] || record[slot]));

  const look = async (slot: PhotoField) => {
    try {
      const uri = photos[slot] ?? (await signedLink(s3KORAConfig().config, dentalPictures.customPrefix.public + pictureKey(record[slot]!)));
      navigation.navigate('menuFullImage', { uri, title: 'Preview Gambar' });
    } catch {
      snackError('Telah terjadi kesalahan. Silakan coba lagi.');
    }
  };

  /** Those behind it move up. */
  const remove = (slots: readonly PhotoField[], from: number) => {
    const moved = slots.slice(from).map((slot, at) => [slot, slots[from + at + 1]] as const);
    onChange(
      Object.fromEntries(moved.map(([slot, next]) => [slot, next && photos[next]])),
      Object.fromEntries(moved.map(([slot, next]) => [slot, (next && record[next]) ?? ''])),
    );
  };

  const press = async (slots: readonly PhotoField[], at: number) => {
    const slot = slots[at]!;
    if (readOnly) return look(slot);
    try {
      const settings = await addImageLocal();
      const additionalButtons = [
        { type: 'delete', title: 'Hapus Gambar', action: () => remove(slots, at) },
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
      {photoKinds.map(({ heading, slots }) => (
        <View key={heading}>
          <Text role="heading" style={styles.heading}>
            {heading}
          </Text>
          <View style={styles.slots}>
            {slots.map((slot, at) => {
              const filled = isFilled(slot);
              const locked = at > 0 && !filled && !isFilled(slots[at - 1]);
              if (readOnly && !filled) return null;
              return (
                <Pressable
                  key={slot}
                  role="button"
                  aria-label={`${heading} ${at + 1}`}
                  disabled={locked}
                  style={[styles.slot, locked && styles.locked]}
                  onPress={() => void press(slots, at)}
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
  slots: { flexDirection: 'row', justifyContent: 'space-evenly' },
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
