import { useIsFocused } from '@react-navigation/native';
import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import { useReturn } from '#/core/hooks/useReturn';
import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { giveCode, ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { fullPage, look } from '#/core/ui/look';
import { Loading } from '#/core/ui/Progress';
import { lookupWanted } from '#/sale/cart/loading';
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
  /** Was scanned in the cart that it is for. */
  code?: string;
  /** Stands beside the cart, on a tablet: a code that fits exactly goes into the cart by itself. */
  embedded?: boolean;
};

/** Finds items by bar code, code or name and puts them into a cart, without leaving the results. */
export const ItemSearch = ({ navigation, type: target = 'obat', head = null, code, embedded = false }: Props) => {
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
  /** Codes on their way into the cart: what they have found would offer to add it once more. */
  const [taking, setTaking] = useState<string[]>([]);
  const shown = searching && !taking.includes(submitted.text);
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
  const addExact = useExactMatch({ actions, warn, embedded, awaitNext: embedded ? awaitNext : () => {} });
  const onSubmitEditing = (next: string) => {
    if (searching && next === submitted.text) return;
    type(next, true);
    if (embedded && next) void addExact(next);
    // a code from the camera brings up no keyboard over what it has found
    if (embedded || input.current?.isFocused()) sentOff(next);
  };
  /** On a phone, too, what was scanned goes into the cart by itself; its row says so. */
  const takeScanned = async (next: string) => {
    type(next, true);
    if (input.current?.isFocused()) sentOff(next);
    setTaking((codes) => [...codes, next]);
    const wanted = lookupWanted();
    // whoever goes back to the cart before the answer comes finds it there all the same
    await addExact(next, () => (!head || wanted()) && giveCode(next));
    setTaking((codes) => codes.toSpliced(codes.indexOf(next), 1));
  };
  useScannedCodes(embedded ? addExact : takeScanned);
  const takeFirst = useEffectEvent(() => code && void takeScanned(code));
  useEffect(() => void takeFirst(), []);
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
    <SearchBar
      ref={input}
      navigation={navigation}
      text={text}
      clearable={searching}
      keepFocus
      onType={type}
      onSearch={onSubmitEditing}
      onScanned={embedded ? undefined : takeScanned}
    />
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
          <View style={styles.content} aria-hidden={!shown} importantForAccessibility={shown ? 'auto' : 'no-hide-descendants'}>
            <ResultList key={list.count} text={list.text} head={head} embedded={embedded} actions={actions} onClearSearch={onClearSearch} />
          </View>
        )}
        {!shown && (
          <View style={[StyleSheet.absoluteFill, styles.cover]}>
            {searching ? (
              <Loading alignItems="center" justifyContent="center" size="large" />
            ) : (
              <Nothing target={target} embedded={embedded} onPress={focus} />
            )}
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
