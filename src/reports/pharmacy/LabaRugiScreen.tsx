import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { tglSpasi, years } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { PeriodFilterPanel } from '#/core/report/PeriodFilterPanel';
import { PickCard } from '#/core/report/PickCard';
import { ReportPage } from '#/core/report/ReportPage';
import { pickPeriod } from '#/core/report/ReportPeriod';
import { TotalRow } from '#/core/report/totals';
import { useReportAnswer } from '#/core/report/useReportAnswer';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { graphql } from '#/core/server/graphql';
import { ListRow } from '#/core/ui/ListRow';
import { font } from '#/core/ui/look';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/ModalWrapper';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanKeuanganLabarugiv4(inputLaporan: $input) {
      data {
        aknama
        mutasi
      }
      data4 {
        mutasi
      }
      lababersih
    }
  }
`);
const failed = 'Terjadi kegagalan proses, mohon reload menu (ulangi proses/ pindah ke menu yang lain, lalu kembali ke menu ini)';

export const LabaRugiScreen = ({ navigation }: ScreenProps) => {
  const { tenant, branch } = useTenant({ url: '/laporan-laba-rugi' });
  const filters = useReportFilters();
  const [open, setOpen] = useState(true);
  const [kind, setKind] = useState<0 | 1 | 2>(0);
  const [month, setMonth] = useState(() => dayjs().format('YYYY-MM'));
  const [year, setYear] = useState(() => dayjs().format('YYYY'));
  const sheet = useRef<ModalWrapperHandle>(null);
  const variables = tenant && {
    input: {
      affid: tenant.affid,
      reg: tenant.reg,
      app_jenis: tenant.app_jenis,
      cari: [4, 3, 2][kind],
      tanggalawal: tglSpasi(filters.start),
      tanggalakhir: tglSpasi(filters.end),
      bulan: month,
      tahun: year,
    },
  };
  const { answer, instead } = useReportAnswer(query, variables, { failed });
  return (
    <ReportPage navigation={navigation} title="Laporan Laba (Rugi)">
      <BranchButton {...branch} />
      <PeriodFilterPanel
        textRightShow="FILTER PERIODE"
        textRightHide="TUTUP FILTER"
        isContentShow={open}
        setContentShow={() => setOpen(!open)}
        textContentLeft="Periode"
        showModalPickerPeriode
        isVisibleSubView={false}
        onChangeFilterperiode={setKind}
        dateTimeStart={filters.start}
        dateTimeEnd={filters.end}
        dateMonth={month}
        dateYear={year}
        showDateTimePickerStart={() => void pickPeriod('start', filters)}
        showDateTimePickerEnd={() => void pickPeriod('end', filters, 'each other', { maximumDate: new Date() })}
        showDatePickerCenter={() => sheet.current?.show()}
      />
      {/* stands for the two wheels, which are a piece of their own */}
      <ModalWrapper
        onRef={sheet}
        content={() => (
          <PickCard
            title="Pilih Tahun"
            entries={years(10).reverse()}
            idOf={({ title }) => title}
            nameOf={({ title }) => title}
            onClose={() => sheet.current?.hide()}
            onPress={({ title }) => {
              if (kind === 2) setYear(title);
              else setMonth(`${title}-01`);
              sheet.current?.hide();
            }}
          />
        )}
      />
      {instead ?? (
        <ScrollView>
          {answer?.data?.map((row, at) => (
            <ListRow key={at} name={row?.aknama ?? ''}>
              <Text style={font.body}>{toCurrency(row?.mutasi, 2)}</Text>
            </ListRow>
          ))}
          <TotalRow label="Laba Rugi" value={toCurrency(answer?.lababersih, 2)} />
        </ScrollView>
      )}
    </ReportPage>
  );
};
