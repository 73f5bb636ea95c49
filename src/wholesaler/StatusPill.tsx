import { StyleSheet, Text, View } from 'react-native';

import { getStatusCaptionPbf, getStatusIconPbf } from '#/core/format/orderStatus';
import type { Numeric } from '#/core/server/answer';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import { statusColours } from './look';

/** Where an order stands. */
export const StatusPill = ({ popstatus }: { popstatus: Numeric }) => {
  const { text, ground } = statusColours(popstatus);
  const icon = getStatusIconPbf(popstatus);
  return (
    <View style={[styles.pill, { backgroundColor: ground }]}>
      {icon !== '' && <Icon name={icon} size={14} color={text} />}
      <Text style={[font.small, { color: text }]}>{getStatusCaptionPbf(popstatus)}</Text>
    </View>
  );
};

const styles = StyleSheet.create({
  pill: {
    alignSelf: 'flex-start',
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderRadius: look.round,
  },
});
