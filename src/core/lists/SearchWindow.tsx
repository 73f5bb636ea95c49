import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { type PagedQuery, usePagedQuery } from '#/core/lists/usePagedQuery';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { SentSearch } from '#/core/ui/form/SearchField';
import { IconTouch } from '#/core/ui/IconTouch';
import { ListRow } from '#/core/ui/ListRow';
import { font, look } from '#/core/ui/look';

type Props<A, V extends OperationVariables, R> = {
  visible: boolean;
  title: string;
  placeholder: string;
  query: TypedDocumentNode<A, V>;
  variables: (cari: string) => V;
  rows: (answer: A) => readonly (R | null)[];
  /** Without it everything comes at once. */
  next?: PagedQuery<A, V, R>['next'];
  nameOf: (row: R) => string;
  /** Stands above the row: the name of the group that begins with it. */
  headingOf?: (row: R) => string | undefined;
  isCurrent?: (row: R) => boolean;
  onPick: (row: R) => void;
  onClose: () => void;
};

/** A choice from what the server finds. It looks once the text is sent off. */
export function SearchWindow<A, V extends OperationVariables, R>(props: Props<A, V, R>) {
  const { phase } = useShownDialog(props.visible, 200);
  return (
    <Popup phase={phase} label={props.title} fadeIn={200} fadeOut={200} onPressOutside={props.onClose} onBack={props.onClose}>
      <Card {...props} />
    </Popup>
  );
}

function Card<A, V extends OperationVariables, R>({ title, placeholder, query, variables, onClose, ...list }: Props<A, V, R>) {
  const { rows, next = () => null, nameOf, headingOf, isCurrent, onPick } = list;
  const [cari, setCari] = useState('');
  const paged = usePagedQuery({ query, variables: variables(cari), rows, next });
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <IconTouch label="Tutup" name="times" color={look.muted} onPress={onClose} />
      </View>
      <SentSearch placeholder={placeholder} style={styles.search} onSearch={setCari} />
      <PagedList
        paged={paged}
        message={paged.rows.length ? undefined : 'Tidak ada Data'}
        renderItem={(row) => {
          const heading = headingOf?.(row);
          return (
            <>
              {heading !== undefined && (
                <Text role="heading" style={styles.heading}>
                  {heading}
                </Text>
              )}
              <ListRow name={nameOf(row)} chosen={isCurrent?.(row)} onPress={() => onPick(row)} />
            </>
          );
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flex: 1,
    alignSelf: 'center',
    width: '92%',
    maxWidth: 560,
    marginVertical: 40,
    borderRadius: look.cardRadius,
    overflow: 'hidden',
    backgroundColor: look.white,
  },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 4, paddingTop: 4 },
  title: { ...font.title, flex: 1 },
  search: { marginHorizontal: look.margin, marginBottom: look.margin },
  heading: { ...font.strong, paddingHorizontal: look.margin, paddingTop: 16, paddingBottom: 4, color: look.deep },
});
