/*
 * Lets the doctor choose one picture from the phone, hands it to the parent through `onPick` and
 * shows whatever the parent gives back as `scan`. It keeps no copy of its own. An empty `uri`
 * means that nothing is chosen yet, which decides both the button's text and whether a preview
 * appears.
 */
import { Image, StyleSheet, Text, View } from 'react-native';

import { launchImageLibrary } from '#/core/device/pictures';
import { useAction } from '#/core/hooks/useAction';
import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';

import type { Scan } from './application';

/** A picture of a document, from the phone's photos. */
export const ScanField = ({ title, scan, onPick }: { title: string; scan: Scan; onPick: (scan: Scan) => void }) => {
  const [choose] = useAction(async () => {
    try {
      // Asks for a reduced picture, at most 640 by 480, as three of them are uploaded with one
      // application.
      const { assets } = await launchImageLibrary({ maxWidth: 640, maxHeight: 480, quality: 0.5 });
      const [picture] = assets;
      // An empty list reports nothing, so a scan that was picked earlier stays.
      if (picture) onPick({ name: picture.fileName, uri: picture.uri });
    } catch (error) {
      console.log('scan:', (error as Error).message);
      snackWarning('Gambar tidak bisa dibuka, silakan pilih gambar lain');
    }
  });
  const text = scan.uri ? 'Ubah File' : 'Pilih File';
  return (
    <View style={styles.field}>
      <Text style={styles.title}>{title}</Text>
      <Button icon="image" text={text} label={`${text}, ${title}`} onPress={() => void choose()} />
      {scan.uri !== '' && <Image source={{ uri: scan.uri }} resizeMode="contain" style={styles.picture} accessibilityLabel={title} />}
    </View>
  );
};

const styles = StyleSheet.create({
  field: { marginBottom: 12 },
  title: { ...font.small, marginBottom: 6 },
  picture: { height: 200, marginTop: 10, borderRadius: look.radius, backgroundColor: look.soft },
});
