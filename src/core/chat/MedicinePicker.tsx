import type { OperationVariables } from '@apollo/client';
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { type PagedQuery, usePagedQuery } from '#/core/lists/usePagedQuery';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { SentSearch } from '#/core/ui/form/SearchField';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { ListRow } from '#/core/ui/ListRow';
import { font, look } from '#/core/ui/look';

import type { Medicine } from './messages';

export type PickerWindow = { isVisible: boolean; close: () => void; choose: (medicine: Medicine) => void };

type Props<A, V, R> = PickerWindow & {
  placeholder: string;
  /** Stands in place of medicines that couldn't be fetched. */
  failed?: string;
  /** The question for a search text; '' asks for all. */
  search: (text: string) => PagedQuery<A, V, R>;
  medicineOf: (row: R) => Medicine & { code?: string };
};

/** A window in which a medicine is looked for and chosen. */
export function MedicinePicker<A, V extends OperationVariables, R>(props: Props<A, V, R>) {
  const { phase } = useShownDialog(props.isVisible, 200);
  return (
    <Popup phase={phase} label="Pilih Obat" fadeIn={200} fadeOut={200} onPressOutside={props.close} onBack={props.close}>
      <Card {...props} />
    </Popup>
  );
}

/** Lives as long as the window is open: the next time its search is empty. */
function Card<A, V extends OperationVariables, R>({ close, choose, placeholder, failed, search, medicineOf }: Props<A, V, R>) {
  const [wanted, setWanted] = useState('');
  const paged = usePagedQuery(search(wanted));
  const row = (one: R) => {
    const { code, ...medicine } = medicineOf(one);
    return <ListRow name={medicine.name} facts={[code]} onPress={() => choose(medicine)} />;
  };
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text role="heading" style={styles.title}>
          Pilih Obat
        </Text>
        <IconTouch label="Tutup" name="times" color={look.muted} onPress={close} />
      </View>
      <SentSearch placeholder={placeholder} style={styles.search} onSearch={setWanted} />
      {paged.state === 'done' && !paged.rows.length ? (
        <EmptyCartView
          icon={<Icon type="MaterialCommunityIcons" name="file-search" size={50} color={look.muted} />}
          title="Obat tidak ditemukan"
          description="Obat yang anda cari tidak ditemukan, Coba cari kata kunci yang lain."
        />
      ) : (
        <PagedList paged={paged} texts={failed ? { failed } : undefined} renderItem={row} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flex: 1, margin: 8, borderRadius: look.cardRadius, overflow: 'hidden', backgroundColor: look.white },
  head: { flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingRight: 4, paddingTop: 4 },
  title: { ...font.title, flex: 1 },
  search: { marginHorizontal: look.margin, marginBottom: look.margin },
});
