import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSpasi } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { usePeriod } from '#/core/hooks/usePeriod';
import { useReturn } from '#/core/hooks/useReturn';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { Chips } from '#/core/ui/form/Chip';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { column, font, fullPage, look } from '#/core/ui/look';
import { TotalBar } from '#/core/ui/TotalBar';

import { qLapOrder } from './documents';
import { getStatus, getStatusIconColor, orderState } from './status';

const listKategori = [
  { value: -1, text: 'Semua' },
  ...[
    orderState.refused,
    orderState.unpaid,
    orderState.paying,
    orderState.booked,
    orderState.cancelAskedByTrainer,
    orderState.cancelAskedByOutlet,
    orderState.cancelled,
    orderState.endAsked,
    orderState.finished,
  ].map((status) => ({ value: status, text: getStatus(status) })),
];

const today = () => ({ from: new Date(), to: new Date() });

/** The outlet's trainer orders of some days, by how they stand. */
export const ReportScreen = ({ navigation, route }: ScreenProps<{ ordstatus?: number | string }>) => {
  const session = useSession('uid');
  const { params } = route;
  const [filter, setFilter] = useState({ params, ordstatus: Number(params?.ordstatus ?? -1) });
  // whoever comes back to the report may ask for a status
  if (filter.params !== params) setFilter({ params, ordstatus: Number(params?.ordstatus ?? filter.ordstatus) });
  const [period, setPeriod] = usePeriod(today);

  const days = { tanggalawal: tglDashymd(period.from), tanggalakhir: tglDashymd(period.to) };
  const variables = session && { uid: Number(session.uid), ordstatus: filter.ordstatus, limit: 8, offset: 0, ...days };
  const paged = usePagedQuery({ query: qLapOrder, variables, rows: ({ lapOrderTrainer }) => rowsIn(lapOrderTrainer) });
  // an order may have gone on in its detail
  useReturn(navigation, paged.renew);

  const home = () => navigation.navigate('screenDashboard', undefined, { pop: true });
  useBackHandler(() => {
    home();
    return true;
  });
  const pick = async (end: keyof typeof period) => {
    const limits = end === 'from' ? { maximumDate: period.to } : { minimumDate: period.from, maximumDate: new Date() };
    const day = await pickDate({ value: period[end], ...limits });
    if (day) setPeriod({ ...period, [end]: day });
  };
  const day = (end: keyof typeof period, label: string) => (
    <Button
      text={tglSpasi(period[end])}
      label={`${label} ${tglSpasi(period[end])}`}
      icon="calendar-day"
      place="row"
      style={styles.day}
      onPress={() => void pick(end)}
    />
  );

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Laporan Order" backButtonSpecial menuButton notifOrderChatVisible={false} light />
      <View style={styles.place}>
        <View style={styles.days}>
          {day('from', 'Tanggal awal')}
          <Text style={font.body}> - </Text>
          {day('to', 'Tanggal akhir')}
        </View>
        <View>
          <ScrollView
            keyboardShouldPersistTaps="handled"
            horizontal
            showsHorizontalScrollIndicator={false}
            contentContainerStyle={styles.chips}
          >
            <Chips
              light
              label="Status"
              options={listKategori}
              value={filter.ordstatus}
              onChange={(ordstatus) => setFilter({ params, ordstatus })}
            />
          </ScrollView>
        </View>
        <PagedList
          paged={paged}
          refreshControl
          texts={{ failed: 'Terjadi kesalahan saat menampilkan data order.' }}
          message={paged.rows.length ? undefined : 'Tidak ada data yang ditemukan.'}
          keyOf={({ ordno }) => ordno ?? ''}
          renderItem={({ ordno, ordtanggal, ordstatus, total_biaya }) => {
            const { icon, color, text } = getStatusIconColor(ordstatus ?? 0);
            return (
              <ListRow
                name={ordno ?? ''}
                facts={[tglDashymd(ordtanggal), text]}
                before={<Icon name={icon} size={26} color={color} style={styles.icon} />}
                onPress={() => navigation.navigate('menuLapOrderDetailTrainer', { ordno: ordno ?? '', ordstatus: ordstatus ?? 0 })}
              >
                <View style={styles.sum}>
                  <Text style={font.strong}>Rp. {toCurrency(total_biaya, 2)}</Text>
                  <Text style={font.small}>{ordtanggal ? dayjs(ordtanggal).format('HH:mm') : ''}</Text>
                </View>
              </ListRow>
            );
          }}
        />
      </View>
      {paged.rows.length > 0 && <TotalBar sums={[{ name: 'Total', amount: `Rp. ${toCurrency(paged.answer?.lapOrderTrainer?.total)}` }]} />}
    </View>
  );
};

const styles = StyleSheet.create({
  place: { ...column, flex: 1 },
  days: { flexDirection: 'row', alignItems: 'center', padding: look.margin },
  day: { flexGrow: 1, flexBasis: 0, paddingHorizontal: 4 },
  chips: { paddingHorizontal: look.margin, paddingBottom: 8 },
  icon: { width: 34, textAlign: 'center' },
  sum: { alignItems: 'flex-end' },
});
