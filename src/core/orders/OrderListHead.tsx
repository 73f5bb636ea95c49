import { StyleSheet, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglSingkatID } from '#/core/format/dates';
import { type Period, thisMonth } from '#/core/hooks/usePeriod';
import { Empty } from '#/core/ui/Empty';
import { Select } from '#/core/ui/form/Field';
import { SentSearch } from '#/core/ui/form/SearchField';
import { look } from '#/core/ui/look';

type Props = {
  /** What can be searched for. */
  hint: string;
  onSearch: (text: string) => void;
  period: Period;
  onPeriod: (period: Period) => void;
  /** No day after this month can be chosen. */
  withinMonth?: boolean;
};

/** What stands above a list of orders: a search and a period. */
export const OrderListHead = ({ hint, onSearch, period, onPeriod, withinMonth }: Props) => {
  const pick = async (end: keyof Period) => {
    const limits =
      end === 'from' ? { maximumDate: period.to } : { minimumDate: period.from, maximumDate: withinMonth ? thisMonth().to : undefined };
    const day = await pickDate({ value: period[end], ...limits });
    if (day) onPeriod({ ...period, [end]: day });
  };
  const day = (end: keyof Period, label: string) => (
    <Select wrap label={label} icon="calendar-alt" value={tglSingkatID(period[end])} style={styles.share} onPress={() => void pick(end)} />
  );
  return (
    <View style={styles.head}>
      <SentSearch codes placeholder={hint} onSearch={onSearch} />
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
