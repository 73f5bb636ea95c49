import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { type ReactElement, type ReactNode, useEffect, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { type DateValue, tglDashymd } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import { usePeriod } from '#/core/hooks/usePeriod';
import { useSession } from '#/core/session/useSession';
import { useAppDispatch } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { Chips } from '#/core/ui/form/Chip';
import { SearchField } from '#/core/ui/form/SearchField';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { font, look } from '#/core/ui/look';
import { loadFollower } from '#/wallet/balances';

type Options = {
  caption: string;
  /** Nothing as long as it isn't known. */
  balance: number | undefined;
  kinds: readonly { value: number; text: string }[];
  /** How the period's days are written, and what stands between them. */
  write: (day: DateValue) => string;
  between: string;
  action?: ReactNode;
};

type Asked = { uid: number; jenis: number; cari: string; tgldari: string; tglsampai: string };

const monthSoFar = () => ({ from: dayjs().startOf('month').toDate(), to: new Date() });

/** A ledger of the wallet: what is asked for (nothing until the user is known), and the balance and filters that stand above its rows. */
export function useLedger({ caption, balance, kinds, write, between, action }: Options): { asked: Asked | undefined; head: ReactElement } {
  const session = useSession('uid');
  const client = useApolloClient();
  const dispatch = useAppDispatch();
  // the rows below it are of now
  useEffect(() => void loadFollower(client, dispatch), [client, dispatch]);
  const [typed, setTyped] = useState('');
  const [cari, search] = useState('');
  const [jenis, setJenis] = useState(0);
  const [period, setPeriod] = usePeriod(monthSoFar);
  const pick = async (end: keyof typeof period) => {
    const limits = end === 'from' ? { maximumDate: period.to } : { minimumDate: period.from };
    const day = await pickDate({ value: period[end], ...limits });
    if (day) setPeriod({ ...period, [end]: day });
  };
  const day = (end: keyof typeof period, label: string) => (
    <Button
      text={write(period[end])}
      label={`${label} ${write(period[end])}`}
      icon="calendar-day"
      place="row"
      style={styles.day}
      onPress={() => void pick(end)}
    />
  );

  return {
    asked: session && { uid: Number(session.uid), jenis, cari, tgldari: tglDashymd(period.from), tglsampai: tglDashymd(period.to) },
    head: (
      <View style={styles.head}>
        <View>
          <Text style={font.small}>{caption}</Text>
          <Text style={font.total}>Rp {balance === undefined ? '-' : toCurrency(balance, 2)}</Text>
        </View>
        {action}
        <SearchField
          placeholder="Pencarian No Transaksi atau Keterangan"
          value={typed}
          onChangeText={setTyped}
          onSubmitEditing={() => search(typed.trim())}
        />
        <View>
          <Text style={font.label}>Periode</Text>
          <View style={styles.days}>
            {day('from', 'Tanggal awal')}
            <Text style={font.body}>{between}</Text>
            {day('to', 'Tanggal akhir')}
          </View>
        </View>
        <ScrollView keyboardShouldPersistTaps="handled" horizontal showsHorizontalScrollIndicator={false}>
          <Chips light label="Jenis transaksi" options={kinds} value={jenis} onChange={setJenis} />
        </ScrollView>
      </View>
    ),
  };
}

const pictures: Record<number, string> = { 2: 'hand-holding-usd', 3: 'qrcode', 4: 'receipt' };

type RowProps = { kind: number | null; date: string; no: string | null; note: string | null; debit: number | null; credit: number | null };

/** Kinds 2 and 4 went out. Of all others the debit side came in: what came back, too. */
export const LedgerRow = ({ kind, date, no, note, debit, credit }: RowProps) => {
  const picture = pictures[Number(kind)];
  const out = kind === 2 || kind === 4 || !debit;
  return (
    <ListRow
      name={date}
      facts={[no ?? '', note ?? '']}
      before={<View style={styles.picture}>{picture !== undefined && <Icon name={picture} size={30} />}</View>}
    >
      <Text style={[styles.amount, { color: out ? look.danger : look.go }]}>
        {out ? '-' : '+'} {toCurrency(out ? credit : debit, 2)}
      </Text>
    </ListRow>
  );
};

const styles = StyleSheet.create({
  head: { gap: 12, padding: look.margin, borderBottomWidth: 1, borderBottomColor: look.line, backgroundColor: look.white },
  days: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 4 },
  day: { flexGrow: 1, flexBasis: 0, paddingHorizontal: 4 },
  picture: { width: 38, alignItems: 'center' },
  amount: { ...font.body, fontWeight: 'bold' },
});
