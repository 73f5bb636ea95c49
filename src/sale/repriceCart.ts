import { readAmount } from '#/core/format/numbers';
import { changeUnit } from '#/sale/cart';
import { groupHeadTotals, withoutEmptyGroups } from '#/sale/groups';
import { changeLevel, isHead } from '#/sale/lines';
import { fill, msg, unitTaken } from '#/sale/messages';
import type { CartLine, Detail, Id, ItemUnit, PricedItem } from '#/sale/types';

import { constrctInCart } from './cartKeys';

type Repriced = { line?: CartLine; message?: string };

const failed = '[C012] Gagal mengubah Satuan Pelanggan!';

/** The largest unit that the customer buys in. */
function customersUnit(line: CartLine, jenissatuan: number): ItemUnit | undefined {
  try {
    const units: unknown = JSON.parse(line.satuan ?? '[]');
    return Array.isArray(units) ? (units as ItemUnit[]).filter((unit) => readAmount(unit.sodurut) <= jenissatuan).at(-1) : undefined;
  } catch {
    return undefined;
  }
}

/**
 * The cart in the units and at the price level of another customer. A line whose new unit is refused leaves the cart, one
 * whose units aren't known keeps its own; a message names each of them. `priceIn` asks the server for the item in a unit.
 * Drop the result when the customer has changed again meanwhile.
 */
export async function repriceCart(
  cart: readonly CartLine[],
  { jenisharga, jenissatuan }: Pick<Detail, 'jenisharga' | 'jenissatuan'>,
  priceIn: (item: { obatid: Id | null; sodid: Id | null }) => Promise<PricedItem | null | undefined | false>,
): Promise<{ cart: CartLine[]; messages: string[] }> {
  const level = jenisharga || 1;
  const reprice = async (line: CartLine): Promise<Repriced> => {
    if (isHead(line)) return { line };
    const unit = customersUnit(line, jenissatuan || 1);
    if (!unit) return { line: changeLevel(line, level), message: failed };
    if (String(unit.sodid) === String(line.sodid)) return { line: changeLevel(line, level) };
    const priced = await priceIn({ obatid: line.obatid, sodid: unit.sodid });
    if (!priced) return { message: fill(msg.failGetHrg, { satuan: unit.sonama }) };
    const edit = changeUnit(cart, line, priced, { level });
    return edit.kind === 'update' ? { line: edit.line } : { message: edit.kind === 'refuse' ? edit.message : failed };
  };

  const results = await Promise.all(cart.map((line) => reprice(line).catch((): Repriced => ({ message: failed }))));
  const kept: CartLine[] = [];
  const messages: string[] = [];
  const taken = new Set<string>();
  results.forEach(({ line, message }, index) => {
    const old = cart[index]!;
    const key = line && constrctInCart(line);
    const twice = key && key !== constrctInCart(old) && taken.has(key);
    const text = twice ? unitTaken(line.obatnama, line.sonama) : message;
    if (text) messages.push(text.includes(old.obatnama ?? '') ? text : `${old.obatnama}: ${text}`);
    if (!line || !key || twice) return;
    taken.add(key);
    kept.push(line);
  });
  return { cart: groupHeadTotals(withoutEmptyGroups(kept)), messages };
}
