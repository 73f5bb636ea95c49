import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Provider } from 'react-redux';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { papersOf } from '@backoffice/world/facts';
import { booksAt } from '@backoffice/world/outlets';
import { post } from '@backoffice/world/writer';
import { useAppSelector } from '#/core/store/hooks';
import { makeStore } from '#/core/store/store';
import { apiPencarian, firstPage } from '#/purchasing/api';
import { plain, setLineField, toVerify } from '#/purchasing/arithmetic';
import { PendingScreen } from '#/purchasing/find/StoredScreens';
import { lineRecord, newLine } from '#/purchasing/lines';
import type { PurchaseLine, Settings } from '#/purchasing/purchase';
import { enterSellPrice, setHeader, setPurchase, takeOver } from '#/purchasing/state';

import { pricesNow } from './pricesNow';
import { VerificationCartScreen } from './VerificationCartScreen';
import { VerificationRow } from './VerificationRow';

const office = testOffice();
const Row = () => <VerificationRow index={0} line={useAppSelector((state) => state.pembelianReducer.cart[0])!} />;

test('a price counts that is still being typed when its panel is closed', () => {
  const store = makeStore();
  store.dispatch(setPurchase('cart', [{ obatnama: 'Paracetamol', hrghnappn: '100', hrgjual1: '150' } as PurchaseLine]));
  render(
    <Provider store={store}>
      <Row />
    </Provider>,
  );
  const panel = screen.getByRole('button', { name: 'Ubah Harga Jual Paracetamol' });
  fireEvent.press(panel);
  const price = screen.getByLabelText('Harga Jual 1');
  fireEvent(price, 'focus');
  fireEvent.changeText(price, '200');
  fireEvent.press(panel);
  expect(store.getState().pembelianReducer.cart[0]).toMatchObject({ hrgjual1: '200', hrgmargin1: '100' });
  // who empties it and goes on sells nothing for nothing
  fireEvent.press(panel);
  fireEvent.changeText(screen.getByLabelText('Harga Jual 1'), '');
  fireEvent.press(panel);
  expect(store.getState().pembelianReducer.cart[0]).toMatchObject({ hrgjual1: '200', hrgmargin1: '100' });

  // 33.3333 % shows as 33,33: who only looks at it changes no price
  act(
    () =>
      void store.dispatch(
        setPurchase('cart', [{ ...store.getState().pembelianReducer.cart[0]!, hrgmargin1: '33.3333', hrgjual1: '133.3333' }]),
      ),
  );
  fireEvent.press(panel);
  const margin = screen.getByLabelText('Margin Harga Jual 1(%)');
  fireEvent(margin, 'focus');
  fireEvent(margin, 'blur');
  // nor does a code that was meant for a search, also that of a carton
  for (const code of ['8991234000001', '96385074', '18991234000018']) {
    fireEvent.changeText(margin, code);
    fireEvent(margin, 'blur');
  }
  expect(store.getState().pembelianReducer.cart[0]).toMatchObject({ hrgjual1: '133.3333', hrgmargin1: '33.3333' });
  // but what was typed before it counts
  fireEvent.changeText(margin, '40');
  const later = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 1000);
  fireEvent.changeText(margin, '408991234000001');
  later.mockRestore();
  fireEvent(margin, 'blur');
  expect(store.getState().pembelianReducer.cart[0]).toMatchObject({ hrgjual1: '140', hrgmargin1: '40' });
});

