import { View } from 'react-native';

import { tglDMY_HM, tglSpasi } from '#/core/format/dates';
import { List } from '#/core/lists/List';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { fullPage } from '#/core/ui/look';

import { qRiwayatTikro } from './documents';
import { LedgerRow, useLedger } from './useLedger';

const kinds = ['Semua', 'Pengembalian', 'Pembayaran', 'Pendapatan'].map((text, value) => ({ value, text }));

/** What the coins come to, and what came and went. */
export const TikroScreen = ({ navigation, route }: ScreenProps<{ saldo?: number }>) => {
  const known = useAppSelector((state) => state.dompi.tikro);
  const balance = known ?? route.params?.saldo;
  const { asked, head } = useLedger({ caption: 'Saldo Tikro', balance, kinds, write: tglSpasi, between: '|' });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Tikro" backButtonSpecial menuButton />
      {asked && (
        <List
          query={qRiwayatTikro}
          name="RiwayatTikro"
          variables={asked}
          limit={20}
          refreshControl
          head={head}
          renderItem={({ jenis, debit, kredit, tanggal, no, keterangan }) => (
            <LedgerRow kind={jenis} date={tglDMY_HM(tanggal)} no={no} note={keterangan} debit={debit} credit={kredit} />
          )}
        />
      )}
    </View>
  );
};
