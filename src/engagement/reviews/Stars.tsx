import { StyleSheet, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';

/** A rating out of five; halves show. */
export const Stars = ({ rating, size }: { rating: number; size: number }) => (
  <View role="img" aria-label={`${rating} dari 5 bintang`} style={styles.stars}>
    {[1, 2, 3, 4, 5].map((star) => (
      <Icon
        key={star}
        type="MaterialIcons"
        name={rating >= star ? 'star' : rating >= star - 0.5 ? 'star-half' : 'star-border'}
        size={size}
        color={themeobject.orange}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({ stars: { flexDirection: 'row' } });
