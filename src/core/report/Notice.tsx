import { StyleSheet, Text } from 'react-native';

import { font } from '#/core/ui/look';

/** A text in place of what can't be shown. */
export const Notice = ({ text }: { text: string }) => <Text style={styles.text}>{text}</Text>;

const styles = StyleSheet.create({ text: { ...font.body, padding: 16, textAlign: 'center' } });
