import type { TypedDocumentNode } from '@apollo/client';
import { type ReactElement, use, useCallback, useRef, useState } from 'react';
import { StyleSheet, Text, type TextInput, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { useReturn } from '#/core/hooks/useReturn';
import type { Id } from '#/core/server/answer';
import { useIdentitas } from '#/core/session/identity';
import { Button } from '#/core/ui/Button';
import { focusScannedCodes, giveCode, ReadyForCodes } from '#/core/ui/dialog/ScannedCodes';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, font, foot, fullPage, look } from '#/core/ui/look';

import type { CustomerRow, DoctorRow } from './choices';
import { qListDokter, qListPasien } from './documents';
import { ListPasienDokter, type ListVariables } from './ListPasienDokter';
import { isSameCustomer } from './newCustomer';
import type { PageProps } from './page';
import { CustomerEntry, DoctorEntry } from './rows';

type Choice<Row> = PageProps & {
  /** Who is chosen by now. */
  chosen: { id: Id; name: string };
  /** Gets nobody when the chosen one is tapped again. */
  onChoose: (row?: Row) => void;
};

const isSame = (chosen: Id, id: number | null) => Boolean(id) && String(chosen) === String(id);

export const CustomerPicker = ({ chosen: { id, name }, onChoose, ...page }: Choice<CustomerRow>) => {
  const [open, setOpen] = useState<number | null>(null);
  const toggle = useCallback(({ pasid }: CustomerRow) => setOpen((now) => (now === pasid ? null : pasid)), []);
  const renderItem = useCallback(
    (row: CustomerRow, rows: CustomerRow[]) => (
      <CustomerEntry
        row={row}
        numbered={rows.some((other) => other.pasid !== row.pasid && isSameCustomer({ ...row, pasrm: null }, other))}
        open={open !== null && open === row.pasid}
        chosen={isSame(id, row.pasid)}
        onPress={toggle}
        onChoose={onChoose}
      />
    ),
    [open, toggle, id, onChoose],
  );
  return (
    <ListPicker
      {...page}
      hint="Cari No. WA / Nama / Alamat Pelanggan"
      title="Pelanggan"
      chosen={name}
      query={qListPasien}
      dataName="TransaksiPasienList"
      renderItem={renderItem}
    />
  );
};

export const DoctorPicker = ({ chosen: { id, name }, onChoose, ...page }: Choice<DoctorRow>) => {
  const renderItem = useCallback(
    (row: DoctorRow) => <DoctorEntry row={row} chosen={isSame(id, row.dokid)} onChoose={onChoose} />,
    [id, onChoose],
  );
  return (
    <ListPicker
      {...page}
      hint="Cari Nama / Spesialis Dokter"
      title="Dokter"
      chosen={name}
      query={qListDokter}
      dataName="TransaksiDokterList"
      renderItem={renderItem}
    />
  );
};

type Props<A, Row> = PageProps & {
  hint: string;
  title: string;
  chosen: string;
  query: TypedDocumentNode<A, ListVariables>;
  dataName: keyof A;
  renderItem: (row: Row, rows: Row[]) => ReactElement;
};

function ListPicker<A, Row>({ navigation, onBackPress, onAddPress, hint, title, chosen, query, dataName, renderItem }: Props<A, Row>) {
  const embedded = onBackPress !== undefined;
  // a window doesn't reach the phone's status bar
  const insets = use(SafeAreaInsetsContext);
  const identitas = useIdentitas();
  const field = useRef<TextInput>(null);
  const [typed, setTyped] = useState('');
  const [typing, setTyping] = useState(false);
  const [search, setSearch] = useState({ cari: '', count: 0 });
  /** Also asks again for what was asked before. */
  const apply = (cari: string) => setSearch(({ count }) => ({ cari, count: count + 1 }));
  // somebody new may have been added, also where the form couldn't tell
  useReturn(navigation, () => apply(search.cari));
  return (
    <View style={fullPage}>
      <SafeAreaInsetsContext value={embedded ? null : insets}>
        <HeaderCustom
          navigation={navigation}
          backButtonCustom
          backButtonOnpress={onBackPress ?? (() => navigation.goBack())}
          customRightButton={
            embedded
              ? () => <IconTouch label={`Tambah ${title}`} name="plus-circle" size={28} color={look.white} onPress={onAddPress} />
              : undefined
          }
          notifOrderChatVisible={false}
        >
          <SearchField
            ref={field}
            placeholder={hint}
            style={styles.search}
            value={typed}
            onChangeText={(text) => {
              setTyped(text);
              setTyping(true);
            }}
            onCode={giveCode}
            onSubmitEditing={() => {
              apply(typed);
              setTyping(false);
              field.current?.blur();
              focusScannedCodes();
            }}
            onBlur={() => setTyping(false)}
            onClear={() => {
              setTyped('');
              apply('');
            }}
          />
        </HeaderCustom>
      </SafeAreaInsetsContext>
      <View style={styles.list}>
        {identitas && (
          <ListPasienDokter
            key={search.count}
            query={query}
            dataName={dataName}
            variables={{ affid: identitas.appid, cari: search.cari, limit: 10, offset: 0, reg: identitas.reg }}
            hidden={typing}
            renderItem={renderItem}
          />
        )}
      </View>
      {!embedded && (
        <View style={styles.foot}>
          <View style={styles.chosen}>
            <Text style={font.label}>{title}</Text>
            <Text style={font.strong} numberOfLines={1}>
              {chosen || '-'}
            </Text>
          </View>
          <Button icon="plus" text="Tambah" onPress={onAddPress} />
          {/* what is scanned here waits for the way back */}
          <ReadyForCodes />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  search: { flex: 1 },
  list: { ...column, flex: 1 },
  foot: { ...foot, flexDirection: 'row', alignItems: 'center', gap: 12 },
  chosen: { flex: 1 },
});
