import { useEffect, useEffectEvent, useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import type { Answer } from '#/core/server/answer';
import { Button } from '#/core/ui/Button';
import { Empty, Failed } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';
import { FullLoading } from '#/core/ui/Progress';

import type { Shipment } from './services';

type Props = Pick<ScreenProps, 'navigation'> & {
  ask: () => Promise<Answer<Shipment>>;
  /** Stands under "Masih menunggu update dari kurir". */
  waiting: string;
};

/** Where a parcel has been, the latest first. */
export const ShipmentScreen = ({ navigation, ask, waiting }: Props) => {
  const [answer, setAnswer] = useState<Answer<Shipment>>();
  /** What a courier has told before, although it tells nothing now. */
  const [known, setKnown] = useState<Shipment>();
  const [read, reading] = useAction(async () => {
    const now = await ask();
    setAnswer(now);
    if (now.kind === 'done') setKnown(now.data);
  });
  const open = useEffectEvent(() => void read());
  useEffect(() => open(), []);
  const steps = answer?.kind === 'done' ? answer.data.steps : [];
  const link = known?.link;
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Lacak Pengiriman" backButton disableNotif light />
      {!answer ? (
        <FullLoading />
      ) : (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
          refreshControl={<RefreshControl refreshing={reading} onRefresh={() => void read()} />}
        >
          {answer.kind === 'failed' ? (
            <Failed busy={reading} onAgain={() => void read()} />
          ) : answer.kind === 'refused' && known?.steps.length && answer.message ? (
            <Empty icon="exclamation-circle" title="Telah terjadi kesalahan" hint={answer.message} />
          ) : !steps.length ? (
            <Empty icon="broadcast-tower" title="Masih menunggu update dari kurir" hint={waiting} />
          ) : (
            steps.map(({ text, time }, at) => (
              <View key={at} style={styles.step}>
                <View style={styles.way}>
                  <View style={[styles.dot, at === 0 && styles.latest]} />
                  <View style={[styles.line, at === 0 && styles.latest]} />
                </View>
                <View style={styles.texts}>
                  <Text style={font.body}>{text}</Text>
                  <Text style={font.small}>{time}</Text>
                </View>
              </View>
            ))
          )}
        </ScrollView>
      )}
      {Boolean(link) && (
        <View style={styles.foot}>
          <Button kind="go" place="foot" text="Live Tracking" icon="map-marked-alt" onPress={() => void openExternalBrowser(link!)} />
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, flexGrow: 1, padding: look.margin },
  step: { flexDirection: 'row', gap: 12 },
  way: { width: 16, alignItems: 'center', paddingTop: 6 },
  dot: { width: 12, height: 12, borderRadius: look.round, backgroundColor: look.line },
  line: { flex: 1, width: 2, backgroundColor: look.line },
  latest: { backgroundColor: look.brand },
  texts: { flex: 1, paddingBottom: 16 },
  foot: { ...column, padding: look.margin },
});
