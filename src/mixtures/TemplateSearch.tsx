import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';
import { useStore } from 'react-redux';

import { useBackHandler } from '#/core/device/backButton';
import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { Button } from '#/core/ui/Button';
import { Empty } from '#/core/ui/Empty';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import { snackWarning } from '#/core/ui/toast';
import { useAction } from '#/core/ui/useAction';
import { type Alerts, useAlerts } from '#/core/ui/useAlerts';
import { useIsOpen } from '#/core/ui/useIsOpen';
import { shortOf, stepQuantity } from '#/sale/cart';
import { pencarianRacikan } from '#/sale/documents';
import { editCart } from '#/sale/editCart';
import { isPrescriptionHead } from '#/sale/lines';
import { cartSettled } from '#/sale/loading';
import { fill, msg } from '#/sale/messages';
import { QuantitySteps } from '#/sale/phone/QuantitySteps';
import { SearchBar } from '#/sale/search/SearchBar';
import { saleInput } from '#/sale/search/searchInput';
import { setState } from '#/sale/state';
import type { CartLine } from '#/sale/types';

import { addTemplate, mixtureOf, type Template, type TemplateAnswer } from './templates';

type Params = { type?: string; head?: CartLine | null; isNew?: boolean };

/** On a phone the search for templates takes the place of a mixture that has no name yet. */
export const TemplateSearchScreen = ({ navigation, route }: ScreenProps<Params>) => {
  const { head, isNew = false } = route.params ?? {};
  const prescription = head && isPrescriptionHead(head) ? head : null;
  const back = () => navigation.replace('menuDetailRacikan', { type: 'racikan', head: prescription, isNew });
  useBackHandler(() => {
    back();
    return true;
  });
  return <TemplateSearch navigation={navigation} head={prescription} isNew={false} onBack={back} />;
};

type Props = {
  navigation: Navigation;
  /** The head of the prescription that the mixture belongs to. */
  head: CartLine | null;
  isNew: boolean;
  /** Stands beside the mixture's cart, on a tablet. */
  embedded?: boolean;
  onBack?: () => void;
};

/** Finds the mixtures that the outlet makes often, and puts them into the cart with all their parts. */
export const TemplateSearch = ({ navigation, head, isNew, embedded = false, onBack }: Props) => {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const { warn, alerts } = useAlerts();
  const isOpen = useIsOpen();
  const wanted = useCallback(() => isOpen() && navigation.isFocused(), [isOpen, navigation]);
  const field = useRef<TextInput>(null);
  const [typed, setTyped] = useState('');
  const [search, setSearch] = useState({ text: '', count: 0 });
  const [input, setInput] = useState<SaleInput | 'failed'>();
  useEffect(() => {
    dispatch(saleInput(client)).then(setInput, () => setInput('failed'));
    return () => void dispatch(setState({ cari: '' }));
  }, [dispatch, client]);

  const submit = (text: string) => {
    setTyped(text);
    if (text !== search.text) setSearch({ text, count: search.count + 1 });
  };
  const bar = (
    <SearchBar
      ref={field}
      hint="Cari Kode / Nama / Kategori Racikan"
      navigation={navigation}
      text={typed}
      clearable={search.text !== ''}
      keepFocus={false}
      onType={setTyped}
      onSearch={submit}
    />
  );
  const waiting = embedded && (typed !== search.text || !typed);
  return (
    <View style={styles.page}>
      {embedded ? (
        <View style={styles.bar}>{bar}</View>
      ) : (
        <HeaderCustom navigation={navigation} backButtonCustom backButtonOnpress={onBack} notifOrderChatVisible={false}>
          {bar}
        </HeaderCustom>
      )}
      {waiting ? (
        <EmptyCartView
          icon={<Icon name="search" size={80} color={look.edge} />}
          title="Pencarian racikan"
          description="Cari racikan di kolom pencarian untuk menambahkan racikan ke keranjang anda"
          onIconPress={() => field.current?.focus()}
        />
      ) : !input ? (
        <FullLoading />
      ) : input === 'failed' ? (
        <Empty icon="exclamation-circle" colour={look.danger} title="Gagal menginisialisai domain!" />
      ) : (
        <ListSearchRacikan key={search.count} {...{ navigation, input, head, isNew, warn, wanted }} text={search.text} />
      )}
      {alerts}
    </View>
  );
};

