import { StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { Empty } from '#/core/ui/Empty';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';

import type { Payout } from './payout';

const title = 'Penarikan berhasil dibuat';
const text =
  'Penarikan anda sedang kami proses. Jika verifikasi berhasil, dana diperkirakan akan sampai ke rekening bank anda dalam kurun waktu 1 - 2 hari';

/** What was paid out. The way back leads to the wallet's history. */
export const ReceiptScreen = ({ navigation, route }: ScreenProps<{ data: Payout & { tgl_penarikan: string } }>) => {
  const data = route.params?.data;
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Rincian Penarikan" backButton />
      {data ? (
        <FormScroll contentContainerStyle={styles.content}>
          <Fact name="Dana masuk" value={`Rp. ${toCurrency(data.jumlahMasuk, 2)}`} large />
          <Fact name="Bank Tujuan" value={data.bank.banknama ?? ''} />
          <Fact name="No. Rekening" value={data.bank.banknorek ?? ''} />
          <Fact name="Tanggal Dibuat" value={data.tgl_penarikan.slice(0, 16)} />
          <View style={styles.notice}>
            <Text style={font.strong}>{title}</Text>
            <Text style={font.body}>{text}</Text>
          </View>
        </FormScroll>
      ) : (
        <Empty />
      )}
      <View style={styles.foot}>
        <Button kind="go" place="foot" text="Selesai" onPress={() => navigation.goBack()} />
      </View>
    </View>
  );
};

const Fact = ({ name, value, large = false }: { name: string; value: string; large?: boolean }) => (
  <View>
    <Text style={font.small}>{name}</Text>
    <Text style={large ? [font.total, { color: look.brand }] : font.strong}>{value}</Text>
  </View>
);

const styles = StyleSheet.create({
  content: { ...column, gap: 12, padding: look.margin },
  notice: { gap: 4, padding: look.margin, borderRadius: look.radius, backgroundColor: look.tint },
  foot: { ...column, padding: look.margin },
});
