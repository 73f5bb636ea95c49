import { useQuery } from '@apollo/client/react';
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { withoutNoise } from '#/core/format/numbers';
import { wordWrap } from '#/core/format/text';
import { typedNumber } from '#/core/format/typedNumber';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Failed } from '#/core/ui/Empty';
import { Field, FieldFrame, labelRoom } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { ToggleRow } from '#/core/ui/form/Toggle';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { column, font, fullPage, look } from '#/core/ui/look';
import { shownAccount } from '#/wallet/accountNumber';

import { qPenarikanGet } from './documents';
import { Line, rupiah } from './payout';

const { type, read, show } = typedNumber.mask;

/** How much of the wallet is paid out, and where to. */
export const AmountScreen = ({ navigation, route }: ScreenProps<{ data: { saldo: number } }>) => {
  const saldo = route.params?.data.saldo ?? 0;
  const bank = useAppSelector((state) => state.dompi.dataBank);
  const { data, loading, refetch } = useQuery(qPenarikanGet, { fetchPolicy: 'no-cache', notifyOnNetworkStatusChange: true });
  const { biayaPenarikan, minimalPenarikan } = data?.penarikanDompiGet ?? {};
  const terms =
    biayaPenarikan == null || minimalPenarikan == null ? undefined : { fee: biayaPenarikan, least: minimalPenarikan + biayaPenarikan };
  const { warn, alerts } = useAlerts();
  const [jumlahTarikMask, setMask] = useState('');
  const [all, setAll] = useState(false);
  const jumlahTarik = all ? saldo : read(jumlahTarikMask);

  const validateInput = ({ fee, least }: NonNullable<typeof terms>) => {
    if (!bank) return warn('Harap pilih rekening bank');
    if (!jumlahTarik) return warn('Harap isi nominal penarikan');
    if (jumlahTarik < least) return warn(`Minimal penarikan adalah ${rupiah(least)}`);
    if (jumlahTarik > saldo) return warn('Jumlah tarik tidak boleh lebih besar dari saldo');
    const sums = { jumlahTarik, jumlahTarikMask, jumlahMasuk: withoutNoise(jumlahTarik - fee), biayaPenarikan: fee };
    navigation.navigate('menuDompiKonfirmasi', { data: { saldo, bank, ...sums } });
  };

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Penarikan Dompi" backButton />
      <FormScroll contentContainerStyle={styles.form}>
        <FieldFrame label="Tarik saldo dari Dompi ke">
          <Pressable
            role="button"
            aria-label={`Tarik saldo dari Dompi ke ${bank ? shownAccount(bank) : 'Pilih rekening bank'}`}
            android_ripple={{ color: look.line }}
            style={styles.bank}
            onPress={() => navigation.navigate('menuDompiPilihBank')}
          >
            <Text style={[font.strong, styles.bankName, !bank && { color: look.faint }]}>
              {bank ? wordWrap(shownAccount(bank)) : 'Pilih rekening bank'}
            </Text>
            <Icon name="chevron-right" size={16} />
          </Pressable>
        </FieldFrame>
        <Field
          title="Jumlah Penarikan Dana"
          placeholder="0,00"
          unit="Rp"
          amount
          selectTextOnFocus
          keyboardType="numeric"
          readOnly={all}
          value={jumlahTarikMask}
          onChangeText={(text) => {
            if (read(type(text)) <= saldo) setMask(type(text));
          }}
        />
        <ToggleRow
          text="Tarik semua saldo"
          hint={rupiah(saldo)}
          value={all}
          onValueChange={(on) => {
            setAll(on);
            setMask(on ? show(saldo) : '');
          }}
        />
        {loading ? (
          <Text style={font.body}>Loading...</Text>
        ) : terms ? (
          <View>
            <Line name="Biaya Penarikan Dompi" note="Biaya sama untuk semua bank" amount={rupiah(terms.fee)} />
            <Line
              name="Nominal yang akan masuk ke rekening anda"
              amount={jumlahTarik < terms.least ? 'Rp 0,00' : rupiah(jumlahTarik - terms.fee)}
            />
            <Text style={[font.strong, styles.notes]}>CATATAN</Text>
            <Text style={font.body}>- Minimal jumlah penarikan adalah Rp {toCurrency(terms.least, 2)}</Text>
          </View>
        ) : (
          <Failed title="Telah terjadi kesalahan. Silakan mencoba kembali" onAgain={() => void refetch().catch(() => undefined)} />
        )}
      </FormScroll>
      <View style={styles.foot}>
        <Button kind="go" place="foot" text="Lanjutkan" disabled={!terms} onPress={() => terms && validateInput(terms)} />
      </View>
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  bank: {
    minHeight: 53,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingTop: labelRoom,
    paddingBottom: 8,
    paddingHorizontal: 12,
  },
  bankName: { flex: 1 },
  notes: { marginTop: 12 },
  foot: { ...column, padding: look.margin },
});