test('the price typed for one batch of an item is that of the others, not of its other units, and no loss on any', () => {
  const { dispatch, getState } = makeStore();
  const line = (sodid: number, hrghnappn: string) => ({ obatid: 5, sodid, hrghnappn, hrgjual1: hrghnappn }) as PurchaseLine;
  const { pemDetail } = getState().pembelianReducer;
  const setting_transaksi = { ...pemDetail.setting_transaksi, margin_minus_atau_tidak: 2 };
  dispatch(setPurchase('pemDetail', { ...pemDetail, setting_transaksi }));
  dispatch(setPurchase('cart', [line(51, '3000'), line(51, '4000'), line(52, '30000')]));
  dispatch(enterSellPrice(0, 'hrgdiskon', 1, 5));
  expect(getState().pembelianReducer.cart).toMatchObject([
    { hrgjual1: '3000', hrgdiskon1: '5' },
    { hrgjual1: '4000', hrgdiskon1: '5' },
    {},
  ]);
  dispatch(enterSellPrice(0, 'hrgjual', 1, 4800));
  expect(getState().pembelianReducer.cart).toMatchObject([
    { hrgjual1: '4800', hrgmargin1: '60' },
    { hrgjual1: '4800', hrgmargin1: '20' },
    { hrgjual1: '30000' },
  ]);
  dispatch(enterSellPrice(0, 'hrgmargin', 1, 20));
  expect(getState().pembelianReducer.cart.map(({ hrgjual1 }) => hrgjual1)).toEqual(['4040', '4040', '30000']);
});

test('a margin on free goods is one on those that were paid for; without such it makes no price', () => {
  const { dispatch, getState } = makeStore();
  const line = (sodid: number, hrghnappn: string) => ({ obatid: 5, sodid, hrghnappn, hrgjual1: '8900' }) as PurchaseLine;
  dispatch(setPurchase('cart', [line(51, '6000'), line(51, '0'), line(52, '0')]));
  for (const index of [1, 2]) dispatch(enterSellPrice(index, 'hrgmargin', 1, 40));
  expect(getState().pembelianReducer.cart).toMatchObject([
    { hrgjual1: '8400', hrgmargin1: '40' },
    { hrgjual1: '8400', hrgmargin1: '40' },
    { hrgjual1: '8900' },
  ]);
});

test('a price that was changed since the invoice was entered is told, also when a discount was typed beside it', async () => {
  await signInAs(office, 'budi');
  const { dispatch, getState } = makeStore();
  const [item] = await apiPencarian({ ...firstPage, gudid: 1, pemojenis: 'TUNAI', cariItem: 'PCT500' }, 'obatkode_obatnama');
  const { pemHeader, pemDetail } = getState().pembelianReducer;
  const settings = { ...pemDetail.setting_transaksi, stgpbfbulat: 1000 };
  dispatch(setPurchase('pemDetail', { setting_transaksi: settings }));
  dispatch(takeOver({}, toVerify([{ ...newLine(item!, pemHeader, pemDetail, plain), hrgjual1: 1000 }], settings)));
  dispatch(enterSellPrice(0, 'hrgdiskon', 1, 5));
  const found = await pricesNow(getState().pembelianReducer);
  expect(found.told).toEqual([expect.stringMatching(/\n- Harga Jual 1 : 1\.000,00, sekarang [\d.]+,00$/)]);
  // those that the pharmacy has aren't rounded
  const [hrgjual1, hrgjual2, hrgjual3] = [item!.hrgjual1, item!.hrgjual2, item!.hrgjual3].map(String);
  expect(found.cart).toMatchObject([{ hrgjual1, hrgjual2, hrgjual3, hrgdiskon1: '5' }]);
  dispatch(enterSellPrice(0, 'hrgjual', 1, 1100));
  expect((await pricesNow(getState().pembelianReducer)).told).toEqual([]);
});

/** Selling prices lead, none lies below the cost, and all are whole hundreds. */
const setting_transaksi: Settings = { jual_atau_margin: 1, hpp_atau_hnaPpn: 1, margin_minus_atau_tidak: 2, stgpbfbulat: 100 };

