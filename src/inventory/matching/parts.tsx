import { CommonActions } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { useAnswer } from '#/core/lists/useAnswer';
import type { Navigation } from '#/core/navigation/types';
import type { VariablesOf } from '#/core/server/graphql';
import { Button } from '#/core/ui/Button';
import { isBarcode } from '#/core/ui/dialog/scanning';
import { Failed } from '#/core/ui/Empty';
import { Field, type FieldProps } from '#/core/ui/form/Field';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { useOnceDrawn } from '#/core/ui/form/useOnceDrawn';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { column, font, foot, fullPage, look } from '#/core/ui/look';
import { ProgressDialog, SmallLoading } from '#/core/ui/Progress';
import { snackWarning } from '#/core/ui/toast';

import { type Candidate, type OwnItem, qGetObatRavika, qGetSatuan } from './documents';

export type Who = Record<'appid' | 'reg' | 'uid', string>;

type RowProps = {
  item: OwnItem | Candidate;
  /** The catalogue found it by itself, for the item's name. */
  suggested?: boolean;
  onChoicePress: () => void;
};

export const MatchingItemObat = ({ item, suggested = false, onChoicePress }: RowProps) => {
  const { obatnama, obatkode, katonama, pabnama } = item;
  const catalogued = 'percent' in item;
  const name = `${catalogued && item.percent ? `[${item.percent}%] ` : ''}${obatnama ?? '-'}`;
  return (
    <ListRow name={name} facts={[obatkode ?? '', catalogued ? `NIE: ${item.obatkodebpom ?? ''}` : '', katonama ?? '', pabnama ?? '']}>
      {suggested && <Icon name="lightbulb" solid color={look.warning} />}
      <Button text="PILIH" label={`PILIH ${obatnama}`} place="row" onPress={onChoicePress} />
    </ListRow>
  );
};

type Shown = Partial<Record<'obatnama' | 'obatkode' | 'pabnama' | 'katonama' | 'golonama', string | null>>;

/** An item to be compared with another one. */
export const VerifObatItem = ({ heading, item, customContent }: { heading: string; item?: Shown; customContent?: ReactNode }) => (
  <View>
    <Text role="heading" style={[font.strong, styles.heading]}>
      {heading}
    </Text>
    <View style={styles.card}>
      {customContent ?? (
        <>
          <Text style={font.strong}>{item?.obatnama || '-'}</Text>
          {[item?.obatkode, item?.pabnama, item?.katonama, item?.golonama].map((fact, at) => (
            <Text key={at} style={font.small}>
              {fact || '-'}
            </Text>
          ))}
        </>
      )}
    </View>
  </View>
);

/** The name of an item's smallest unit; '' until it is known, '-' when it can't be had. */
export function useSatuanTerkecil(who: Who | undefined, item: OwnItem | undefined): string {
  const { state, answer } = useAnswer(
    qGetSatuan,
    who && item && { inputTransaksi: { reg: who.reg, a: who.appid, obatidapt: Number(item.obatid) } },
  );
  const found = answer?.qGetSatuan;
  return state === 'loading' ? '' : (found?.status === 1 && found.data?.sonama) || '-';
}

/** Whether a scanner has typed the minimum, which the user is told. */
export function isScanned(minimum: string): boolean {
  if (isBarcode(minimum)) snackWarning(`${minimum} adalah barcode, bukan minimal pembelian`);
  return isBarcode(minimum);
}

/** The least that is sold of an item online. */
export const MinPembelian = (field: FieldProps & { value: string }) => (
  <Field
    placeholder="Masukkan Minimal Pembelian"
    keyboardType="number-pad"
    selectTextOnFocus
    {...field}
    onBlur={useOnceDrawn(() => void isScanned(field.value))}
  />
);

/** What the catalogue says of an item, by its key there; the screens that compare say more about whose it is. */
export const useObatRavika = (input: VariablesOf<typeof qGetObatRavika>['inputTransaksi'] | undefined) => {
  const { state, answer, refresh } = useAnswer(qGetObatRavika, input && { inputTransaksi: input });
  const found = answer?.qGetObatRavika;
  const item = found?.status === 1 ? found.data : undefined;
  const failed = 'Terjadi Kesalahan saat memuat obat dari ravika, silakan coba kembali';
  const instead = state === 'loading' ? <SmallLoading /> : state === 'failed' && <Failed title={failed} onAgain={refresh} />;
  return { item, card: <VerifObatItem heading="Obat dari Ravika" item={item ?? undefined} customContent={instead || undefined} /> };
};

/** Has the index ask again, from a screen above it: a change that failed may have been made after all, by this phone or another. */
export function reloadIndex(navigation: Navigation) {
  const index = navigation.getState().routes.find(({ name }) => name === 'menuDataMatchingObat');
  if (index) navigation.dispatch({ ...CommonActions.setParams({ successMatch: true }), source: index.key });
}

type PageProps = {
  navigation: Navigation;
  title: string;
  heading: string;
  explanation: string;
  busy: boolean;
  /** Buttons at the foot. */
  buttons: ReactNode;
  children: ReactNode;
};

/** The frame of the screens that change an item's link. */
export const MatchingPage = ({ navigation, title, heading, explanation, busy, buttons, children }: PageProps) => (
  <View style={fullPage}>
    <HeaderCustom navigation={navigation} title={title} backButton notifOrderChatVisible={false} />
    <FormScroll contentContainerStyle={styles.form}>
      <Text role="heading" style={font.strong}>
        {heading}
      </Text>
      <Text style={font.body}>{explanation}</Text>
      {children}
    </FormScroll>
    <View style={styles.foot}>{buttons}</View>
    <ProgressDialog visible={busy} message="Loading..." />
  </View>
);

const styles = StyleSheet.create({
  form: { ...column, gap: 12, padding: look.margin },
  foot: { ...foot, flexDirection: 'row', gap: 12 },
  heading: { marginVertical: 8 },
  card: { padding: look.margin, borderRadius: look.cardRadius, backgroundColor: look.soft },
});
