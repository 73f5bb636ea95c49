import type { OperationVariables } from '@apollo/client';
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { tglSpasi } from '#/core/format/dates';
import type { Navigation } from '#/core/navigation/types';
import { BranchPicker } from '#/core/report/BranchPicker';
import { PeriodFilterPanel } from '#/core/report/PeriodFilterPanel';
import type { Report } from '#/core/report/report';
import { ReportList } from '#/core/report/ReportList';
import { SearchBar } from '#/core/report/SearchBar';
import { SortHeader } from '#/core/report/SortHeader';
import { useBranches } from '#/core/report/useBranches';
import { themeobject } from '#/core/stage/theme';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ModalWrapper, type ModalWrapperHandle } from '#/core/ui/ModalWrapper';
import { FullLoading } from '#/core/ui/Progress';

type Props<A, V, R, T> = { navigation: Navigation; report: Report<A, V, R, T> };

/** A report: its filters, its columns, and the rows that the server has for them. */
export function ReportScreen<A, V extends OperationVariables, R, T>({ navigation, report }: Props<A, V, R, T>) {
  const { title, search, period, quickPeriods, columns } = report;
  const { branches, tenant, choose } = useBranches(Boolean(report.branches));
  const picker = useRef<ModalWrapperHandle>(null);
  const { appid: affid, reg = '', app_jenis = '' } = tenant ?? {};
  const [open, setOpen] = useState(true);
  const [[start, end], setPeriod] = useState(() => [new Date(), new Date()] as const);
  const [periode, setPeriode] = useState(1);
  const [typed, setTyped] = useState('');
  const [carimobile, setCarimobile] = useState('');
  const [sorting, setSorting] = useState('');

  const pickStart = async () => {
    const date = await pickDate({ value: start, maximumDate: end });
    if (date) setPeriod([date, end]);
  };
  const pickEnd = async () => {
    const date = await pickDate({ value: end, minimumDate: start });
    if (date) setPeriod([start, date]);
  };
  return (
    <View style={styles.page}>
      <HeaderCustom {...{ navigation, title }} backButton menuButton backgroundColor="white" textColor={themeobject.main} customMarginBottom={10} />
      {tenant && branches.length > 0 && (
        <Pressable role="button" aria-label={`Cabang ${tenant.nama}`} style={styles.branch} onPress={() => picker.current?.show()}>
          <Text numberOfLines={1} style={styles.branchName}>
            {tenant.nama}
          </Text>
          <Icon name="chevron-down" size={14} />
        </Pressable>
      )}
      <SearchBar placeholder={search} value={typed} onChangeText={setTyped} onBlur={() => setCarimobile(typed)} />
      <PeriodFilterPanel
        textRightShow="FILTER PERIODE"
        textRightHide="TUTUP FILTER"
        isContentShow={open}
        setContentShow={() => setOpen(!open)}
        textContentLeft={period}
        dateTimeStart={start}
        dateTimeEnd={end}
        showDateTimePickerStart={() => void pickStart()}
        showDateTimePickerEnd={() => void pickEnd()}
        isVisibleSubView={Boolean(quickPeriods)}
        textPeriodeJatuhTempo={quickPeriods?.label}
        txtPeriode={quickPeriods?.texts}
        activePeriode={periode}
        onPressPeriode={setPeriode}
      />
      <SortHeader columns={columns} onSort={setSorting} />
      {affid ? (
        <ReportList
          report={report}
          filters={{ affid, reg, app_jenis, tanggalawal: tglSpasi(start), tanggalakhir: tglSpasi(end), carimobile, sorting, periode }}
        />
      ) : (
        <FullLoading size={30} />
      )}
      <ModalWrapper
        onRef={picker}
        label="Pilih Cabang"
        content={() => (
          <BranchPicker
            data={branches}
            activID={tenant?.appid}
            {...report.branches}
            onClose={() => picker.current?.hide()}
            onPress={(branch) => {
              choose(branch);
              picker.current?.hide();
            }}
          />
        )}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  branch: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8, marginHorizontal: 10 },
  branchName: { flexShrink: 1, fontWeight: 'bold', color: themeobject.main },
});
