import dayjs from 'dayjs';
import { useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { shortmonths, tglSpasi, years } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import type { ScreenProps } from '#/core/navigation/types';
import { BranchButton } from '#/core/report/BranchButton';
import { PeriodFilterPanel } from '#/core/report/PeriodFilterPanel';
import { ReportPage } from '#/core/report/ReportPage';
import { pickPeriod } from '#/core/report/ReportPeriod';
import { reportTexts } from '#/core/report/ReportTable';
import { useReportAnswer } from '#/core/report/useReportAnswer';
import { useReportFilters } from '#/core/report/useReportFilters';
import { useTenant } from '#/core/report/useTenant';
import { graphql, type ResultOf } from '#/core/server/graphql';
import { Button } from '#/core/ui/Button';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/dialog/ModalWrapper';
import { font, look } from '#/core/ui/look';

import { Halves, Line, Statement } from './Statement';
import { Wheel } from './Wheel';

const query = graphql(`
  query ($input: reqLaporan) {
    LaporanKeuanganLabarugiv4(inputLaporan: $input) {
      data {
        aknama
        mutasi
      }
      data1 {
        aknama
        mutasi
      }
      data2 {
        total
      }
      data3 {
        total
      }
      data4 {
        mutasi
      }
      data5 {
        mutasi
      }
      hpp {
        aknama
        total
      }
      lababersih
      labakotor
      totalhpp
    }
  }
`);

const monthList = shortmonths();

export const LabaRugiScreen = ({ navigation, route }: ScreenProps<{ affid?: string }>) => {
  const { tenant, branch } = useTenant({ url: '/laporan-laba-rugi' });
  const filters = useReportFilters();
  const [open, setOpen] = useState(true);
  const [kind, setKind] = useState<0 | 1 | 2>(0);
  /** "YYYY-MM" and "YYYY" */
  const [month, setMonth] = useState(() => dayjs().format('YYYY-MM'));
  const [year, setYear] = useState(() => dayjs().format('YYYY'));
  const sheet = useRef<ModalWrapperHandle>(null);
  const close = () => sheet.current?.hide();
  const apply = (period: string) => {
    (kind === 1 ? setMonth : setYear)(period);
    close();
  };
  const input = tenant && {
    affid: tenant.affid || (route.params?.affid ?? ''),
    reg: tenant.reg,
    app_jenis: tenant.app_jenis,
    cari: [4, 3, 2][kind],
    tanggalawal: tglSpasi(filters.start),
    tanggalakhir: tglSpasi(filters.end),
    bulan: month,
    tahun: year,
  };
  const { answer, instead } = useReportAnswer(query, input && { input }, reportTexts);
  return (
    <ReportPage navigation={navigation} title="Laporan Laba (Rugi)">
      <BranchButton {...branch} />
      <PeriodFilterPanel
        textLeft={open ? 'Periode' : ''}
        textRightShow="FILTER PERIODE"
        textRightHide="TUTUP FILTER"
        isContentShow={open}
        setContentShow={() => setOpen(!open)}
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
      <ModalWrapper
        onRef={sheet}
        label={kind === 1 ? 'Pilih Bulan' : 'Pilih Tahun'}
        content={() => <PeriodSheet applied={kind === 1 ? month : year} onCancel={close} onOk={apply} />}
      />
      <Statement>{instead ?? (answer && <Result {...answer} />)}</Statement>
    </ReportPage>
  );
};

type SheetProps = {
  /** The period that the report is of. */
  applied: string;
  onCancel: () => void;
  onOk: (period: string) => void;
};

/** Asks for another month ("2025-05") or year ("2025"). While its wheels turn, the report below isn't drawn anew. */
const PeriodSheet = ({ applied, onCancel, onOk }: SheetProps) => {
  const [of = '', number] = applied.split('-');
  const [year, setYear] = useState(Number(of));
  const [month, setMonth] = useState(number === undefined ? undefined : Number(number));
  return (
    <View style={styles.sheet}>
      <Text role="heading" style={styles.title}>
        {month ? 'Pilih Bulan' : 'Pilih Tahun'}
      </Text>
      <View style={styles.wheels}>
        {month && (
          <>
            <Wheel label="Bulan" entries={monthList} value={month} onChange={setMonth} />
            <View style={styles.rule} />
          </>
        )}
        <Wheel label="Tahun" entries={years().reverse()} value={year} onChange={setYear} />
      </View>
      <View style={styles.buttons}>
        <Button kind="quiet" text="Cancel" onPress={onCancel} />
        <Button kind="quiet" text="Ok" onPress={() => onOk(month ? `${year}-${String(month).padStart(2, '0')}` : String(year))} />
      </View>
    </View>
  );
};

type Answer = NonNullable<ResultOf<typeof query>['LaporanKeuanganLabarugiv4']>;

/** Written as a subtraction; every amount is the server's. */
const Result = ({ data, data1, data4, data5, hpp, totalhpp, labakotor, lababersih }: Answer) => (
  <>
    <Halves>
      <Line name="PEMASUKAN" amount={data4?.mutasi} bold />
      <Line name="PENGELUARAN" amount={data5?.mutasi} bold />
    </Halves>
    <Halves>
      <Accounts rows={data} />
      <Accounts rows={data1} />
    </Halves>
    <Line name="Total Pemasukan" amount={data4?.mutasi} bold />
    <Line name="Harga Pokok Penjualan" heading />
    <Halves>
      {hpp?.map((row, at) => (
        <Line key={at} name={row?.aknama ?? ''} amount={row?.total} inset />
      ))}
      {null}
    </Halves>
    <Less name="Total Harga Pokok Penjualan" amount={totalhpp} />
    <Line name="Laba Kotor" amount={labakotor} bold />
    <Less name="Total Pengeluaran" amount={data5?.mutasi} />
    <Line name="Laba Bersih" amount={lababersih} bold />
    <Text style={styles.result}>Laba Rugi : {toCurrency(lababersih, 2)}</Text>
  </>
);

const Accounts = ({ rows }: { rows: Answer['data'] }) => (
  <>
    <View style={styles.heads}>
      <Text style={styles.head}>Nama Akun</Text>
      <Text style={styles.head}>Nominal</Text>
    </View>
    {rows?.map((row, at) => (
      <Line key={at} name={row?.aknama ?? ''} amount={row?.mutasi} inset />
    ))}
  </>
);

/** An amount that is taken off. */
const Less = ({ name, amount }: { name: string; amount: unknown }) => (
  <View style={styles.less}>
    <View style={styles.taken}>
      <Line name={name} amount={amount} bold />
    </View>
    <Text style={styles.minus}>-</Text>
  </View>
);

const styles = StyleSheet.create({
  sheet: { alignSelf: 'center', width: '88%', maxWidth: 400, padding: 20, borderRadius: look.cardRadius, backgroundColor: look.white },
  title: { ...font.title, textAlign: 'center', marginBottom: 12 },
  wheels: { flexDirection: 'row' },
  rule: { width: 1, backgroundColor: look.line },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', marginTop: 12 },
  heads: { flexDirection: 'row', justifyContent: 'space-between', paddingVertical: 5 },
  head: { ...font.label, fontWeight: 'bold' },
  less: { flexDirection: 'row', alignItems: 'center' },
  taken: { flex: 1, borderBottomWidth: 2, borderBottomColor: look.ink },
  minus: { ...font.strong, width: 16, textAlign: 'center' },
  result: {
    ...font.strong,
    marginTop: 12,
    paddingVertical: 10,
    textAlign: 'center',
    borderTopWidth: 2,
    borderBottomWidth: 2,
    borderColor: look.ink,
  },
});
