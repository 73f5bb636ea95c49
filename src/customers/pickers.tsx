import type { TypedDocumentNode } from '@apollo/client';
import { StatusBar } from 'expo-status-bar';
import { type ReactElement, useCallback, useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { Id } from '#/core/server/answer';
import { useIdentitas } from '#/core/session/identity';
import { themeobject } from '#/core/stage/theme';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { look } from '#/core/ui/look';

import type { CustomerRow, DoctorRow } from './choices';
import { qListDokter, qListPasien } from './documents';
import { ListPasienDokter, type ListVariables } from './ListPasienDokter';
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
    (row: CustomerRow) => (
      <CustomerEntry
        row={row}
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
  renderItem: (row: Row) => ReactElement;
};

function ListPicker<A, Row>({ navigation, onBackPress, onAddPress, hint, title, chosen, query, dataName, renderItem }: Props<A, Row>) {
  const embedded = onBackPress !== undefined;
  const { top } = useSafeAreaInsets();
  const identitas = useIdentitas();
  const field = useRef<TextInput>(null);
  const [typed, setTyped] = useState('');
  const [typing, setTyping] = useState(false);
  const [search, setSearch] = useState({ cari: '', count: 0 });
  /** Also asks again for what was asked before. */
  const apply = (cari: string) => setSearch(({ count }) => ({ cari, count: count + 1 }));
  return (
    <View style={styles.page}>
      {!embedded && <StatusBar style="dark" />}
      <View style={[styles.bar, { paddingTop: embedded ? 8 : top + 8 }]}>
        <IconTouch size={18} color={look.muted} name="arrow-left" label="Kembali" onPress={onBackPress ?? (() => navigation.goBack())} />
        <View style={styles.field}>
          <TextInput
            ref={field}
            aria-label={hint}
            placeholder={hint}
            placeholderTextColor={look.faint}
            autoCapitalize="none"
            autoCorrect={false}
            returnKeyType="search"
            style={styles.input}
            value={typed}
            onChangeText={(text) => {
              setTyped(text);
              setTyping(true);
            }}
            onSubmitEditing={() => {
              apply(typed);
              setTyping(false);
              field.current?.blur();
            }}
            onBlur={() => setTyping(false)}
          />
          {typed !== '' && (
            <IconTouch
              size={18}
              color={look.muted}
              name="times"
              label="Kosongkan"
              onPress={() => {
                setTyped('');
                apply('');
              }}
            />
          )}
        </View>
        {embedded && (
          <Pressable role="button" aria-label={`Tambah ${title}`} style={styles.plus} onPress={onAddPress}>
            <Icon name="plus" color="white" />
          </Pressable>
        )}
      </View>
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
            <Text style={styles.title}>{title}</Text>
            <Text style={styles.name} numberOfLines={1}>
              {chosen || '-'}
            </Text>
          </View>
          <Pressable role="button" android_ripple={{ color: 'rgba(255, 255, 255, 0.4)' }} style={styles.add} onPress={onAddPress}>
            <Icon name="plus" size={15} color="white" />
            <Text style={styles.addText}>Tambah</Text>
          </Pressable>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  bar: { flexDirection: 'row', alignItems: 'center', paddingRight: 10, paddingBottom: 8 },
  field: { flex: 1, flexDirection: 'row', alignItems: 'center', borderWidth: 1, borderColor: look.line, borderRadius: 8 },
  input: { flex: 1, minWidth: 0, minHeight: 46, paddingVertical: 6, paddingHorizontal: 12, fontSize: 16, color: look.ink },
  plus: {
    width: look.touch,
    height: look.touch,
    marginLeft: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: themeobject.main,
  },
  list: { flex: 1 },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, borderTopWidth: 1, borderTopColor: look.line },
  chosen: { flex: 1 },
  title: { fontSize: 12, color: look.muted },
  name: { fontSize: 17, fontWeight: 'bold', color: look.ink },
  add: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    paddingHorizontal: 20,
    borderRadius: 8,
    overflow: 'hidden',
    backgroundColor: themeobject.materialgreen,
  },
  addText: { fontSize: 16, fontWeight: 'bold', color: 'white' },
});
