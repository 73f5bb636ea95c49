import { StyleSheet, Text, View } from 'react-native';

import { look } from '#/core/ui/look';

/** Begins another part of a dashboard. */
export const SectionTitle = ({ title }: { title: string }) => (
  <View style={styles.section}>
    <Text role="heading" style={styles.title}>
      {title}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  // covers the watermark
  section: {
    marginTop: 20,
    marginBottom: 12,
    paddingTop: 16,
    borderTopWidth: 1,
    borderStyle: 'dashed',
    borderColor: look.edge,
    backgroundColor: look.soft,
  },
  title: { fontSize: 24, fontWeight: 'bold', textAlign: 'center', color: look.deep },
});
