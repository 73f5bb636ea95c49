import '@shopify/flash-list/jestSetup';

import { ApolloClient, ApolloLink, gql, InMemoryCache, type TypedDocumentNode } from '@apollo/client';
import { ApolloProvider } from '@apollo/client/react';
import { act, fireEvent, render, renderHook, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';
import { Observable } from 'rxjs';

import { List } from '#/core/lists/List';
import { PagedList } from '#/core/lists/PagedList';
import { type Paged, type PagedQuery, usePagedQuery } from '#/core/lists/usePagedQuery';
import { Popup } from '#/core/ui/dialog/Popup';
import { SentSearch } from '#/core/ui/form/SearchField';

type Row = { no: string };
type Answer = { users: { status: number; data: Row[] | null } | null };
type Variables = { cari: string; limit: number; offset: number };

const query = gql`
  query ($cari: String, $limit: Int, $offset: Int) {
    users(cari: $cari, limit: $limit, offset: $offset) {
      status
      data {
        no
      }
    }
  }
` as TypedDocumentNode<Answer, Variables>;

type Asked = {
  variables: Variables;
  /** `gone`: so many rows before these have left the list. */
  answer: (count: number, status?: number, gone?: number) => Promise<void>;
  answerNothing: () => Promise<void>;
  fail: () => Promise<void>;
};
let asked: Asked[];
const last = () => asked[asked.length - 1]!;

/** The list measures and draws itself in steps of its own. */
const pause = () => act(() => new Promise((done) => setTimeout(done, 40)));

/** A server that answers when the test says so. */
const link = new ApolloLink(
  ({ variables }) =>
    new Observable((reply) => {
      const { cari, offset } = variables as Variables;
      const settle = async (how: () => void) => {
        await act(async () => how());
        await pause();
      };
      asked.push({
        variables: variables as Variables,
        answer: (count, status = 1, gone = 0) =>
          settle(() => {
            const data = Array.from({ length: count }, (_, at) => ({ no: `${cari}${offset + at + 1 + gone}` }));
            reply.next({ data: { users: { status, data } } });
            reply.complete();
          }),
        answerNothing: () =>
          settle(() => {
            reply.next({ data: null });
            reply.complete();
          }),
        fail: () => settle(() => reply.error(new Error('no network'))),
      });
    }),
);

let client: ApolloClient;
beforeEach(() => {
  asked = [];
  // like the app's own, it sends each question
  client = new ApolloClient({ link, cache: new InMemoryCache(), queryDeduplication: false, devtools: { enabled: false } });
  jest.spyOn(console, 'warn').mockImplementation();
});

const draw = (row: Row) => <Text>row {row.no}</Text>;
const page = (cari: string) => (
  <ApolloProvider client={client}>
    <List query={query} name="users" variables={{ cari }} renderItem={draw} refreshControl />
  </ApolloProvider>
);
const toTheEnd = async () => {
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {
    nativeEvent: {
      contentOffset: { x: 0, y: 100000 },
      contentSize: { width: 400, height: 3300 },
      layoutMeasurement: { width: 400, height: 900 },
    },
  });
  await pause();
};
const ended = () => screen.queryByText('Sudah tidak ada data.') !== null;

test('15 + 15 + 3 rows to the end, and a new search pages again', async () => {
  render(page('a'));
  expect(last().variables).toEqual({ cari: 'a', limit: 15, offset: 0 });
  await last().answer(15);
  expect(ended()).toBe(false);
  await toTheEnd();
  await toTheEnd();
  expect(asked.map((one) => one.variables.offset)).toEqual([0, 15]);
  await last().answer(15);
  await toTheEnd();
  await last().answer(3);
  expect(ended()).toBe(true);
  expect(screen.getByText('row a33')).toBeTruthy();
  await toTheEnd();
  expect(asked).toHaveLength(3);

  screen.rerender(page('b'));
  expect(screen.queryByText('row a33')).toBeNull();
  await last().answer(15);
  expect(ended()).toBe(false);
  await toTheEnd();
  expect(last().variables).toEqual({ cari: 'b', limit: 15, offset: 15 });
});

