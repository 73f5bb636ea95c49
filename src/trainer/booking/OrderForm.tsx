import { useQuery } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { pickDate } from '#/core/device/pickDate';
import { toCurrency } from '#/core/format/money';
import { dialled, empty } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import type { Point } from '#/core/server/maps';
import { readSession } from '#/core/session/session';
import { site } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { Failed } from '#/core/ui/Empty';
import { Chips } from '#/core/ui/form/Chip';
import { Field, Select } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';
import { SmallLoading } from '#/core/ui/Progress';
import { snackError, snackHide, snackWarning } from '#/core/ui/toast';
import { TotalBar } from '#/core/ui/TotalBar';
import { HourStepper } from '#/trainer/HourStepper';
import { blockedAt } from '#/trainer/records';
import { timeBy, useServerClock } from '#/trainer/useServerClock';

import { qBiayaTraining } from './documents';

const day = 86_400_000;

const blocked =
  'Akun anda terblokir selama 1 hari, Karena anda tidak melakukan konfirmasi pembayaran setelah order diterima oleh Trainer. Untuk informasi lebih lanjut anda bisa menghubungi tim support.';

/** Where the visit takes place, as the map gives it. */
type Place = Point & { alamat: string };

/** What a trainer is wanted for, when and where, with what it will cost. */
export const OrderForm = ({ navigation, route }: ScreenProps<Partial<Place>>) => {
  const { latitude = 0, longitude = 0, alamat = '' } = route.params ?? {};
  const clock = useServerClock();
  const [tglTraining, setTanggal] = useState<Date>();
  const [count, setCount] = useState(2);
  const [jenis, setJenis] = useState(2);
  const [notelp, setNotelp] = useState('');
  const [alamatInput, setAlamat] = useState('');
  const [catatan, setCatatan] = useState('');

  const asked = useQuery(qBiayaTraining, {
    variables: { uid: 0, biaya_jenis: jenis },
    fetchPolicy: 'no-cache',
    notifyOnNetworkStatusChange: true,
  });
  const answer = asked.data?.loadBiayaTraining?.data;
  // half an answer must not make a visit that costs nothing
  const price = answer?.biaya_per_jam == null ? undefined : answer;
  const { biaya_per_jam, biaya_diskon, biaya_min, biaya_jasa, biaya_persentase_diskon, biaya_persentase_jasa } = price ?? {};
  const total = ((biaya_per_jam ?? 0) - (biaya_diskon ?? 0)) * count;

  const pickTanggal = async () => {
    const now = new Date();
    const chosen = await pickDate({ value: tglTraining ?? now, mode: 'datetime', minimumDate: now });
    if (chosen) setTanggal(chosen);
  };
  const validateNumber = (text: string) => {
    const number = dialled(text);
    if (Number.isNaN(Number(number))) snackError('Harap inputkan angka');
    else setNotelp(number);
  };

  const [validate, checking] = useAction(async () => {
    snackHide();
    const { uid } = await readSession('uid');
    const since = await blockedAt(uid);
    if (!tglTraining) return snackWarning('Harap isi Tanggal Training');
    if (empty(alamatInput)) return snackWarning('Harap isi Alamat');
    if (empty(alamat)) return snackWarning('Harap Pilih Lokasi Anda');
    if (empty(notelp)) return snackWarning('Harap isi No. Telp');
    if (notelp.length < 10) return snackWarning('Nomor telpon yang Anda masukkan tidak valid!');
    if (tglTraining.getTime() < Date.now())
      return snackWarning('Tanggal yang Anda masukkan salah. Pastikan tanggal dan waktu lebih dari sekarang!');
    if (since && clock && timeBy(clock) < since + day)
      return systemAlert(
        'Akun Anda Diblokir',
        blocked,
        [{ text: 'Hubungi Kami', onPress: () => void openExternalBrowser(site.supportChat) }],
        { cancelable: true },
      );
    if (total < (biaya_min ?? 0))
      return snackWarning('Total pesanan Anda kurang dari jumlah minimal! Harap menambahkan jumlah pesanan Anda!');
    navigation.navigate('menuListTrainer', {
      wish: {
        tglTraining,
        durasi: count,
        jenis,
        notelp,
        alamatInput,
        alamat,
        asal: { latitude, longitude },
        catatan,
        biaya_per_jam: biaya_per_jam ?? 0,
        biaya_diskon: biaya_diskon ?? 0,
        biaya_persentase_diskon: biaya_persentase_diskon ?? 0,
        biaya_jasa: biaya_jasa ?? 0,
        biaya_persentase_jasa: biaya_persentase_jasa ?? 0,
        total,
      },
    });
  });

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Order Trainer" backButton menuButton notifOrderChatVisible={false} />
      <FormScroll contentContainerStyle={styles.form}>
        <Select
          label="Tanggal"
          icon="calendar-alt"
          value={tglTraining ? dayjs(tglTraining).locale('en').format('DD MMM YYYY - HH:mm') : ''}
          placeholder="Pilih Tanggal"
          onPress={() => void pickTanggal()}
        />
        <View>
          <Text style={font.small}>Durasi</Text>
          <HourStepper count={count} onChange={setCount} />
        </View>
        <View>
          <Text style={font.small}>Jenis</Text>
          <Chips
            label="Jenis"
            row
            options={[
              { value: 2, text: 'Training' },
              { value: 1, text: 'Demo' },
            ]}
            value={jenis}
            onChange={setJenis}
          />
        </View>
        <Field title="No. Telp" inputMode="tel" maxLength={16} value={notelp} onChangeText={validateNumber} />
        <Field title="Alamat" value={alamatInput} onChangeText={setAlamat} />
        <Select
          label="Titik Lokasi Alamat"
          icon="map-marker-alt"
          value={alamat}
          placeholder="Pilih Lokasi Anda"
          onPress={() => {
            // "Harap Pilih Lokasi Anda" would cover the map's title
            snackHide();
            navigation.navigate('menuPilihLokasi', alamat ? { start: { latitude, longitude } } : {});
          }}
        />
        <Field title="Catatan" value={catatan} onChangeText={setCatatan} />
      </FormScroll>
      {asked.loading ? (
        <SmallLoading />
      ) : price ? (
        <View>
          <TotalBar sums={[{ name: 'Estimasi Biaya', amount: toCurrency(total) }]}>
            <Button kind="go" place="foot" text="Lanjutkan" busy={checking} onPress={() => void validate()} />
          </TotalBar>
          <Text style={[font.small, styles.least]}>*Minimal total biaya {toCurrency(biaya_min)}</Text>
        </View>
      ) : (
        <Failed
          title={asked.error ? '[EG0] Gagal mengambil informasi biaya!' : 'Tidak ada informasi biaya!'}
          again="Ulangi Proses"
          onAgain={() => void asked.refetch().catch(() => undefined)}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  least: { ...column, paddingHorizontal: look.margin, paddingBottom: 8 },
});