test('buying dearer tells which prices rise, and which discount is a loss by then', async () => {
  await signInAs(office, 'budi');
  const { dispatch, getState } = makeStore();
  const [item] = await apiPencarian({ ...firstPage, gudid: 1, pemojenis: 'TUNAI', cariItem: 'VITC500' }, 'obatkode_obatnama');
  const { pemHeader } = getState().pembelianReducer;
  dispatch(setPurchase('pemDetail', { setting_transaksi }));
  dispatch(takeOver({}, toVerify([newLine({ ...item!, hrgbeli: 14_600 }, pemHeader, { setting_transaksi }, plain)], setting_transaksi)));
  expect(await pricesNow(getState().pembelianReducer)).toMatchObject({
    differ: false,
    told: [
      [
        'Vitamin C 500 mg (Strip)',
        '- Harga Jual 2 : 14.000,00 naik menjadi 14.800,00',
        '- Harga Jual 3 : 13.250,00 naik menjadi 14.800,00',
        '- Diskon Harga Jual 1 : dijual 13.230,00, di bawah HPP 14.600,00',
        '- Diskon Harga Jual 2 : dijual 13.320,00, di bawah HPP 14.600,00',
        '- Diskon Harga Jual 3 : dijual 13.320,00, di bawah HPP 14.600,00',
      ].join('\n'),
    ],
  });
});

test('a selling price that a mistyped cost has raised is back once that is corrected, also in a stored purchase', async () => {
  await signInAs(office, 'budi');
  const store = makeStore();
  const { pemHeader } = store.getState().pembelianReducer;
  const cart = () => store.getState().pembelianReducer.cart;
  const books = booksAt(office.world, '101');
  const { sold } = [...books.items.values()].find(({ obatkode }) => obatkode === 'PCT500')!;
  // an outlet that has only two prices
  jest.replaceProperty(sold, 'hrgjual', [sold.hrgjual[0]!, sold.hrgjual[1]!, 0]);
  const [item] = await apiPencarian({ ...firstPage, gudid: 1, pemojenis: 'TUNAI', cariItem: 'PCT500' }, 'obatkode_obatnama');
  const bought = (hrgbeli: number) => newLine({ ...item!, hrgbeli }, pemHeader, { setting_transaksi }, plain);
  const { hrgjual1, hrgjual3 } = bought(2000);
  // a verifier has sent it back: both batches have the price of the dearer one
  const lines = toVerify([bought(20_000), bought(2000)], setting_transaksi).map(lineRecord);
  expect(lines).toMatchObject([{ hrgjual1: '20200' }, { hrgjual1: '20200' }]);
  const kept = papersOf(books, ['purchase'], undefined, ['draft']).find(({ status }) => status === 3)!;
  post(books, { ...kept, more: { purchase: { model: {}, lines: lines as never } } });
  render(
    <Provider store={store}>
      <PendingScreen navigation={{ goBack: () => {} } as never} route={{} as never} />
    </Provider>,
  );
  // a lost answer about a price keeps nobody from his invoice
  office.trouble({ match: 'ubah-satuan', does: 'lost' });
  fireEvent.press(await screen.findByText(kept.no));
  await waitFor(() => expect(cart()).toMatchObject([{ hrgjual1: '20200' }, { hrgjual1: '20200' }]));
  act(() => void store.dispatch(setPurchase('cart', [])));
  fireEvent.press(screen.getByText(kept.no));
  await waitFor(() => expect(cart()).toMatchObject([{ hrgjual1: '20200' }, { hrgjual1 }]));
  expect(setLineField(cart()[0]!, 'hrgbeli', 2000, pemHeader, setting_transaksi)).toMatchObject({ hrgjual1, hrgjual3 });
  screen.unmount();
  jest.restoreAllMocks();
});

test('an item is found wherever it stands in a long invoice', async () => {
  await signInAs(office, 'budi');
  const store = makeStore();
  render(
    <Provider store={store}>
      <VerificationCartScreen navigation={{} as never} route={{} as never} />
    </Provider>,
  );
  await waitFor(() => expect(store.getState().pembelianReducer.pemDetail.data_supplier).toBeDefined(), { timeout: 20_000 });
  const lines = [...Array<string>(40).fill('Paracetamol'), 'Amoxicillin'];
  act(() => {
    store.dispatch(setHeader({ pemofaktur: 'F1' }));
    store.dispatch(
      setPurchase(
        'cart',
        lines.map((obatnama) => ({ obatnama }) as PurchaseLine),
      ),
    );
  });
  fireEvent.changeText(screen.getByPlaceholderText('Cari Kode/Nama Obat'), 'amox');
  expect(screen.getByText('Amoxicillin')).toBeTruthy();
  screen.unmount();
});
