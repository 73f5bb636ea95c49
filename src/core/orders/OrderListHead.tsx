import dayjs from 'dayjs';
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglSpasi } from '#/core/format/dates';
import { useToday } from '#/core/hooks/useToday';
import { Empty } from '#/core/ui/Empty';
import { Select } from '#/core/ui/form/Field';
import { SentSearch } from '#/core/ui/form/SearchField';
import { look } from '#/core/ui/look';

type Period = { from: Date; to: Date };
const thisMonth = (): Period => ({ from: dayjs().startOf('month').toDate(), to: dayjs().endOf('month').toDate() });

/** The period of a list: `usual`, which goes on with the days while the list stays open, until the user chooses another one. */
export function usePeriod(usual = thisMonth) {
  useToday();
  const [chosen, choose] = useState<Period>();
  return [chosen ?? usual(), choose] as const;
}

/** Reads a list of orders again for whoever comes back to it on another day. */
export function useNewDay(refresh: () => void) {
  const today = useToday();
  const read = useRef(today);
  useEffect(() => {
    if (read.current !== today) refresh();
    read.current = today;
  }, [today, refresh]);
}

type Props = {
  /** What can be searched for. */
  hint: string;
  onSearch: (text: string) => void;
  /** Reads the list again. */
  refresh: () => void;
  period: Period;
  onPeriod: (period: Period) => void;
  /** No day after this month can be chosen. */
  withinMonth?: boolean;
};

/** What stands above a list of orders: a search and a period. */
export const OrderListHead = ({ hint, onSearch, refresh, period, onPeriod, withinMonth }: Props) => {
  const pick = async (end: keyof Period) => {
    const limits =
      end === 'from' ? { maximumDate: period.to } : { minimumDate: period.from, maximumDate: withinMonth ? thisMonth().to : undefined };
    const day = await pickDate({ value: period[end], ...limits });
    if (day) onPeriod({ ...period, [end]: day });
  };
  const day = (end: keyof Period, label: string) => (
    <Select wrap label={label} icon="calendar-alt" value={tglSpasi(period[end])} style={styles.share} onPress={() => void pick(end)} />
  );
  return (
    <View style={styles.head}>
      <SentSearch placeholder={hint} onSearch={onSearch} onAgain={refresh} />
      <View style={styles.period}>
        {day('from', 'Tanggal awal')}
        {day('to', 'Tanggal akhir')}
      </View>
    </View>
  );
};

/** Stands in place of orders that were looked for in vain. */
export const noOrders = (
  <Empty title="Data tidak ditemukan" hint="Data yang anda cari tidak ditemukan, Coba cari kata kunci yang lain atau ganti filter anda." />
);

const styles = StyleSheet.create({
  head: { gap: 8, padding: look.margin },
  period: { flexDirection: 'row', gap: 8 },
  share: { flex: 1 },
});
