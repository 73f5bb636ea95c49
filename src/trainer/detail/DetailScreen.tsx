import { useEffect, useEffectEvent, useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { useReturn } from '#/core/hooks/useReturn';
import { useAnswer } from '#/core/lists/useAnswer';
import type { ScreenProps } from '#/core/navigation/types';
import { Failed } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { column, font, fullPage, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import { onOutcome, type Outcome } from '#/trainer/orderWatch';
import { getStatusIconColor, orderState } from '#/trainer/status';
import { useServerClock } from '#/trainer/useServerClock';

import { qOrderDetail } from './documents';
import { OrderActions } from './OrderActions';
import { OrderFacts } from './OrderFacts';
import { useNews } from './useNews';

type Params = { ordno: string; ordstatus?: number | string };

/** One trainer order: how it stands, what it costs, and what can be done about it now. */
export const DetailScreen = ({ navigation, route }: ScreenProps<Params>) => {
  const { ordno = '', ordstatus = -1 } = route.params ?? {};
  // news come while it is being read: an older answer must not be the last one
  const { answer: read, state, refreshing, refresh: reload } = useAnswer(qOrderDetail, { ordno });
  const answer = read?.lapOrderDetailTrainer;
  const loading = state === 'loading' || refreshing;
  // after news that can't be had, the last answer no longer holds: its code may be paid
  const order = state !== 'failed' && answer?.status === 1 && answer.data ? { ...answer.data, ordno } : undefined;

  // the screens above pay and chat
  useReturn(navigation, reload);
  // the trainer, the payment service or another phone may go on with it
  useNews(order, reload);
  const decided = useEffectEvent((outcome: Outcome) => outcome.ordno === ordno && navigation.isFocused());
  useEffect(() => onOutcome((outcome) => decided(outcome)), []);

  const clock = useServerClock({ wanted: order?.ordstatus === orderState.booked, every: 30_000 });
  const [opened] = useState(() => Date.now());

  const toReport = (status?: number | string) =>
    navigation.popTo('menuLapOrderTrainer', status === undefined ? undefined : { ordstatus: status });
  useBackHandler(() => {
    toReport(ordstatus);
    return true;
  });

  const status = getStatusIconColor(order?.ordstatus ?? 0);
  return (
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        title="Detail Order"
        backButtonCustom
        backButtonOnpress={() => toReport(order && (order.ordstatus || -1))}
        notifOrderChatVisible={false}
        light
      />
      {loading && !order ? (
        <FullLoading />
      ) : order ? (
        <>
          <ScrollView
            keyboardShouldPersistTaps="handled"
            refreshControl={<RefreshControl refreshing={loading} onRefresh={reload} />}
            contentContainerStyle={styles.content}
          >
            <ListRow
              name={status.text}
              facts={['Status']}
              before={<Icon name={status.icon} size={26} color={status.color} style={styles.icon} />}
              label={`Status ${status.text}`}
              onPress={() => navigation.navigate('menuRiwayatStatusOrderTrainer', { ordno })}
            >
              <Icon name="chevron-right" size={16} />
            </ListRow>
            {order.ordalasan ? (
              <View style={styles.reason}>
                <Text style={font.small}>Alasan {order.ordstatus === orderState.refused ? 'Ditolak' : 'Pembatalan'}</Text>
                <Text style={font.body}>{order.ordalasan}</Text>
              </View>
            ) : null}
            <OrderFacts order={order} navigation={navigation} />
          </ScrollView>
          <OrderActions order={order} now={clock?.time ?? opened} navigation={navigation} reload={reload} />
        </>
      ) : (
        <Failed
          title={
            state === 'failed' || !answer
              ? 'Telah terjadi kesalahan saat mengambil data!'
              : answer.message || 'Telah terjadi kesalahan saat mengambil data!'
          }
          onAgain={reload}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  content: { ...column, paddingBottom: 24 },
  icon: { width: 34, textAlign: 'center' },
  reason: { margin: look.margin, padding: look.margin, borderRadius: look.radius, backgroundColor: look.soft },
});
