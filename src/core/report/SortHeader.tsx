import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import type { Column, Sorting } from '#/core/report/report';
import { font, look } from '#/core/ui/look';

type Props = {
  columns: Pick<Column<never>, 'title' | 'width' | 'sort'>[];
  /** In force when the titles are first drawn, which may be anew. */
  sorting: Sorting | '';
  onSort: (sorting: Sorting) => void;
  disabled?: boolean;
  unit: number;
};

const textsOf = (sort: NonNullable<Column<never>['sort']>) =>
  typeof sort === 'string' ? ([sort, sort.replace(' ASC', ' DESC') as Sorting] as const) : sort;

/** The columns' titles; `unit` is the width of "No". A tap sorts: ascending first, and the other way with each further tap on the same column. */
export const SortHeader = ({ columns, sorting, onSort, disabled, unit }: Props) => {
  const [ascended, setAscended] = useState<Record<string, boolean>>(() =>
    Object.fromEntries(columns.map(({ title, sort }) => [title, sort !== undefined && textsOf(sort)[0] === sorting])),
  );
  return (
    <View style={styles.row}>
      {[{ title: 'No', width: 1, sort: undefined }, ...columns].map(({ title, width, sort }) => (
        <Pressable
          key={title}
          role={sort ? 'button' : undefined}
          aria-label={sort ? `Urutkan ${title}` : undefined}
          disabled={!sort || disabled}
          style={[styles.cell, { width: width * unit }]}
          onPress={() => {
            if (!sort) return;
            onSort(textsOf(sort)[ascended[title] ? 1 : 0]);
            setAscended({ ...ascended, [title]: !ascended[title] });
          }}
        >
          <Text style={styles.title}>{title}</Text>
        </Pressable>
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  cell: { minHeight: 44, justifyContent: 'center', paddingHorizontal: 1, borderWidth: 0.5, borderColor: look.line },
  title: { ...font.label, fontWeight: 'bold', textAlign: 'center' },
});
