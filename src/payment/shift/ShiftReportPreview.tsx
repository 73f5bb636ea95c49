import { useQuery } from '@apollo/client/react';
import { useMemo } from 'react';
import { Image, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { branch } from '#/core/stage/branch';
import { Button } from '#/core/ui/Button';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { font, foot, fullPage } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import { paper } from '#/payment/look';
import { type Letterhead, type ShiftReport, shiftReport } from '#/payment/print/shiftReport';
import { ShiftReportBody } from '#/payment/shift/ShiftReportBody';
import type { ShiftReportsProps } from '#/payment/shift/ShiftReports';

import { getKopMobile, getViewdetail, getViewtutup } from './documents';

type Props = ShiftReportsProps & { jenis: 'rekap' | 'detail'; onCetak: (report: ShiftReport) => void; onClose: () => void };

/** A report of the shift as it will be printed. Every opening asks the server again. */
export const ShiftReportPreview = ({ visible, ...props }: Props & { visible: boolean }) => {
  const { phase } = useShownDialog(visible, 300);
  return (
    <Popup phase={phase} label={props.jenis === 'rekap' ? 'Rekap shift' : 'Detail shift'} fadeIn={300} fadeOut={300}>
      {phase !== 'hidden' && <Report {...props} />}
    </Popup>
  );
};

const Report = (props: Props) => {
  const { appid: a, reg, jenis } = props;
  const { data, loading, refetch } = useQuery(getKopMobile, { variables: { input: { a, reg } }, fetchPolicy: 'network-only' });
  const letterhead = data?.getKopMobile?.data;
  if (loading) return <Page {...props} body={<FullLoading />} />;
  if (!letterhead) return <Page {...props} body={jenis === 'detail' && <Reload text="Reload 2" onPress={refetch} />} />;
  return jenis === 'rekap' ? <Recap {...props} letterhead={letterhead} /> : <Detail {...props} letterhead={letterhead} />;
};

const Recap = (props: Props & { letterhead: Letterhead }) => {
  const { appid: a, reg, shfid: id, letterhead, figures } = props;
  const { data, loading } = useQuery(getViewtutup, { variables: { input: { a, id, reg } }, fetchPolicy: 'network-only' });
  const view = data?.getViewtutup?.data?.[0];
  const report = useMemo(() => (view ? shiftReport(letterhead, view, figures) : undefined), [letterhead, view, figures]);
  return <Page {...props} report={report} body={loading ? <FullLoading /> : !report && <Text style={font.body}>No Data</Text>} />;
};

const Detail = (props: Props & { letterhead: Letterhead }) => {
  const { appid: a, reg, shfid: id, letterhead, figures } = props;
  const { data, loading, refetch } = useQuery(getViewdetail, {
    variables: { input: { a, id, jenis: 1, reg } },
    fetchPolicy: 'network-only',
  });
  const answer = data?.getViewdetail;
  const report = useMemo(() => {
    const view = answer?.data?.[0];
    return view ? shiftReport(letterhead, view, figures, answer) : undefined;
  }, [letterhead, answer, figures]);
  return <Page {...props} report={report} body={loading ? <FullLoading /> : !report && <Reload text="Reload" onPress={refetch} />} />;
};

type PageProps = Props & { letterhead?: Letterhead; report?: ShiftReport; body: React.ReactNode };

const Page = ({ letterhead, report, body, kl_nama, kl_logo, onCetak, onClose }: PageProps) => (
  <View style={fullPage}>
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.paper}>
      {letterhead && <Head {...{ letterhead, kl_nama, kl_logo }} />}
      {body}
      {report && <ShiftReportBody report={report} />}
    </ScrollView>
    <View style={styles.footer}>
      <Button text="Tutup" style={styles.button} onPress={onClose} />
      {report && <Button kind="go" icon="print" text="Cetak" style={styles.button} onPress={() => onCetak(report)} />}
    </View>
  </View>
);

const Head = ({ letterhead, kl_nama, kl_logo }: { letterhead: Letterhead; kl_nama: string; kl_logo: string }) => {
  const { width } = useWindowDimensions();
  const size = width / (width > 500 ? 6 : 4);
  return (
    <>
      <View style={styles.head}>
        {kl_logo !== '' && (
          <Image
            aria-label="Logo"
            source={{ uri: `${branch.serverApp}foto/${kl_logo}` }}
            resizeMode="contain"
            style={{ width: size, height: size }}
          />
        )}
        <View style={styles.outlet}>
          <Text style={font.strong}>{kl_nama}</Text>
          <Text style={styles.small}>{`No. Izin Peraktek : ${letterhead.kl_no_reg ?? ''}`}</Text>
          <Text style={styles.small}>{`${letterhead.kl_alamat ?? ''}, ${letterhead.kl_kota ?? ''}`}</Text>
          <Text style={styles.small}>{`Telp. ${letterhead.kl_tlp ?? ''}, Website : ${letterhead.kl_website ?? ''}`}</Text>
        </View>
      </View>
      <Text style={styles.title}>LAPORAN REKAP PERGANTIAN SHIFT</Text>
    </>
  );
};

const Reload = ({ text, onPress }: { text: string; onPress: () => unknown }) => (
  <Button icon="redo" text={text} onPress={() => void onPress()} />
);

const styles = StyleSheet.create({
  paper: { flexGrow: 1, alignSelf: 'center', width: '100%', maxWidth: 640, padding: 16, paddingTop: 40, gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  outlet: { flex: 1, gap: 2 },
  small: { ...paper.small, fontWeight: 'bold' },
  title: { ...font.strong, marginVertical: 8, paddingVertical: 8, borderTopWidth: 1, borderBottomWidth: 1, textAlign: 'center' },
  footer: { ...foot, flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
