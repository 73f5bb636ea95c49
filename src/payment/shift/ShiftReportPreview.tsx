import { useQuery } from '@apollo/client/react';
import { useMemo } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { branch } from '#/core/stage/branch';
import { themeobject } from '#/core/stage/theme';
import { Popup } from '#/core/ui/Popup';
import { FullLoading } from '#/core/ui/Progress';
import { useShownDialog } from '#/core/ui/useDialog';
import { getKopMobile, getViewdetail, getViewtutup } from '#/payment/documents';
import { type Letterhead, type ShiftReport, shiftReport } from '#/payment/print/shiftReport';
import { ReportBody } from '#/payment/shift/ReportBody';
import type { ShiftReportsProps } from '#/payment/shift/ShiftReports';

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
  return <Page {...props} report={report} body={loading ? <FullLoading /> : !report && <Text style={styles.text}>No Data</Text>} />;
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
  <View style={styles.page}>
    <ScrollView contentContainerStyle={styles.paper}>
      {letterhead && <Head {...{ letterhead, kl_nama, kl_logo }} />}
      {body}
      {report && <ReportBody report={report} />}
    </ScrollView>
    <View style={styles.footer}>
      <FooterButton text="Tutup" colour={themeobject.materialred} onPress={onClose} />
      {report && <FooterButton text="Cetak" colour={themeobject.main} onPress={() => onCetak(report)} />}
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
          <Text style={styles.name}>{kl_nama}</Text>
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
  <FooterButton text={text} colour={themeobject.main} onPress={() => void onPress()} />
);

const FooterButton = ({ text, colour, onPress }: { text: string; colour: string; onPress: () => void }) => (
  <Pressable role="button" style={[styles.button, { backgroundColor: colour }]} onPress={onPress}>
    <Text style={styles.buttonText}>{text}</Text>
  </Pressable>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  paper: { flexGrow: 1, alignSelf: 'center', width: '100%', maxWidth: 640, padding: 16, paddingTop: 40, gap: 6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  outlet: { flex: 1, gap: 2 },
  name: { fontSize: 17, fontWeight: 'bold', color: '#1F2933' },
  small: { fontSize: 12, fontWeight: 'bold', color: '#3E4C59' },
  title: {
    marginVertical: 8,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderBottomWidth: 1,
    textAlign: 'center',
    fontSize: 15,
    fontWeight: 'bold',
    color: '#1F2933',
  },
  text: { fontSize: 15, color: '#1F2933' },
  footer: { flexDirection: 'row', gap: 12, padding: 12, boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.12)' },
  button: { flexGrow: 1, flexBasis: 0, minHeight: 48, maxHeight: 48, alignItems: 'center', justifyContent: 'center', borderRadius: 8 },
  buttonText: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});
