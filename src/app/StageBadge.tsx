import { StyleSheet, Text, View } from 'react-native';

import { versi_stage } from '#/core/stage/branch';
import { useAppSelector } from '#/core/store/hooks';

/** On every build but the production one: the stage, and the price and unit kind of the sale in progress. */
export const StageBadge = () => {
  const jj = useAppSelector(({ transaksipenjualanReducer: { detail } }) => `${detail.jenisharga}-${detail.jenissatuan}`);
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
  badge: { backgroundColor: 'rgba(255, 184, 69, 0.5)', borderRadius: 8, paddingHorizontal: 6, fontSize: 10 },
});
