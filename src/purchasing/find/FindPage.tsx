import { type ReactElement, type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { pickDate } from '#/core/device/pickDate';
import { readDay, tglPendek } from '#/core/format/dates';
import { useServersToday } from '#/core/hooks/useToday';
import { PagedList } from '#/core/lists/PagedList';
import { type Paged, usePages } from '#/core/lists/usePagedQuery';
import type { Navigation } from '#/core/navigation/types';
import { Select } from '#/core/ui/form/Field';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { ListRow } from '#/core/ui/ListRow';
import { column, font, fullPage, look } from '#/core/ui/look';
import { firstPage, nextPage, type Paging, type Period } from '#/purchasing/api';

export type Search = Paging & Period & { carimobile: string };

type Find<R> = { paged: Paged<R[], R>; search: Search; submit: (part?: Partial<Search>) => void };

/** A search of purchases, orders or items: by a text, and by days where the list has them. At first those of today, or since another day. */
export function useFind<R>(ask: (search: Search) => Promise<R[]>, carimobile = '', since = ''): Find<R> {
  const today = tglPendek(new Date());
  // in the east of the country the servers' day begins an hour or two later
  const begin = tglPendek(readDay(useServersToday()));
  const [search, setSearch] = useState<Search>({
    ...firstPage,
    carimobile: carimobile.trim(),
    tanggalawal: since || begin,
    tanggalakhir: today,
  });
  const paged = usePages({ ask, variables: search, rows: (rows) => rows, next: nextPage });
  const submit = (part: Partial<Search> = {}) => {
    if (Object.entries(part).every(([name, value]) => search[name as keyof Search] === value)) paged.refresh();
    else setSearch({ ...search, ...part });
  };
  return { paged, search, submit };
}

type Props<R> = {
  navigation: Navigation;
  find: Find<R>;
  hint: string;
  text: string;
  onType: (text: string) => void;
  period?: boolean;
  /** The keyboard is up from the beginning. */
  autoFocus?: boolean;
  keyOf: (row: R) => string;
  renderItem: (row: R) => ReactElement;
  failed: string;
  children?: ReactNode;
};

export function FindPage<R>({
  navigation,
  find,
  hint,
  text,
  onType,
  period = false,
  autoFocus,
  keyOf,
  renderItem,
  failed,
  children,
}: Props<R>) {
  const { paged, search, submit } = find;
  // keyboards put a blank behind a word
  const send = (period?: Partial<Period>) => submit({ carimobile: text.trim(), ...period });
  const day = (label: string, name: keyof Period) => (
    <Select
      label={label}
      value={search[name]}
      icon="calendar-alt"
      wrap
      style={styles.day}
      onPress={() =>
        void pickDate({ value: readDay(search[name]) ?? new Date() }).then((picked) => picked && send({ [name]: tglPendek(picked) }))
      }
    />
  );
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} backButton notifOrderChatVisible={false}>
        <SearchField
          placeholder={hint}
          value={text}
          autoFocus={autoFocus}
          style={styles.search}
          onChangeText={onType}
          onSubmitEditing={() => send()}
          onPressIcon={() => send()}
        />
      </HeaderCustom>
      {period && (
        <View style={styles.period}>
          {day('Tanggal Awal', 'tanggalawal')}
          {day('Tanggal Akhir', 'tanggalakhir')}
        </View>
      )}
      <PagedList
        paged={paged}
        keyOf={keyOf}
        renderItem={renderItem}
        message={paged.state === 'done' && !paged.rows.length ? 'Tidak ada data yang ditemukan' : undefined}
        texts={{ failed, moreFailed: failed, end: 'Sudah tidak ada data' }}
      />
      {children}
    </View>
  );
}

type RowProps = { name: string; facts: (string | null | undefined)[]; onPick: () => void; children?: ReactNode };

/** A row that is picked as a whole; what else can be done with it stands beside it. */
export const PickRow = ({ name, facts, onPick, children }: RowProps) => (
  <View style={styles.row}>
    <ListRow name={name} facts={facts.map((fact) => fact || '-')} label={`Pilih ${name}`} style={styles.pick} onPress={onPick}>
      <Text style={styles.pickText}>Pilih +</Text>
    </ListRow>
    {children}
  </View>
);

const styles = StyleSheet.create({
  search: { flex: 1 },
  period: { ...column, flexDirection: 'row', gap: 12, padding: look.margin },
  day: { flexGrow: 1, flexBasis: 0 },
  row: { flexDirection: 'row', alignItems: 'center', borderBottomWidth: 1, borderBottomColor: look.line },
  pick: { flex: 1, borderBottomWidth: 0 },
  pickText: { ...font.strong, color: look.deep },
});