test('a further page that fails keeps the rows and can be asked for again', async () => {
  render(page('a'));
  await last().answer(15);
  await toTheEnd();
  await last().fail();
  expect(screen.getByText('row a15')).toBeTruthy();
  fireEvent.press(screen.getByRole('button', { name: 'Coba lagi' }));
  expect(last().variables.offset).toBe(15);
  await last().answer(0);
  expect(ended()).toBe(true);
});

test('an answer counts only while it is the one last asked for', async () => {
  render(page('a'));
  await last().answer(15);
  await toTheEnd();
  const late = last();
  screen.rerender(page('b'));
  await last().answer(2);
  await late.answer(15);
  expect(screen.getByText('row b2')).toBeTruthy();
  expect(screen.queryByText('row a16')).toBeNull();
  expect(ended()).toBe(true);
});

test('the same search that is sent off again looks whether something has come since', async () => {
  const Searched = () => {
    const [cari, setCari] = useState('a');
    return (
      <>
        <SentSearch placeholder="Nama" onSearch={setCari} />
        {page(cari)}
      </>
    );
  };
  render(<Searched />);
  await last().answer(0);
  for (const [text, count] of [
    ['b', 2],
    ['b', 3],
    ['c', 4],
  ] as const) {
    fireEvent.changeText(screen.getByLabelText('Nama'), text);
    fireEvent.press(screen.getByRole('button', { name: 'Cari' }));
    await pause();
    await pause();
    expect(asked).toHaveLength(count);
    await last().answer(0);
  }
});

test('what is searched for in a window asks nothing of the list below it', async () => {
  render(
    <>
      {page('a')}
      <Popup phase="open">
        <SentSearch placeholder="Nama" onSearch={() => {}} />
      </Popup>
    </>,
  );
  await last().answer(2);
  fireEvent.press(screen.getByRole('button', { name: 'Cari' }));
  await pause();
  await pause();
  expect(asked).toHaveLength(1);
});

test.each<[string, (one: Asked) => Promise<void>, string]>([
  ['no network', (one) => one.fail(), 'Telah Terjadi kesalahan. Silakan coba kembali'],
  ['an answer that holds nothing', (one) => one.answerNothing(), 'Telah Terjadi kesalahan. Silakan coba kembali'],
  ['a refusal, even with rows', (one) => one.answer(3, 0), 'Tidak ada Data'],
  ['no rows', (one) => one.answer(0), 'Sudah tidak ada data.'],
])('%s is told in place of the rows', async (_, answer, text) => {
  render(page('a'));
  await answer(last());
  expect(screen.getByText(text)).toBeTruthy();
  expect(screen.queryByText('row a1')).toBeNull();
});

test('after a failure the first page can be asked for again', async () => {
  render(page('a'));
  await last().fail();
  fireEvent.press(screen.getByRole('button'));
  await last().answer(1);
  expect(screen.getByText('row a1')).toBeTruthy();
});

test('a list that is opened anew asks anew, also while its first question still waits', async () => {
  render(page('')).unmount();
  render(page(''));
  await last().answer(3);
  expect(asked).toHaveLength(2);
  expect(screen.getByText('row 3')).toBeTruthy();
});

/** A list without a screen. */
const openPaged = (options: Partial<PagedQuery<Answer, Variables, Row>> = {}) =>
  renderHook(() => usePagedQuery({ query, variables: { cari: 'a', limit: 15, offset: 0 }, rows: ({ users }) => users?.data, ...options }), {
    wrapper: ({ children }) => <ApolloProvider client={client}>{children}</ApolloProvider>,
  }).result;

test('rows that new ones have pushed on to the next page stand there once, and what follows comes from behind them', async () => {
  const result = openPaged({ keyOf: ({ no }) => Number(no.slice(1)) % 20 });
  for (const count of [15, 15, 15, 3]) {
    await last().answer(count);
    act(() => result.current.loadMore());
  }
  expect(asked.map((one) => one.variables.offset)).toEqual([0, 15, 30, 45]);
  expect(result.current.rows).toHaveLength(20);
});

