import type { Page } from '@playwright/test';

import type { Office } from '@backoffice/server/office';
import { priceRow, type Unit } from '@backoffice/world/items';
import { booksAt } from '@backoffice/world/outlets';
import { newLine } from '#/sale/cart/lines';

/** Puts items of the main warehouse into the cart at once, as a cashier does one by one: `{ PCT500: 3 }`, or the first so many goods. */
export async function fillCart(page: Page, office: Office, wanted: Record<string, number> | number) {
  const books = booksAt(office.world, '101');
  const all = [...books.items.values()];
  const found =
    typeof wanted === 'number'
      ? all.filter((item) => item.obatjenis !== 'JASA').slice(0, wanted)
      : all.filter((item) => item.obatkode in wanted);
  const cart = found.map((item) => {
    const row = ({ sonama, sodid, soid, sodhasilkonversi, sodurut }: Unit) => ({
      obatid: item.obatid,
      sonama,
      sodid,
      soid,
      sodhasilkonversi,
      sodurut,
    });
    const units = item.units.map(row).sort((one, other) => one.sodurut - other.sodurut);
    const quantity = typeof wanted === 'number' ? 1 : wanted[item.obatkode];
    return newLine(priceRow(books, 1, item), { level: 1, settings: { stgtuslah: 0, stgemba: 0 }, units, quantity });
  });
  await page.evaluate((payload) => ravika.store.dispatch({ type: 'PJ_SET_STATE', payload }), { cart });
}

/** Makes a customer the sale's, as the customer picker does; without a name, nobody. */
export async function chooseCustomer(page: Page, office: Office, name?: string) {
  const customer = [...booksAt(office.world, '101').customers.values()].find((one) => one.pasnama === name);
  const payload = {
    pasid: customer?.pasid ?? '',
    pasnama: customer?.pasnama ?? '',
    pasmember: Boolean(customer?.idravika),
    jenisharga: Number(customer?.pasjenisharga) || 1,
    jenissatuan: Number(customer?.pasjenissatuan) || 1,
  };
  await page.evaluate((detail) => ravika.store.dispatch({ type: 'SET_DETAIL_OBJ', payload: detail }), payload);
}
