import dayjs from 'dayjs';
import { StyleSheet } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglDashymd, tglSingkatID, tglSpasi } from '#/core/format/dates';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { ReportPage } from '#/core/report/ReportPage';
import { reportTexts } from '#/core/report/ReportTable';
import { useReportAnswer } from '#/core/report/useReportAnswer';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { graphql } from '#/core/server/graphql';
import { Button } from '#/core/ui/Button';
import { look } from '#/core/ui/look';

import { type BalanceLine, balanceOf } from './balance';
import { Halves, Line, Statement } from './Statement';

const account = `
  urut
  akid
  kode
  aknama
  akpos
  kode2
  mutasi
  akkode
`;

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanKeuanganNeracaUmumv2(inputLaporan: $input) {
      aktiva {
        ${account}
      }
      kewajibandanmodal {
        ${account}
      }
      datalaba {
        mutasi
        aktipe
      }
      datalabacabang {
        aknama
        mutasi
        aktipe
      }
    }
  }
`);

export const NeracaScreen = ({ navigation }: ScreenProps) => {
  const { tenant, branch } = useTenant({ url: '/laporan-neraca-normal' });
  const { end: day, set } = useReportFilters();
  const today = new Date();
  const input = tenant && {
    affid: tenant.affid,
    reg: tenant.reg,
    app_jenis: tenant.ownJenis,
    cari: 4,
    tanggalakhir: tglDashymd(day),
    bulan: tglSpasi(today).slice(3),
    tahun: String(today.getFullYear()),
  };
  const { answer, instead } = useReportAnswer(query, input && { input }, reportTexts);
  const choose = async () => {
    const end = await pickDate({ value: dayjs(day).toDate() });
    if (end) set({ end });
  };
  const { assets, equity } = balanceOf(answer ?? {});
  return (
    <ReportPage navigation={navigation} title="Laporan Neraca Umum">
      <BranchButton {...branch} />
      <Button
        text={tglSingkatID(day)}
        label={`Tanggal ${tglSingkatID(day)}`}
        icon="calendar-day"
        style={styles.day}
        onPress={() => void choose()}
      />
      <Statement>
        {instead ?? (
          <>
            <Halves>
              <Lines title="AKTIVA" lines={assets.lines} />
              <Lines title="KEWAJIBAN DAN MODAL" lines={equity.lines} />
            </Halves>
            <Halves>
              <Line name="TOTAL AKTIVA" amount={assets.total} bold />
              <Line name="TOTAL KEWAJIBAN DAN MODAL" amount={equity.total} bold />
            </Halves>
          </>
        )}
      </Statement>
    </ReportPage>
  );
};

const Lines = ({ title, lines }: { title: string; lines: BalanceLine[] }) => (
  <>
    <Line name={title} heading />
    {lines.map(({ kind, ...line }, at) => (
      <Line key={at} {...line} heading={kind === 'heading'} bold={kind === 'total'} inset={kind === 'account'} />
    ))}
  </>
);

const styles = StyleSheet.create({ day: { marginHorizontal: look.margin } });
