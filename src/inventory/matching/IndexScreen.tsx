import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { useAnswer } from '#/core/lists/useAnswer';
import { usePages } from '#/core/lists/usePagedQuery';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { ReadyForCodes, useSearchedCodes } from '#/core/ui/dialog/ScannedCodes';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, fullPage, look } from '#/core/ui/look';
import { Tabs } from '#/core/ui/Tabs';

import { type OwnItem, qMatchingStatistik } from './documents';
import { findItems } from './find';
import { MatchingItemObat, type Who } from './parts';

const lstFilter = [
  { value: 0, text: 'Belum Terhubung' },
  { value: 1, text: 'Proses Pengajuan' },
  { value: 2, text: 'Sudah Terhubung' },
];
/** What can be done with an item, by its filter. */
const ways = ['menuMatchingPilihItem', 'menuMatchingAjukanItem', 'menuMatchingPutusItem'] as const;

/** What was done on the screen that leads back here: an item was linked, unlinked, or proposed to the catalogue or withdrawn. */
export type IndexParams = { successMatch?: boolean; successPutus?: boolean; successAjukan?: boolean };

type Search = {
  obatnama: string;
  activeFilter: number;
  /** Rises to have the same search done again. */
  reload: number;
};

/** The outlet's items by whether they are linked to the central catalogue. */
export const MatchingObatIndex = ({ navigation, route }: ScreenProps<IndexParams>) => {
  const who = useSession('appid', 'reg', 'uid');
  const [cari, setCari] = useState('');
  const [search, setSearch] = useState<Search>({ obatnama: '', activeFilter: 0, reload: 0 });
  const apply = (typed: string) => {
    const obatnama = typed.trim();
    setCari(obatnama);
    setSearch((now) => ({ ...now, obatnama, reload: now.reload + 1 }));
  };
  useSearchedCodes(apply);

  const { successMatch, successPutus, successAjukan } = route.params ?? {};
  useEffect(() => {
    if (!successMatch && !successPutus && !successAjukan) return;
    if (successAjukan) setCari('');
    setSearch(({ obatnama, activeFilter, reload }) => ({
      obatnama: successAjukan ? '' : obatnama,
      activeFilter: successMatch ? activeFilter : 0,
      reload: reload + 1,
    }));
    // once is enough
    navigation.setParams({ successMatch: undefined, successPutus: undefined, successAjukan: undefined });
  }, [navigation, successMatch, successPutus, successAjukan]);

  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="INTEGRASI DATA RAVIKA" backButton notifOrderChatVisible={false} />
      <View style={styles.search}>
        <SearchField
          placeholder="Cari Barcode / Kode / Nama Item"
          maxLength={200}
          value={cari}
          onChangeText={setCari}
          onSubmitEditing={() => apply(cari)}
          onClear={() => apply('')}
          onScan={() => navigation.navigate('menuScanBarcode', { backButton: true, getBarcode: apply })}
        />
      </View>
      <Tabs tabs={lstFilter} value={search.activeFilter} onChange={(activeFilter) => setSearch((now) => ({ ...now, activeFilter }))} />
      {who && <OwnItems {...{ who, search, navigation }} />}
      <ReadyForCodes />
    </View>
  );
};

const limit = 10;

const OwnItems = ({ who: { appid, reg }, search, navigation }: { who: Who; search: Search; navigation: Navigation }) => {
  const client = useApolloClient();
  const { obatnama, activeFilter, reload } = search;
  const paged = usePages({
    ask: useCallback(({ input }: { input: Parameters<typeof findItems>[1]; reload: number }) => findItems(client, input), [client]),
    variables: { input: { a: appid, r: reg, c: obatnama, s: activeFilter, l: limit, o: 0 }, reload },
    rows: ({ data }) => data,
    next: ({ variables, answer, rows }, shown) =>
      answer?.t === 'name' && rows.length === limit ? { ...variables, input: { ...variables.input, o: shown.length } } : null,
  });
  const draw = useCallback(
    (item: OwnItem) => <MatchingItemObat item={item} onChoicePress={() => navigation.navigate(ways[activeFilter]!, item)} />,
    [navigation, activeFilter],
  );
  const type = paged.answer?.t;
  return (
    <>
      <PagedList
        paged={paged}
        refreshControl
        keyOf={({ obatid }) => String(obatid)}
        renderItem={draw}
        message={paged.state === 'done' && !paged.rows.length ? 'Tidak ada Data!' : undefined}
      />
      {paged.state === 'done' && type && <MatchingStatistikIndex input={{ a: appid, r: reg, c: obatnama, s: activeFilter, t: type }} />}
    </>
  );
};

/** How many items that are, in the server's words. */
const MatchingStatistikIndex = ({ input }: { input: Parameters<typeof findItems>[1] }) => {
  const { answer } = useAnswer(qMatchingStatistik, { input });
  return <Text style={styles.caption}>{answer?.qMatchingStatistik?.data?.capt ?? '-'}</Text>;
};

const styles = StyleSheet.create({
  search: { ...column, padding: look.margin, paddingBottom: 4 },
  caption: { ...font.strong, padding: look.margin, textAlign: 'center', color: look.white, backgroundColor: look.deep },
});
