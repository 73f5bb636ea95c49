import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useBackHandler } from '#/core/device/backButton';
import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Empty } from '#/core/ui/Empty';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, fullPage, look } from '#/core/ui/look';
import { PageFailed } from '#/core/ui/PageFailed';
import { PageView } from '#/core/web-page/PageView';
import type { PageViewHandle } from '#/core/web-page/pageViewProps';
import { followOutletRecord } from '#/trainer/records';
import { orderState } from '#/trainer/status';

import type { Bill } from './PaymentScreen';

const leaving = 'Pastikan Anda sudah menyelesaikan proses pembayaran, Apakah Anda yakin akan kembali?';

/** The provider's page. It closes by itself once the order is paid. */
export const ProviderScreen = ({ navigation, route }: ScreenProps<Omit<Bill, 'total_biaya'> & { checkout_url: string }>) => {
  const { checkout_url, ordno = '', uid_tujuan, utglreg = '' } = route.params ?? {};
  const { top } = useSafeAreaInsets();
  const session = useSession('uid');
  const { ask, alerts } = useAlerts();
  const [siteTitle, setTitle] = useState('Untitled');
  const [stillLoading, setLoading] = useState(true);
  const page = useRef<PageViewHandle>(null);
  const [failed, setFailed] = useState(false);

  const toDetail = useEffectEvent(() => navigation.popTo('menuLapOrderDetailTrainer', { ordno, ordstatus: orderState.unpaid }));
  const uid = session?.uid;
  useEffect(() => {
    if (uid === undefined || !ordno) return;
    return followOutletRecord({ uid, trainerUid: String(uid_tujuan), utglreg, ordno }, (record) => {
      if (Number(record?.ordsudahbayar) === 1) toDetail();
    });
  }, [uid, uid_tujuan, utglreg, ordno]);

  const leave = () =>
    ask({ message: leaving }, () => navigation.popTo('menuLapOrderDetailTrainer', { ordno, ordstatus: orderState.unpaid }));
  useBackHandler(() => {
    leave();
    return true;
  });
  const retry = () => {
    setFailed(false);
    setLoading(true);
    page.current?.reload();
  };
  return (
    <View style={[fullPage, { paddingTop: top }]}>
      <View style={styles.head}>
        <IconTouch label="Tutup" name="times" color={look.ink} onPress={leave} />
        <Text role="heading" numberOfLines={1} style={[font.strong, styles.title]}>
          {siteTitle}
        </Text>
      </View>
      <View style={[styles.line, stillLoading && { backgroundColor: look.brand }]} />
      {checkout_url ? (
        <View style={styles.page}>
          <PageView
            ref={page}
            url={checkout_url}
            showScrollIndicator={{ x: true, y: true }}
            onProgress={() => undefined}
            onLoaded={({ title }) => {
              setTitle(title);
              setLoading(false);
            }}
            onFailed={() => {
              setLoading(false);
              setFailed(true);
            }}
            onMessage={() => undefined}
          />
          {failed && <PageFailed onRetry={retry} />}
        </View>
      ) : (
        <Empty />
      )}
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  head: { minHeight: 52, flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  page: { flex: 1 },
  line: { width: '70%', height: 2, backgroundColor: look.white },
});
