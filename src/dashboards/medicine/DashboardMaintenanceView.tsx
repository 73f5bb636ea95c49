import { Image, StyleSheet, Text, View } from 'react-native';

import type { MenuNotice } from '#/core/server/menuBlock';
import { font, look } from '#/core/ui/look';
import picture from '#img/maintenance.jpg';

/** Stands in place of statistics that are under maintenance. */
export const DashboardMaintenanceView = ({ maintain: { mnheader, mntitle, mnmessage } }: { maintain: MenuNotice }) => (
  <View style={styles.page}>
    <Text style={styles.title}>{`Menu ${mnheader}`}</Text>
    <Text style={styles.title}>{mntitle}</Text>
    <Text style={styles.message}>{mnmessage}</Text>
    <Image source={picture} resizeMode="contain" accessible={false} style={styles.picture} />
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', padding: 20, backgroundColor: look.white },
  title: { ...font.strong, textAlign: 'center' },
  message: { ...font.body, marginTop: 20, textAlign: 'center' },
  picture: { flex: 1, width: '100%', marginTop: 20 },
});
