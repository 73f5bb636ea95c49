import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { confirmed } from '#/core/device/alert';
import { orderStatus } from '#/core/format/orderStatus';
import { useAction } from '#/core/hooks/useAction';
import { tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { Button } from '#/core/ui/Button';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, fullPage, look } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError, wentWrong } from '#/core/ui/toast';
import { mDiantar, qLoadLapTransDetail } from '#/online-store/orders/documents';

export type RecipientParams = {
  data: { pjnofaktur: string | null };
  /** The menu from which the order is delivered; the courier's list unless told. */
  mnKode?: string;
  /** Reads the order again. */
  refresh?: () => void;
};

/** Who has taken an order in. With that it counts as delivered. */
export const RecipientForm = ({ navigation, route: { params } }: ScreenProps<RecipientParams>) => {
  const client = useApolloClient();
  const [form, setForm] = useState({ pennama: '', pentelp: '', penalamat: '' });
  const create = useCreate();
  const pjnofaktur = params?.data?.pjnofaktur ?? '';
  const [simpan, saving] = useAction(async () => {
    if (!form.pennama) return snackError('Harap isi Nama Penerima');
    if (!form.penalamat) return snackError('Harap isi Alamat Penerima');
    if (!form.pentelp) return snackError('Harap isi No. Telp. Penerima');
    const { appid, reg, uid } = await readSession('appid', 'reg', 'uid');
    const isDelivered = async () => {
      const variables = { a: appid, reg, pjnofaktur };
      const { data } = await client.query({ query: qLoadLapTransDetail, variables, fetchPolicy: 'no-cache' });
      const { pjstatus } = data?.loadLapTransDetail?.data ?? {};
      if (pjstatus == null) throw new Error('the order is missing');
      return Number(pjstatus) !== orderStatus.onItsWay;
    };
    const answer = await create({
      entry: form,
      look: isDelivered,
      make: () => {
        const variables = { ...form, pjnofaktur, appid, reg, uid, device: 'mobile', mn_kode: params?.mnKode ?? '54.4' };
        return answerOf(client.mutate({ mutation: mDiantar, variables }), 'updateDiantarV2');
      },
      correct: () => tellOfEarlier(pjnofaktur),
    });
    // also without an answer it may have been delivered
    params?.refresh?.();
    if (answer.kind === 'failed' && !(await isDelivered().catch(() => false))) return snackError(wentWrong);
    if (answer.kind === 'refused') {
      return snackError((Number(answer.status) === 2 && answer.message) || `${wentWrong} (status != 1)`);
    }
    navigation.goBack();
  });
  const [ask] = useAction(async () => {
    if (await confirmed('', 'Apakah Anda yakin data penerima sudah benar?', ['Tidak', 'YA'])) await simpan();
  });
  const field = (name: keyof typeof form) => ({
    value: form[name],
    onChangeText: (text: string) => setForm({ ...form, [name]: text }),
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Data Penerima Pesanan" backButton disableNotif light />
      <FormScroll contentContainerStyle={styles.form}>
        <Field title="Nama" autoCapitalize="words" {...field('pennama')} />
        <Field title="No. Telp" inputMode="tel" {...field('pentelp')} />
        <Field title="Alamat" multiline {...field('penalamat')} />
        <Button kind="go" text="Simpan" style={styles.save} onPress={ask} />
      </FormScroll>
      <ProgressDialog visible={saving} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  save: { marginTop: 12 },
});
