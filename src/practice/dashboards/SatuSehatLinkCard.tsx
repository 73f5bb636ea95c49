import { StyleSheet, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { branch } from '#/core/stage/branch';
import { useAppSelector } from '#/core/store/hooks';
import { BlinkTile } from '#/core/ui/BlinkTile';
import { look } from '#/core/ui/look';
import { createNewParams } from '#/core/web-page/identity';

const page = {
  url: `${branch.serverReactDokter}pengaturan-satu-sehat?dctid=VAL`,
  showScrollIndicator: false,
  useBackHandler: true,
  useLoading: false,
  useHeader: false,
};

/** The practice isn't known to SatuSehat yet. */
export const SatuSehatLinkCard = ({ navigation }: { navigation: Navigation }) => {
  const waits = useAppSelector((state) => state.sistemReducer.cekNotifAlertDokter.notif_stg_satusehat);
  if (waits !== 1) return null;
  const open = async () => navigation.navigate('screenWebView', await createNewParams(page));
  return (
    <View style={styles.place}>
      <BlinkTile icon="file" text="Belum Terhubung Satu Sehat" onPress={() => void open()} />
    </View>
  );
};

const styles = StyleSheet.create({ place: { paddingHorizontal: look.margin, paddingTop: 8 } });
