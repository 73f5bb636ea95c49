import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { getTGLFULL, tglDashymd } from '#/core/format/dates';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { PeriodFilterPanel } from '#/core/report/PeriodFilterPanel';
import { ReportBody, ReportPage } from '#/core/report/ReportPage';
import { pickPeriod } from '#/core/report/ReportPeriod';
import { useReportFilters } from '#/core/report/useReportFilters';
import { graphql } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { ReadyForCodes, useSearchedCodes } from '#/core/ui/dialog/ScannedCodes';
import { SearchField } from '#/core/ui/form/SearchField';
import { font, look } from '#/core/ui/look';

const query = graphql(`
  query ($a: String, $tgldari: String, $tglsampai: String, $dokid: Int, $cari: String, $limit: Int, $offset: Int, $reg: String) {
    loadJanjiDokter(
      a: $a
      tgldari: $tgldari
      tglsampai: $tglsampai
      dokid: $dokid
      cari: $cari
      limit: $limit
      offset: $offset
      reg: $reg
    ) {
      status
      message
      data {
        janid
        jantanggal
        pasnama
        pasrm
        janstatus
        janketerangan
        pasjk
      }
    }
  }
`);

/** A doctor's appointments with patients. */
export const JanjiScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid', 'dokid', 'reg');
  const [open, setOpen] = useState(false);
  const [typed, setTyped] = useState('');
  // nobody sees the period while the filter is hidden
  const filters = useReportFilters({ followsDay: true });
  const apply = (search: string) => {
    setTyped(search);
    filters.set({ search });
  };
  useSearchedCodes(apply, open);
  const paged = usePagedQuery({
    query,
    variables: session && {
      a: session.appid,
      reg: session.reg,
      dokid: Number(session.dokid) || 0,
      tgldari: tglDashymd(filters.start),
      tglsampai: tglDashymd(filters.end),
      cari: filters.search,
      limit: 15,
      offset: 0,
    },
    rows: ({ loadJanjiDokter: field }) => rowsIn(field),
  });
  return (
    <ReportPage navigation={navigation} title="Janji Pasien" backButton={false} customMarginBottom={0}>
      <PeriodFilterPanel
        textLeft="Filter"
        textRightShow="Tampilkan"
        textRightHide="Sembunyikan"
        isContentShow={open}
        setContentShow={() => setOpen(!open)}
        prefixContent={
          open && (
            <SearchField
              placeholder="Pencarian Pasien, No Rm, atau Keterangan"
              value={typed}
              onChangeText={setTyped}
              onSubmitEditing={() => apply(typed)}
              onPressIcon={() => apply(typed)}
            />
          )
        }
        textContentLeft="Periode :"
        write={tglDashymd}
        dateTimeStart={filters.start}
        dateTimeEnd={filters.end}
        showDateTimePickerStart={() => void pickPeriod('start', filters, 'none')}
        showDateTimePickerEnd={() => void pickPeriod('end', filters, 'none')}
        isVisibleSubView={false}
      />
      <ReportBody>
        <PagedList
          paged={paged}
          message={paged.rows.length ? undefined : 'Tidak ada Data'}
          keyOf={({ janid }) => String(janid)}
          renderItem={({ pasrm, pasnama, jantanggal, janketerangan }) => (
            <View style={styles.row}>
              <Text style={font.small}>{pasrm}</Text>
              <Text style={font.strong}>{pasnama}</Text>
              <Text style={font.small}>{getTGLFULL(jantanggal ?? '')}</Text>
              <Text style={font.small}>{janketerangan || 'Tidak ada keterangan'}</Text>
            </View>
          )}
        />
      </ReportBody>
      {open && <ReadyForCodes />}
    </ReportPage>
  );
};

const styles = StyleSheet.create({ row: { padding: 20, borderBottomWidth: 1, borderBottomColor: look.line } });
