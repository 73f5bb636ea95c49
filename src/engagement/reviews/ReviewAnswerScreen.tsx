import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';

import { getSekarang } from '#/core/format/dates';
import { noAnswer } from '#/core/format/text';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, tellOfEarlier, useCreate } from '#/core/hooks/useCreate';
import { rowsThere } from '#/core/lists/rowsThere';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { getPasienUrl, getRavika } from '#/core/stage/config';
import { Button } from '#/core/ui/Button';
import { Field } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look, portrait } from '#/core/ui/look';
import { ProgressDialog } from '#/core/ui/Progress';
import { snackError } from '#/core/ui/toast';

import { mTambahBalasan, qLoadListUlasan } from './documents';
import type { Review } from './ReviewsScreen';
import { Stars } from './Stars';

export type ReviewAnswerParams = {
  data: Review;
  /** Reads the list again: the review is no longer among the unanswered. */
  reload: () => void;
};

/** The outlet's answer to one review. */
export const ReviewAnswerScreen = ({ navigation, route: { params } }: ScreenProps<ReviewAnswerParams>) => {
  const client = useApolloClient();
  const review = params?.data;
  const { ulasanid = 0, appid, obatfoto, obatnama, bintang, tglulas, komentar } = review ?? {};
  const [balasan, setBalasan] = useState('');
  const create = useCreate();
  const findAnswer = async (tried: string[]) => {
    const variables = { ...(await readSession('appid')), type: 1, offset: 0, limit: 1000 };
    const rows = await rowsThere(client, { query: qLoadListUlasan, variables }, ({ loadListUlasan }) => loadListUlasan);
    return rows.find((one) => one?.ulasanid === ulasanid && tried.includes(one.balasan ?? ''))?.balasan;
  };
  const [simpan, saving] = useAction(async (answer: string) => {
    if (!answer) return snackError('harap isi balasan!');
    const variables = { ulasanid, tglbalas: getSekarang(), balasan: answer };
    const saved = await create({
      entry: answer,
      look: findAnswer,
      correct: tellOfEarlier,
      make: () => answerOf(client.mutate({ mutation: mTambahBalasan, variables }), 'actionTambahBalasan', 'not 0'),
    });
    // also after a refusal: a colleague may have answered it
    params?.reload();
    if (saved.kind === 'refused') return snackError(saved.message || 'Terjadi kesalahan pada server.');
    if (saved.kind === 'failed') return snackError(`${noAnswer} ${maybeSaved}`);
    navigation.goBack();
  });
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Balas Ulasan" backButton />
      <FormScroll contentContainerStyle={styles.form}>
        <View style={styles.part}>
          <View style={styles.product}>
            <Image
              source={{ uri: obatfoto ? `${getRavika()}foto-obat/${appid}/${obatfoto}` : `${getPasienUrl()}foto/nopict.png` }}
              style={styles.picture}
            />
            <Text style={[font.strong, styles.grow]}>{obatnama}</Text>
          </View>
          <View style={styles.rating}>
            <Stars rating={Number(bintang ?? 0)} size={20} />
            <Text style={font.small}>{tglulas}</Text>
          </View>
          <Text style={font.body}>{komentar}</Text>
        </View>
        <View style={styles.band} />
        <View style={styles.part}>
          <Field
            title="Balas Ulasan"
            value={balasan}
            returnKeyType="send"
            onChangeText={setBalasan}
            onSubmitEditing={({ nativeEvent }) => void simpan(nativeEvent.text)}
          />
          <Button kind="brand" text="Simpan" onPress={() => void simpan(balasan)} />
        </View>
        <View style={styles.band} />
      </FormScroll>
      <ProgressDialog visible={saving} message="Loading..." />
    </View>
  );
};

const styles = StyleSheet.create({
  form: column,
  part: { gap: 12, padding: look.margin },
  grow: { flex: 1 },
  product: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  picture: portrait(44),
  rating: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  band: { height: 12, backgroundColor: look.soft },
});
