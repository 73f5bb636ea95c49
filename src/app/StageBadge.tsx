import { StyleSheet, Text, View } from 'react-native';

import { versi_stage } from '#/core/stage/branch';

import { badge } from './look';

/** On every build but the production one: the stage, and the price and unit kind of the sale in progress; those of a new one at first. */
export const StageBadge = ({ jj = '1-1' }: { jj?: string }) => {
  if (!versi_stage) return null;
  return (
    <View style={styles.row} aria-hidden>
      <View />
      <Text style={styles.badge}>{versi_stage}</Text>
      <Text style={styles.badge}>{`JJ  (${jj})`}</Text>
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'space-between',
    alignItems: 'center',
    pointerEvents: 'none',
  },
  badge: { ...badge, paddingHorizontal: 6 },
});
