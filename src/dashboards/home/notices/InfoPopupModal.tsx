import { Image, type ImageSourcePropType, Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import { font, look } from '#/core/ui/look';

type Props = {
  title: string;
  deskripsi: string;
  image: ImageSourcePropType;
  captTombol?: string;
  largeImage?: boolean;
  onPressButton: () => void;
  /** Without it the window stays until the app is closed. */
  onClose?: () => void;
};

/** Something that everybody has to see: a picture, a text, and a button that leads on. */
export const InfoPopupModal = ({ title, deskripsi, image, captTombol, largeImage = false, onPressButton, onClose }: Props) => {
  const { height } = useWindowDimensions();
  return (
    <Popup phase="open" label={title || deskripsi}>
      <View style={styles.card}>
        {onClose && (
          <Pressable role="button" style={styles.close} onPress={onClose}>
            <Text style={styles.closeText}>TUTUP</Text>
          </Pressable>
        )}
        <Image source={image} resizeMode="contain" style={[styles.picture, { height: height * (largeImage ? 0.4 : 0.33) }]} />
        <ScrollView keyboardShouldPersistTaps="handled" style={styles.texts}>
          <Text role="heading" style={[font.title, styles.title]}>
            {title}
          </Text>
          <Text style={font.body}>{deskripsi}</Text>
        </ScrollView>
        <Button text={captTombol || 'OK'} kind={largeImage ? 'brand' : 'go'} onPress={onPressButton} />
      </View>
    </Popup>
  );
};

const styles = StyleSheet.create({
  card: {
    flexShrink: 1,
    alignSelf: 'center',
    width: '88%',
    maxWidth: 480,
    marginVertical: 24,
    gap: 12,
    padding: 16,
    borderRadius: look.cardRadius,
    backgroundColor: look.white,
  },
  close: { alignSelf: 'flex-end', minWidth: look.touch, minHeight: look.touch, alignItems: 'center', justifyContent: 'center' },
  closeText: { ...font.strong, color: look.deep },
  picture: { width: '100%' },
  texts: { flexGrow: 0, flexShrink: 1 },
  title: { marginBottom: 8, textAlign: 'center' },
});
