import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useDialog } from '#/core/ui/dialog/useDialog';
import { Empty, Failed } from '#/core/ui/Empty';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { column, font, fullPage, look } from '#/core/ui/look';
import { FullLoading, ProgressDialog } from '#/core/ui/Progress';
import { snackWarning } from '#/core/ui/toast';
import { distanceText, transportFee } from '#/trainer/distance';
import { Facts } from '#/trainer/Facts';
import { momentText, periodOf, type Wish } from '#/trainer/order';
import { isUnclear, onOutcome, type Outcome } from '#/trainer/orderWatch';
import { orderState, showJenis } from '#/trainer/status';
import { TrainerPhoto } from '#/trainer/TrainerPhoto';

import { cekJadwal, createOrder } from './createOrder';
import { mBiayaTransport } from './documents';
import { type Near, useTrainers } from './useTrainers';

/** Who can come, the nearest first. A tap asks whether he has time; saying yes books him. */
export const TrainerListScreen = ({ navigation, route }: ScreenProps<{ wish: Wish }>) => (
  <View style={fullPage}>
    <HeaderCustom navigation={navigation} title="Daftar Trainer" backButton menuButton notifOrderChatVisible={false} />
    {route.params ? <Trainers navigation={navigation} wish={route.params.wish} /> : <Empty />}
  </View>
);

const Trainers = ({ navigation, wish }: Pick<ScreenProps, 'navigation'> & { wish: Wish }) => {
  const client = useApolloClient();
  const session = useSession('uid', 'appid');
  const { trainers, failed, again } = useTrainers(wish.asal, session?.uid);
  const [rate, setRate] = useState<number | 'failed'>();
  const [cariTemp, setCari] = useState('');
  const confirm = useDialog<Near>();

  const [loadBiayaTransport, loading] = useAction(async () => {
    if (!session) return;
    const variables = { a: session.appid, uid: session.uid, biaya_jenis: '' };
    const answer = await answerOf(client.mutate({ mutation: mBiayaTransport, variables }), 'loadBiayaTransport');
    setRate(answer.kind === 'done' ? Number(answer.data.biaya ?? 0) : 'failed');
  });
  useEffect(() => void loadBiayaTransport(), [session, loadBiayaTransport]);

  // an earlier order that seemed to have failed stands: nobody books a second trainer without having seen it
  const leadOn = useEffectEvent(({ ordno, ordstatus }: Outcome) => {
    if (ordstatus === orderState.refused || !navigation.isFocused()) return false;
    confirm.close();
    navigation.navigate('menuLapOrderDetailTrainer', { ordno });
    return true;
  });
  useEffect(() => onOutcome((outcome) => leadOn(outcome)), []);

  const { dari, sampai } = periodOf(wish);
  const [cekPartner, checking] = useAction(async (trainer: Near) => {
    if (isUnclear()) return snackWarning('Order sebelumnya masih diperiksa. Silakan coba lagi.');
    if (!(await cekJadwal(client, wish, trainer.uData.uid))) return;
    if (navigation.isFocused()) confirm.show(trainer);
  });
  const [order, ordering] = useAction(async (trainer: Near, transport: number) => {
    const made = await createOrder(client, wish, trainer);
    if (made) navigation.navigate('menuRincianOrderKolvan', { ...made, wish, jarak: trainer.jarak, transport, ufoto: trainer.uData.ufoto });
  });

  if (rate === 'failed' || failed)
    return (
      <Failed
        title="Gagal mengambil informasi biaya transport!"
        again="Ulangi Proses"
        busy={loading}
        onAgain={() => (failed ? again() : void loadBiayaTransport())}
      />
    );
  if (!trainers || rate === undefined) return <FullLoading />;
  const word = cariTemp.trim().toLowerCase();
  const chosen = confirm.content;
  const fee = chosen ? transportFee(rate, chosen.jarak) : 0;
  return (
    <View style={styles.place}>
      <SearchField
        placeholder="Cari nama trainer"
        style={styles.search}
        value={cariTemp}
        onChangeText={setCari}
        onClear={() => setCari('')}
      />
      <FlatList
        data={trainers.filter(({ uData }) => (uData.unama_lengkap ?? '').toLowerCase().includes(word))}
        keyExtractor={({ uData }) => uData.uid}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={<Empty title="Belum ada trainer yang tersedia" />}
        renderItem={({ item }) => (
          <ListRow
            name={item.uData.unama_lengkap}
            facts={[
              `Biaya Transportasi ${toCurrency(transportFee(rate, item.jarak))}`,
              `± ${item.jaraktext?.replaceAll('.', ',') ?? distanceText(item.jarak, [' m', ' km'])} dari lokasi anda`,
            ]}
            before={<TrainerPhoto ufoto={item.uData.ufoto} size={65} />}
            onPress={() => void cekPartner(item)}
          />
        )}
      />
      <Popup phase={confirm.phase} label="Konfirmasi Order Trainer" onBack={() => confirm.close()}>
        <DialogCard
          title="Konfirmasi Order Trainer"
          buttons={[
            { text: 'Tidak', kind: 'stop', onPress: () => confirm.close() },
            { text: 'Ya', kind: 'go', large: true, onPress: () => confirm.close(() => chosen && void order(chosen, fee)) },
          ]}
        >
          {chosen && (
            <>
              <View style={styles.head}>
                <TrainerPhoto ufoto={chosen.uData.ufoto} size={100} round />
                <View style={styles.total}>
                  <Text style={font.small}>Total</Text>
                  <Text style={font.title}>{toCurrency(wish.total + fee, 2)}</Text>
                </View>
              </View>
              <Facts
                rows={{
                  Trainer: chosen.uData.unama_lengkap || '-',
                  Mulai: momentText(dari),
                  Durasi: `${wish.durasi} jam`,
                  Sampai: momentText(sampai),
                  Jenis: showJenis(wish.jenis),
                  Catatan: wish.catatan || '-',
                  Alamat: wish.alamatInput || '-',
                  'Jarak dari Apotek / Klinik': `±${distanceText(chosen.jarak, [' M', ' KM dari lokasi anda'])}`,
                  Biaya: toCurrency(wish.total, 2),
                  'Biaya Transport': toCurrency(fee, 2),
                }}
              />
            </>
          )}
        </DialogCard>
      </Popup>
      <ProgressDialog visible={checking || ordering} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  search: { margin: look.margin },
  // in sight on the smallest phone, where the rows below scroll
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: 8 },
  total: { alignItems: 'flex-end' },
});
