import { useQuery } from '@apollo/client/react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { getTGLFULL, tglDashymd_HMS } from '#/core/format/dates';
import { advice } from '#/core/format/text';
import type { ScreenProps } from '#/core/navigation/types';
import { Empty, Failed } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { column, font, fullPage, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';

import { qStatusOrder } from './documents';
import { getStatus, getStatusIcon } from './status';

/** What an order has gone through. */
export const HistoryScreen = ({ navigation, route }: ScreenProps<{ ordno: string }>) => {
  const ordno = route.params?.ordno;
  const { data, error, loading, refetch } = useQuery(qStatusOrder, {
    variables: { no: ordno },
    fetchPolicy: 'no-cache',
    notifyOnNetworkStatusChange: true,
  });
  const { status, message, data: rows } = data?.getStatusOrderTrainer ?? {};
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Detail Status" backButton notifOrderChatVisible={false} light />
      <View style={styles.band}>
        <Text style={font.body}>No. Pesanan :</Text>
        <Text style={font.strong}>{ordno ?? '-'}</Text>
      </View>
      {loading ? (
        <FullLoading />
      ) : error || !data ? (
        <Failed title="Peringatan" hint="[Q0] Gagal mengambil data!" onAgain={() => void refetch().catch(() => undefined)} />
      ) : status !== 1 ? (
        <Empty icon="ban" title="Peringatan" hint={message || '[S0] Gagal mengambil data!'} />
      ) : rows?.length ? (
        <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.line}>
          {rows.map((row, at) => (
            <View key={at} style={styles.step}>
              <View style={styles.mark}>
                {at > 0 && <View style={[styles.bar, styles.above]} />}
                {at < rows.length - 1 && <View style={[styles.bar, styles.below]} />}
                <View style={styles.circle}>
                  <Icon name={getStatusIcon(row?.status ?? 0)} size={20} />
                </View>
              </View>
              <View style={styles.texts}>
                <Text style={font.body}>{getStatus(row?.status ?? 0)}</Text>
                <Text style={font.small}>{getTGLFULL(tglDashymd_HMS(row?.tanggal))}</Text>
              </View>
            </View>
          ))}
        </ScrollView>
      ) : (
        <Empty icon="ban" title="Gagal mengambil data!" hint={`[DUZ008] ${advice}`} />
      )}
    </View>
  );
};

const size = 44;
const styles = StyleSheet.create({
  band: { ...column, flexDirection: 'row', justifyContent: 'space-between', padding: look.margin, backgroundColor: look.soft },
  line: { ...column, padding: look.margin },
  step: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 72 },
  mark: { alignSelf: 'stretch', width: size, justifyContent: 'center' },
  // from one circle to the next
  bar: { position: 'absolute', left: size / 2 - 2, width: 4, backgroundColor: look.brand },
  above: { top: 0, bottom: '50%' },
  below: { top: '50%', bottom: 0 },
  circle: {
    width: size,
    height: size,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 2,
    borderRadius: look.round,
    borderColor: look.brand,
    backgroundColor: look.white,
  },
  texts: { flex: 1 },
});
