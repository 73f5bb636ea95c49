import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import type { RowOf } from '#/core/server/graphql';
import { useSession } from '#/core/session/useSession';
import { SentSearch } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { look } from '#/core/ui/look';

import { qLoadLayanan, rowsOrFail } from './documents';

export type ChosenService = { posgrobatid: number; obatnama: string };
export type ServicePickerParams = { onPick: (service: ChosenService) => void };
type Row = RowOf<typeof qLoadLayanan>;

/** The server's own page: it isn't told how many rows it should give. */
const page = 15;

/** The services that doctors can give at home, to choose one. */
export const ServicePicker = ({ navigation, route: { params } }: ScreenProps<ServicePickerParams>) => {
  const appid = useSession('appid')?.appid;
  const [cari, setCari] = useState('');
  const paged = usePagedQuery({
    query: qLoadLayanan,
    variables: appid === undefined ? undefined : { appid, cari, offset: 0 },
    rows: ({ loadLayanan }) => rowsOrFail(loadLayanan),
    next: ({ variables, rows }, shown) => (rows.length < page ? null : { ...variables, offset: shown.length }),
  });
  const onPick = params?.onPick;
  const draw = useCallback(
    ({ posgrobatid, obatnama, obatpasrohrg, obatperjam }: Row) => (
      <ListRow
        name={obatnama ?? ''}
        facts={[`${toCurrency(obatpasrohrg)} / ${obatperjam === 1 ? 'Jam' : 'Kunjungan'}`]}
        onPress={() => {
          navigation.goBack();
          onPick?.({ posgrobatid: posgrobatid ?? 0, obatnama: obatnama ?? '' });
        }}
      >
        <Icon name="plus" />
      </ListRow>
    ),
    [navigation, onPick],
  );
  return (
    <View style={styles.page}>
      <HeaderCustom navigation={navigation} backButton disableNotif>
        <SentSearch style={styles.grow} placeholder="Cari Layanan" onSearch={setCari} />
      </HeaderCustom>
      <PagedList
        paged={paged}
        refreshControl
        keyOf={({ posgrobatid }) => String(posgrobatid)}
        texts={{ failed: 'Terjadi kesalahan saat ambil data layanan.' }}
        message={paged.state === 'done' && !paged.rows.length ? 'Tidak ada data yang ditemukan.' : undefined}
        renderItem={draw}
      />
    </View>
  );
};

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: look.white }, grow: { flex: 1 } });
