import { StyleSheet, Text, View } from 'react-native';

import { Popup } from '#/core/ui/dialog/Popup';
import type { Dialog } from '#/core/ui/dialog/useDialog';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

/** What the tenant has switched on, a line each. */
export const PopUpInformasiSetting = ({ dialog: { phase, content = [], close } }: { dialog: Dialog<readonly string[]> }) => (
  <Popup
    phase={phase}
    label="Informasi"
    fadeIn={200}
    fadeOut={200}
    animationIn="zoomIn"
    animationOut="zoomOut"
    onPressOutside={() => close()}
    onBack={() => close()}
  >
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.sign}>
          <Icon name="info" size={16} color={look.white} />
        </View>
        <Text role="heading" style={styles.title}>
          Informasi
        </Text>
      </View>
      {content.map((line) => (
        <Text key={line} style={styles.line}>
          {`•  ${line}`}
        </Text>
      ))}
    </View>
  </Popup>
);

const styles = StyleSheet.create({
  card: { alignSelf: 'center', width: '88%', maxWidth: 400, padding: 20, borderRadius: look.cardRadius, backgroundColor: look.warning },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12, marginBottom: 12 },
  sign: { width: 32, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: look.round, backgroundColor: look.brand },
  title: { ...font.title, color: look.white },
  line: { ...font.body, lineHeight: 28, color: look.white },
});
