import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

type Props = {
  text: string;
  icon?: string;
  iconColor?: string;
  /** It tells of something that is going on. */
  busy?: boolean;
};

/** Something to know while working on a screen; it stays. */
export const NoticeStrip = ({ text, icon, iconColor = look.notice, busy = false }: Props) => (
  <View style={styles.strip}>
    {busy && <ActivityIndicator size={16} color={look.notice} />}
    {icon !== undefined && <Icon solid name={icon} size={14} color={iconColor} />}
    <Text aria-live="polite" style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  strip: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    paddingHorizontal: look.margin,
    paddingVertical: 6,
    backgroundColor: look.noticeGround,
  },
  text: { ...font.small, flexShrink: 1, color: look.notice },
});
