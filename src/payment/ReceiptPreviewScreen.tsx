import { useQuery } from '@apollo/client/react';
import { useMemo, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { toCurrency } from '#/core/format/money';
import { useReturn } from '#/core/hooks/useReturn';
import type { ScreenProps } from '#/core/navigation/types';
import { type Identitas, useIdentitas } from '#/core/session/identity';
import { useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { Empty } from '#/core/ui/Empty';
import { foot, fullPage, look } from '#/core/ui/look';
import { LoadingFullScreen } from '#/core/ui/Progress';
import { paper } from '#/payment/look';
import type { SavedSale } from '#/payment/openReceipt';
import { type PreviewRow, previewRows } from '#/payment/print/preview';
import { susunStruk } from '#/payment/print/receipt';
import { getBulat } from '#/sale/cart/tillTotal';

import { strukpenjualan } from './documents';

type Props = ScreenProps<SavedSale>;

/** For so long the phone's back button was meant for what stood there before. */
const unread = 500;

export const ReceiptPreviewScreen = (props: Props) => {
  const identitas = useIdentitas();
  const { navigation } = props;
  // whoever has just left a receipt above this one, or pressed because the saving took long, hasn't read this one yet
  const [opened] = useState(() => performance.now());
  const inSight = useRef(opened);
  useReturn(navigation, () => (inSight.current = performance.now()));
  useBackHandler(() => {
    if (performance.now() - inSight.current > unread) navigation.goBack();
    return true;
  });
  return (
    <View style={fullPage}>
      {identitas ? <Receipt {...props} identitas={identitas} /> : <LoadingFullScreen />}
      {/* the next customer's items */}
      <ReadyForCodes />
    </View>
  );
};

const Receipt = ({ navigation, route, identitas }: Props & { identitas: Identitas }) => {
  const cstmbralon = useAppSelector(getBulat) ?? false;
  const { appid, uid, domain, reg, username, nama_lengkap } = identitas;
  const { data, error, loading, refetch } = useQuery(strukpenjualan, {
    variables: { inputTransaksi: { affid: appid, pjid: Number(route.params?.pjid ?? 0), uid, domain, listApireq: [], reg } },
    fetchPolicy: 'network-only',
    notifyOnNetworkStatusChange: true,
  });
  const sale = data?.StrukPenjualanbatchV2;
  const { paid, faktur, pjid } = route.params ?? {};
  // without its receipt a sale would seem not to be saved, and would be typed again; it may be an earlier customer's
  const amount = paid && `(Rp ${toCurrency(paid.total)})`;
  const saved = pjid ? ['Penjualan', faktur, amount, 'sudah tersimpan'].filter(Boolean).join(' ') : '';
  const datastruk = useMemo(() => {
    if (!sale?.header || !sale.detail || !sale.identitas) return undefined;
    const { header, detail, identitas: outlet, promo, setting } = sale;
    const lines = detail.filter((line) => line !== null);
    return susunStruk({ header, detail: lines, identitas: outlet, promo, setting }, { username, nama_lengkap, cstmbralon, paid });
  }, [sale, username, nama_lengkap, cstmbralon, paid]);

  if (loading) return <LoadingFullScreen title={saved} />;
  if (error) return <Failure texts={['Gagal mengambil data struk', saved]} onReload={refetch} />;
  if (!datastruk) return <Failure texts={['Something was wrong..', `Gagal mengambil data struk penjualan\n${saved}`]} onReload={refetch} />;
  return (
    <>
      <ScrollView keyboardShouldPersistTaps="handled" style={styles.scroll} contentContainerStyle={styles.paper}>
        {previewRows(datastruk).map((row, index) => (
          <Row key={index} {...row} />
        ))}
      </ScrollView>
      <View style={styles.footer}>
        <Button icon="times" text="Batal" style={styles.button} onPress={() => navigation.goBack()} />
        <Button
          kind="go"
          icon="print"
          after="angle-right"
          text="Cetak"
          style={styles.button}
          onPress={() => navigation.isFocused() && navigation.replace('menuTransPenjObatbatchV2Cetak', { datastruk })}
        />
      </View>
    </>
  );
};

const Row = (row: PreviewRow) => {
  switch (row.kind) {
    case 'centred':
      return <Text style={[styles.text, styles.centred]}>{row.text}</Text>;
    case 'rule':
      return <View style={[styles.rule, row.double && styles.double]} />;
    case 'pair':
      return (
        <View style={styles.row}>
          <Text style={[styles.text, styles.wide]}>{row.left}</Text>
          <Text style={[styles.text, styles.amount]}>{row.right}</Text>
        </View>
      );
    case 'labelled':
      return (
        <View style={styles.row}>
          <View style={styles.label}>
            <Text style={[styles.text, styles.wide]}>{row.label}</Text>
            <Text style={styles.text}>{' : '}</Text>
          </View>
          <Text style={[styles.text, styles.wide, row.amount && styles.amount]}>{row.value}</Text>
        </View>
      );
  }
};

const Failure = ({ texts: [title, hint], onReload }: { texts: string[]; onReload: () => unknown }) => (
  <Empty icon="exclamation-circle" colour={look.danger} title={title} hint={hint}>
    <Button place="row" icon="redo" text="Reload" style={styles.reload} onPress={() => void onReload()} />
  </Empty>
);

const styles = StyleSheet.create({
  scroll: { flex: 1 },
  paper: { alignSelf: 'center', width: '100%', maxWidth: 480, padding: 18, paddingTop: 40, gap: 4 },
  text: { ...paper.text, fontWeight: 'bold' },
  centred: { textAlign: 'center' },
  rule: { height: 1, marginVertical: 6, backgroundColor: look.ink },
  double: { height: 4, borderTopWidth: 1, borderBottomWidth: 1, borderColor: look.ink, backgroundColor: look.white },
  row: { flexDirection: 'row', gap: 4 },
  label: { width: '38%', flexDirection: 'row' },
  wide: { flex: 1 },
  amount: { textAlign: 'right' },
  footer: { ...foot, flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
  reload: { marginTop: 8 },
});
