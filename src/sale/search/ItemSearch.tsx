import { useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import { useReturn } from '#/core/hooks/useReturn';
import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { fullPage, look } from '#/core/ui/look';
import { GroupButton } from '#/sale/phone/GroupButton';
import { setState } from '#/sale/state';
import type { CartLine } from '#/sale/types';

import { ResultList } from './ResultList';
import { SearchBar } from './SearchBar';
import { useCodeField } from './useCodesInTurn';
import { useExactMatch } from './useExactMatch';
import { useSearchActions } from './useSearchActions';

/** The cart that items go to: the sale itself, or the mixture or prescription of that head. */
export type SearchTarget = { type?: 'obat' | 'racikan' | 'resep'; head?: CartLine | null };

type Props = SearchTarget & {
  navigation: Navigation;
  /** Stands beside the cart, on a tablet: a code that fits exactly goes into the cart by itself. */
  embedded?: boolean;
};

/** Finds items by bar code, code or name and puts them into a cart, without leaving the results. */
export const ItemSearch = ({ navigation, type: target = 'obat', head = null, embedded = false }: Props) => {
  const dispatch = useAppDispatch();
  const { warn, alerts } = useAlerts();
  const actions = useSearchActions(warn, navigation, head);
  const focused = useIsFocused();
  const input = useRef<TextInput>(null);
  const cari = useAppSelector((state) => state.transaksipenjualanReducer.cari);
  const [text, setText] = useState(cari);
  const { keyed, awaitNext, sentOff } = useCodeField(input, cari);
  const searches = useRef(0);
  const [submitted, setSubmitted] = useState({ text: cari, count: 0 });
  // others empty `cari` to end the search, as when the warehouse changes
  const searching = submitted.text !== '' && cari === submitted.text;
  /** The results of the last search stay behind what covers them: taking them away would hold up the typing. */
  const [list, setList] = useState(searching ? submitted : undefined);

  const type = useCallback(
    (next: string, submit = false) => {
      setText(next);
      keyed(next);
      const search = { text: submit ? next : '', count: (searches.current += 1) };
      setSubmitted(search);
      if (search.text) setList(search);
      dispatch(setState({ cari: next }));
    },
    [dispatch, keyed],
  );
  useReturn(navigation, () => {
    // a code that went into the cart is dealt with: who taps the field before the next one would write behind it
    if (submitted.text && !searching) type('');
  });
  const onClearSearch = useCallback(() => type('', true), [type]);
  const focus = () => {
    // a field that already has the focus brings the keyboard up only when it gets it anew
    input.current?.blur();
    input.current?.focus();
  };
  const addExact = useExactMatch(actions, warn, awaitNext);
  const onSubmitEditing = (next: string) => {
    if (searching && next === submitted.text) return;
    type(next, true);
    if (embedded && next) addExact(next);
    // a code from the camera brings up no keyboard over what it has found
    if (embedded || input.current?.isFocused()) sentOff(next);
  };
  useScannedCodes(embedded ? addExact : onSubmitEditing);
  // the scanner leaves its code here, for the search that is open next
  const kodeBarcode = useAppSelector((state) => state.transaksipenjualanReducer.kodeBarcode);
  const takeCode = useEffectEvent((code: string) => {
    dispatch(setState({ kodeBarcode: '' }));
    onSubmitEditing(code);
  });
  useEffect(() => {
    if (focused && kodeBarcode) takeCode(kodeBarcode);
  }, [focused, kodeBarcode]);
  const openGroup = (editor: 'menuDetailRacikan' | 'menuDetailResep') => navigation.navigate(editor, { type: target, head, isNew: true });
  useEffect(() => () => void dispatch(setState({ cari: '' })), [dispatch]);

  const field = (
    <SearchBar ref={input} navigation={navigation} text={text} clearable={searching} keepFocus onType={type} onSearch={onSubmitEditing} />
  );
  return (
    <View style={fullPage}>
      {embedded ? (
        <View style={styles.bar}>
          {field}
          {target !== 'racikan' && <GroupButton icon="pills" text="Racikan" onPress={() => openGroup('menuDetailRacikan')} />}
          {target === 'obat' && <GroupButton icon="receipt" text="Resep" onPress={() => openGroup('menuDetailResep')} />}
        </View>
      ) : (
        <HeaderCustom navigation={navigation} backButton notifOrderChatVisible={false}>
          {field}
        </HeaderCustom>
      )}
      <View style={styles.content}>
        {list && (
          <View style={styles.content} aria-hidden={!searching} importantForAccessibility={searching ? 'auto' : 'no-hide-descendants'}>
            <ResultList key={list.count} text={list.text} head={head} embedded={embedded} actions={actions} onClearSearch={onClearSearch} />
          </View>
        )}
        {!searching && (
          <View style={[StyleSheet.absoluteFill, styles.cover]}>
            <Nothing target={target} embedded={embedded} onPress={focus} />
          </View>
        )}
      </View>
      <ReadyForCodes />
      {alerts}
    </View>
  );
};

const Nothing = ({ target, embedded, onPress }: { target: string; embedded: boolean; onPress: () => void }) => {
  const selling = useAppSelector((state) => state.transaksipenjualanReducer.cart.length > 0);
  const word = target === 'obat' ? 'belanja' : target;
  return (
    <EmptyCartView
      icon={
        embedded ? (
          <Icon type="Ionicons" name="add-circle" size={90} color={look.edge} />
        ) : (
          <Icon name="search" size={80} color={look.edge} />
        )
      }
      title={embedded && !selling ? `Keranjang ${word} anda kosong` : ''}
      description={`Cari obat di kolom pencarian untuk menambahkan obat ke keranjang ${word} anda`}
      onIconPress={onPress}
    />
  );
};

const styles = StyleSheet.create({
  content: { flex: 1 },
  cover: { backgroundColor: look.white },
  bar: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingHorizontal: look.margin, paddingVertical: 8 },
});
