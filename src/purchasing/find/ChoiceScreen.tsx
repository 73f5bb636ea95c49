import { useApolloClient } from '@apollo/client/react';
import { use, useEffect, useEffectEvent, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';

import { Covered } from '#/core/navigation/Area';
import type { ScreenProps } from '#/core/navigation/types';
import type { Id } from '#/core/server/answer';
import { loadWarehouses } from '#/core/server/warehouses';
import { readSession } from '#/core/session/session';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { giveCode } from '#/core/ui/dialog/ScannedCodes';
import { Empty, Failed } from '#/core/ui/Empty';
import { SearchField } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, fullPage, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import { usePurchaseAction } from '#/purchasing/api';
import { loadContext, setHeader } from '#/purchasing/state';

import { PickRow } from './FindPage';

type Choice = { id: Id; name: string; facts?: (string | null | undefined)[] };
type Props = Pick<ScreenProps, 'navigation'> & {
  hint: string;
  none: string;
  add: string;
  /** Nothing until the outlet's lists are there. */
  choices: Choice[] | undefined;
  chosen: Id;
  onChoose: (choice: Choice) => void;
  onAdd: () => void;
};

/** One of the outlet's suppliers or warehouses; the chosen one isn't offered again. */
const ChoiceScreen = ({ navigation, hint, none, add, choices, chosen, onChoose, onAdd }: Props) => {
  const dispatch = useAppDispatch();
  const [search, setSearch] = useState('');
  const [load, loading] = usePurchaseAction(async () => void (await dispatch(loadContext())));
  // a form above tells by itself what went wrong
  const missing = !use(Covered) && !choices;
  const loadMissing = useEffectEvent(load);
  useEffect(() => {
    if (missing) void loadMissing();
  }, [missing]);

  const wanted = search.trim().toLowerCase();
  const shown = choices?.filter(({ id, name }) => String(id) !== String(chosen) && name.toLowerCase().includes(wanted));
  return (
    <View style={fullPage}>
      <HeaderCustom
        navigation={navigation}
        backButton
        customRightButton={() => <IconTouch label={add} name="plus-circle" size={28} color={look.white} onPress={onAdd} />}
        notifOrderChatVisible={false}
      >
        <SearchField
          placeholder={hint}
          value={search}
          style={styles.search}
          onChangeText={setSearch}
          onClear={() => setSearch('')}
          onCode={giveCode}
        />
      </HeaderCustom>
      {shown ? (
        <FlatList
          style={column}
          data={shown}
          keyExtractor={({ id }) => String(id)}
          keyboardShouldPersistTaps="handled"
          ListEmptyComponent={<Empty title={none} />}
          renderItem={({ item }) => <PickRow name={item.name} facts={item.facts ?? []} onPick={() => onChoose(item)} />}
        />
      ) : loading ? (
        <FullLoading />
      ) : (
        <Failed onAgain={() => void load()} />
      )}
    </View>
  );
};

export const SupplierScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const { pemHeader, pemDetail } = useAppSelector((state) => state.pembelianReducer);
  return (
    <ChoiceScreen
      navigation={navigation}
      hint="Ketik Nama Supplier"
      none="Supplier Tidak Tersedia"
      add="Tambah Supplier"
      choices={pemDetail.data_supplier?.map(({ supid, supnama, supalamat, suptelp }) => ({
        id: supid,
        name: supnama ?? '',
        facts: [supalamat, suptelp],
      }))}
      chosen={pemHeader.supid}
      onChoose={({ id, name }) => {
        dispatch(setHeader({ supid: id, supnama: name }));
        navigation.goBack();
      }}
      onAdd={() => navigation.navigate('menuPembelianTambahSupplier')}
    />
  );
};

export const WarehouseScreen = ({ navigation }: ScreenProps) => {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const { pemHeader, pemDetail } = useAppSelector((state) => state.pembelianReducer);
  const { data_gudang } = pemDetail;
  useEffect(() => {
    // till, counts and reports have a list of their own: what can be bought into has to be on it
    const share = async () => {
      const { appid: affid, reg } = await readSession('appid', 'reg');
      await loadWarehouses(client, { affid, reg }, { known: data_gudang });
    };
    if (data_gudang) share().catch(() => undefined);
  }, [client, data_gudang]);
  return (
    <ChoiceScreen
      navigation={navigation}
      hint="Ketik Nama Gudang"
      none="Gudang Tidak Tersedia"
      add="Tambah Gudang"
      choices={data_gudang?.map(({ gudid, gudnama }) => ({ id: gudid, name: gudnama ?? '' }))}
      chosen={pemHeader.gudid}
      onChoose={({ id, name }) => {
        dispatch(setHeader({ gudid: id, gudnama: name }));
        navigation.goBack();
      }}
      onAdd={() => navigation.navigate('menuPembelianTambahGudang')}
    />
  );
};

const styles = StyleSheet.create({
  search: { flex: 1 },
});
