import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState } from 'react';
import { StyleSheet, type TextInput, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { PagedList } from '#/core/lists/PagedList';
import { usePagedQuery } from '#/core/lists/usePagedQuery';
import type { Navigation, ScreenProps } from '#/core/navigation/types';
import { waitFor } from '#/core/server/graphClient';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { Button } from '#/core/ui/Button';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { Empty } from '#/core/ui/Empty';
import { EmptyCartView } from '#/core/ui/EmptyCartView';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { ListRow } from '#/core/ui/ListRow';
import { fullPage, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import { isPrescriptionHead } from '#/sale/cart/lines';
import { pencarianRacikan } from '#/sale/documents';
import { QuantitySteps } from '#/sale/phone/QuantitySteps';
import { SearchBar } from '#/sale/search/SearchBar';
import { saleInput } from '#/sale/search/searchInput';
import { useCodeField, useCodesInTurn } from '#/sale/search/useCodesInTurn';
import { setState } from '#/sale/state';
import type { CartLine } from '#/sale/types';

import { mixtureOf, type Template, type TemplateAnswer } from './templates';
import { useTemplates } from './useTemplates';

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
export const TemplateSearch = ({ navigation, head: prescription, isNew, embedded = false, onBack }: Props) => {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const { warn, alerts } = useAlerts();
  const { takeByCode, openLast, ...actions } = useTemplates({ navigation, prescription, isNew, warn });
  const field = useRef<TextInput>(null);
  const { keyed, awaitNext, sentOff } = useCodeField(field);
  const [typed, setTyped] = useState('');
  const [search, setSearch] = useState({ text: '', count: 0 });
  const shown = useRef('');
  const [input, setInput] = useState<SaleInput | 'failed'>();
  useEffect(() => {
    dispatch(saleInput(client)).then(setInput, () => setInput('failed'));
    return () => void dispatch(setState({ cari: '' }));
  }, [dispatch, client]);

  const type = (text: string) => {
    keyed(text);
    setTyped(text);
  };
  // a code that names one template needs no tap
  const takeExact = useCodesInTurn({
    ask: async (text) => {
      const variables = searchFor(await dispatch(saleInput(client)), text);
      return (await client.query({ query: pencarianRacikan, variables, context: waitFor(30_000), fetchPolicy: 'no-cache' })).data;
    },
    isEmpty: (answer) => !found(answer)?.obat?.length,
    take: async (answer, text) => {
      const [only, ...others] = found(answer)?.obat ?? [];
      if (!only || others.length || only.obatkode !== text) return false;
      await takeByCode(only);
      return true;
    },
    isShown: (text) => shown.current === text,
    quiet: !embedded,
    atEnd: openLast,
    awaitNext: embedded ? awaitNext : () => {},
    warn,
  });
  const submit = (text: string) => {
    const isNext = text !== search.text;
    type(text);
    shown.current = text;
    if (isNext) setSearch({ text, count: search.count + 1 });
    if (text && (isNext || embedded)) void takeExact(text);
    if (embedded) sentOff(text);
  };
  useScannedCodes(embedded ? takeExact : submit);
  const bar = (
    <SearchBar
      ref={field}
      hint="Cari Kode / Nama / Kategori Racikan"
      navigation={navigation}
      text={typed}
      clearable={search.text !== ''}
      keepFocus={embedded}
      onType={type}
      onSearch={submit}
    />
  );
  const waiting = embedded && (typed !== search.text || !typed);
  return (
    <View style={fullPage}>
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
        <ListSearchRacikan key={search.count} {...{ input, prescription, actions }} text={search.text} />
      )}
      <ReadyForCodes />
      {alerts}
    </View>
  );
};

type SaleInput = Awaited<ReturnType<ReturnType<typeof saleInput>>>;
type Actions = Pick<ReturnType<typeof useTemplates>, 'open' | 'take' | 'less'>;
type ListProps = { input: SaleInput; text: string; prescription: CartLine | null; actions: Actions };

const searchFor = (input: SaleInput, obatnama: string) => ({ input: { ...input, obatnama, limit: 10, offset: 0 } });
const found = (answer: TemplateAnswer | undefined) => answer?.TransPencarianRacikan;

function emptyText(answer: TemplateAnswer | undefined): string | undefined {
  if (!answer) return 'Gagal mengambil data. Silakan coba kembali';
  const field = found(answer);
  if (!field || String(field.status) === '0') return 'Tidak ada Data';
  return field.obat ? undefined : 'Data tidak ditemukan';
}

const ListSearchRacikan = ({ input, text, prescription, actions: { open, take, less } }: ListProps) => {
  const paged = usePagedQuery({ query: pencarianRacikan, variables: searchFor(input, text), rows: (answer) => found(answer)?.obat });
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
  bar: { flexDirection: 'row', padding: look.margin },
});