test('rows that come and go by themselves move the next page, also one that is on its way', async () => {
  const result = openPaged();
  await last().answer(15);
  act(() => result.current.change((rows) => [{ no: 'new' }, ...rows]));
  act(() => result.current.loadMore());
  expect(last().variables.offset).toBe(16);
  act(() => result.current.change((rows) => rows.slice(2)));
  await last().answer(15);
  expect(last().variables.offset).toBe(14);
  await last().answer(3);
  expect(result.current.rows.map(({ no }) => no)).toEqual(Array.from({ length: 17 }, (_, at) => (at < 14 ? `a${at + 2}` : `a${at + 1}`)));
  expect(result.current.ended).toBe(true);
});

test('rows that were handled and stay in sight may have left the list of the server: none that follows is passed over', async () => {
  const result = openPaged({ keyOf: ({ no }) => no });
  await last().answer(15);
  const handle = (no: string) => act(() => result.current.change((rows) => rows.map((row) => (row.no === no ? { ...row } : row))));
  for (const no of ['a1', 'a1', 'a2']) handle(no);
  act(() => result.current.loadMore());
  expect(last().variables.offset).toBe(13);
  // this server still counts them
  await last().answer(15);
  act(() => result.current.loadMore());
  expect(last().variables.offset).toBe(28);
  expect(result.current.rows).toHaveLength(28);
});

test('rows that others have taken out of the list let none be passed over', async () => {
  const result = openPaged({ keyOf: ({ no }) => no, shrinks: true });
  await last().answer(15);
  for (const pages of [1, 2, 1]) {
    act(() => result.current.loadMore());
    const gone = asked.length > 2 ? 3 : 0;
    for (let page = 0; page < pages; page += 1) await last().answer(15, 1, gone);
  }
  expect(result.current.rows.map(({ no }) => no)).toEqual(Array.from({ length: result.current.rows.length }, (_, at) => `a${at + 1}`));
  expect(asked.map((one) => one.variables.offset)).toEqual([0, 14, 28, 14, 28]);
});

test('whoever has handled all that is in sight gets what has moved up, each page once', async () => {
  const result = openPaged({ keyOf: ({ no }) => no, shrinks: true });
  await last().answer(15);
  act(() => result.current.change((rows) => rows.map((row) => ({ ...row }))));
  for (const gone of [15, 15]) {
    act(() => result.current.loadMore());
    await last().answer(15, 1, gone);
  }
  expect(asked.map((one) => one.variables.offset)).toEqual([0, 0, 14]);
  expect(result.current.rows).toHaveLength(44);
});

test('what others have changed while somebody read further down is read once he is back at the top', async () => {
  const [renew, nothing] = [jest.fn(), jest.fn()];
  const calls = { renew, loadMore: nothing, refresh: nothing, change: nothing };
  const paged: Paged<Answer, Row> = {
    ...{ state: 'done', more: 'idle', ended: true, refreshing: false, old: false, answer: undefined },
    ...{ rows: [{ no: '1' }], ...calls },
  };
  const list = (news: number) => <PagedList paged={paged} renderItem={draw} news={news} />;
  render(list(1));
  await pause();
  await toTheEnd();
  screen.rerender(list(2));
  expect(renew).not.toHaveBeenCalled();
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), { nativeEvent: { contentOffset: { x: 0, y: 0 } } });
  expect(renew).toHaveBeenCalledTimes(1);
});

test('a row that tells its size when it has gone does no harm', async () => {
  render(page('a'));
  await last().answer(3);
  let row = screen.getByText('row a3');
  while (!row.props.onLayout) row = row.parent!;
  const { onLayout } = row.props as { onLayout: (event: object) => void };
  jest.spyOn(console, 'log').mockImplementation();
  act(() => void screen.UNSAFE_getByType(ScrollView).props.refreshControl.props.onRefresh());
  await last().answer(1);
  expect(screen.queryByText('row a3')).toBeNull();
  act(() => onLayout({ nativeEvent: { layout: { x: 0, y: 0, width: 1, height: 1 } } }));
});

test('rows whose keys are equal are all drawn', async () => {
  render(
    <ApolloProvider client={client}>
      <List query={query} name="users" variables={{ cari: 'a' }} renderItem={draw} keyOf={() => 'null'} />
    </ApolloProvider>,
  );
  await last().answer(3);
  expect(screen.getAllByText(/^row/)).toHaveLength(3);
});