type SaleInput = Awaited<ReturnType<ReturnType<typeof saleInput>>>;
type ListProps = Pick<Props, 'navigation' | 'head' | 'isNew'> & {
  input: SaleInput;
  text: string;
  warn: Alerts['warn'];
  /** Whether the search is still on top: what it adds would otherwise take another screen's place. */
  wanted: () => boolean;
};

const found = (answer: TemplateAnswer | undefined) => answer?.TransPencarianRacikan;

function emptyText(answer: TemplateAnswer | undefined): string | undefined {
  if (!answer) return 'Gagal mengambil data. Silakan coba kembali';
  const field = found(answer);
  if (!field || String(field.status) === '0') return 'Tidak ada Data';
  return field.obat ? undefined : 'Data tidak ditemukan';
}

const ListSearchRacikan = ({ navigation, input, text, head: prescription, isNew, warn, wanted }: ListProps) => {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const paged = usePagedQuery({
    query: pencarianRacikan,
    variables: { input: { ...input, obatnama: text, limit: 10, offset: 0 } },
    rows: (answer) => found(answer)?.obat,
  });

  const sale = () => store.getState().transaksipenjualanReducer;
  /** What was in the cart before isn't new: leaving its editor must not remove it. */
  const open = useCallback(
    (item: CartLine, added = false) =>
      navigation.replace('menuDetailRacikan', { item, isNew: isNew && added, ...(prescription && { head: prescription }) }),
    [navigation, isNew, prescription],
  );
  /** One more of it. Gives its head, when there was enough of everything. */
  const [more] = useAction(async (template: Template): Promise<{ head: CartLine; added: boolean } | undefined> => {
    await cartSettled();
    if (!wanted()) return undefined;
    const { cart } = sale();
    const head = mixtureOf(cart, template, prescription);
    if (head) {
      const short = shortOf(cart, head, Number(head.pjjumlah) + 1);
      if (short) warn(fill(msg.overStok, short));
      else dispatch(editCart(head, stepQuantity(cart, head, 1)));
      return short ? undefined : { head: mixtureOf(sale().cart, template, prescription) ?? head, added: false };
    }
    const outcome = await dispatch(addTemplate({ client, template, prescription, wanted }));
    if (outcome.kind === 'failed') snackWarning(outcome.message);
    if (outcome.kind === 'refused') warn(outcome.message);
    return outcome.kind === 'added' ? { head: outcome.head, added: true } : undefined;
  });
  const take = useCallback(
    async (template: Template) => {
      const taken = await more(template);
      if (taken?.added) open(taken.head, true);
    },
    [more, open],
  );
  const less = useCallback(
    (head: CartLine) => void dispatch(editCart(head, stepQuantity(store.getState().transaksipenjualanReducer.cart, head, -1))),
    [dispatch, store],
  );

  // a code that names one template needs no tap
  const [only, ...others] = paged.rows;
  const exact = only && !others.length && text !== '' && only.obatkode === text ? only : undefined;
  const taken = useRef(false);
  useEffect(() => {
    if (!exact || taken.current) return;
    taken.current = true;
    void more(exact).then((one) => one && open(one.head, one.added));
  }, [exact, more, open]);

  const draw = useCallback(
    (template: Template) => <TemplateRow {...{ template, prescription, open, less }} onMore={(one) => void take(one)} />,
    [prescription, open, less, take],
  );
  return (
    <PagedList
      paged={paged}
      renderItem={draw}
      keyOf={({ obatid }) => String(obatid)}
      message={paged.state === 'done' ? emptyText(paged.answer) : undefined}
      refreshControl
    />
  );
};

type RowProps = {
  template: Template;
  prescription: CartLine | null;
  open: (head: CartLine) => void;
  less: (head: CartLine) => void;
  onMore: (template: Template) => void;
};

const TemplateRow = ({ template, prescription, open, less, onMore }: RowProps) => {
  const head = useAppSelector((state) => mixtureOf(state.transaksipenjualanReducer.cart, template, prescription));
  const name = template.obatnama || '-';
  return (
    <ListRow
      name={name}
      facts={[template.obatkode || '-', template.katonama || '-']}
      label={`Buka ${name}`}
      onPress={() => (head ? open(head) : onMore(template))}
    >
      {head ? (
        <QuantitySteps
          name={name}
          value={head.pjjumlah}
          typingOff
          onStep={(by) => (by > 0 ? onMore(template) : less(head))}
          onDone={() => true}
        />
      ) : (
        <Button place="row" text="Tambah" label={`Tambah ${name}`} onPress={() => onMore(template)} />
      )}
    </ListRow>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.white },
  bar: { flexDirection: 'row', padding: look.margin },
});
