import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { launchImageLibrary } from '#/core/device/pictures';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';
import { useAction } from '#/core/ui/useAction';

import type { Scan } from './application';

/** A picture of a document, from the phone's photos. */
export const ScanField = ({ title, scan, onPick }: { title: string; scan: Scan; onPick: (scan: Scan) => void }) => {
  const [choose] = useAction(async () => {
    try {
      const { assets } = await launchImageLibrary({ maxWidth: 640, maxHeight: 480, quality: 0.5 });
      const [picture] = assets;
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
      <Pressable role="button" aria-label={`${text}, ${title}`} style={styles.button} onPress={choose}>
        <Icon name="image" size={16} />
        <Text style={styles.buttonText}>{text}</Text>
      </Pressable>
      {scan.uri !== '' && <Image source={{ uri: scan.uri }} resizeMode="contain" style={styles.picture} accessibilityLabel={title} />}
    </View>
  );
};

const styles = StyleSheet.create({
  field: { marginTop: 14, marginBottom: 20 },
  title: { marginBottom: 6, fontSize: 14, color: look.muted },
  button: {
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeobject.main,
  },
  buttonText: { fontSize: 15, fontWeight: 'bold', color: themeobject.statusbar },
  picture: { height: 200, marginTop: 10, borderRadius: 8, backgroundColor: look.soft },
});
