import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import { ListRow } from '#/core/ui/ListRow';
import { look } from '#/core/ui/look';
import { Popup } from '#/core/ui/Popup';
import { SearchField } from '#/core/ui/SearchField';
import { useShownDialog } from '#/core/ui/useDialog';

type Props<A, V extends OperationVariables, R> = {
  visible: boolean;
  title: string;
  placeholder: string;
  query: TypedDocumentNode<A, V>;
  variables: (cari: string) => V;
  rows: (answer: A) => readonly (R | null)[];
  nameOf: (row: R) => string;
  onPick: (row: R) => void;
  onClose: () => void;
};

/** A choice from what the server finds. It looks once the text is sent off, and tells everything at once. */
export function SearchWindow<A, V extends OperationVariables, R>(props: Props<A, V, R>) {
  const { phase } = useShownDialog(props.visible, 200);
  return (
    <Popup phase={phase} label={props.title} fadeIn={200} fadeOut={200} onPressOutside={props.onClose} onBack={props.onClose}>
      <Card {...props} />
    </Popup>
  );
}

function Card<A, V extends OperationVariables, R>({ placeholder, query, variables, rows, nameOf, onPick }: Props<A, V, R>) {
  const [typed, setTyped] = useState('');
  const [cari, setCari] = useState('');
  const paged = usePagedQuery({ query, variables: variables(cari), rows, next: () => null });
  const search = () => setCari(typed.trim());
  return (
    <View style={styles.card}>
      <SearchField
        placeholder={placeholder}
        style={styles.search}
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={search}
        onPressIcon={search}
      />
      <PagedList
        paged={paged}
        message={paged.rows.length ? undefined : 'Tidak ada Data'}
        renderItem={(row) => <ListRow name={nameOf(row)} onPress={() => onPick(row)} />}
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
  search: { margin: look.margin },
});
