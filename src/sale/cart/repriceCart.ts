import { readAmount } from '#/core/format/numbers';
import { fill, msg } from '#/sale/messages';
import type { CartLine, Detail, Id, ItemUnit, PricedItem } from '#/sale/types';

import { changeUnit } from './cart';
import { groupHeadTotals, withoutEmptyGroups } from './groups';
import { changeLevel, isHead, isInMixture, isService } from './lines';
import { unitsOf } from './unitsOf';

/** What becomes of a line, when those before it have changed already. */
type Repriced = (now: readonly CartLine[]) => { line?: CartLine; message?: string };

const failed = '[C012] Gagal mengubah Satuan Pelanggan!';

type Levels = Pick<Detail, 'jenisharga' | 'jenissatuan'>;

/** The largest unit that the customer buys in. */
const customersUnit = (line: CartLine, jenissatuan: number): ItemUnit | undefined =>
  unitsOf(line)
    .filter((unit) => readAmount(unit.sodurut) <= jenissatuan)
    .at(-1);

/**
 * The cart at the price level and in the units of another customer. A unit that the cashier has chosen, one that wasn't the `former`
 * customer's own, stays: ten tablets don't become ten strips. A line leaves the cart only when the server has no price for its new unit
 * (`priceIn` gives nothing); one that can't change its unit keeps its own. A message names each of them. Gives nothing when a price
 * couldn't be asked for (`priceIn` gives false): then the cart stays the former customer's.
 */
export async function repriceCart(
  cart: readonly CartLine[],
  { jenisharga, jenissatuan }: Levels,
  priceIn: (item: { obatid: Id | null; sodid: Id | null }) => Promise<PricedItem | null | undefined | false>,
  former: Pick<Levels, 'jenissatuan'> = { jenissatuan: 1 },
): Promise<{ cart: CartLine[]; messages: string[] } | undefined> {
  const level = jenisharga || 1;
  const reprice = async (line: CartLine): Promise<Repriced | false> => {
    if (isHead(line)) return () => ({ line });
    const sameUnit = changeLevel(line, level);
    const own = customersUnit(line, former.jenissatuan || 1);
    const isChosen = own && String(own.sodid) !== String(line.sodid);
    // a mixture is made of so much of each part, whoever buys it
    if (isChosen || jenissatuan === former.jenissatuan || isInMixture(line)) return () => ({ line: sameUnit });
    const unit = customersUnit(line, jenissatuan || 1);
    // services often have no units to choose from
    if (!unit) return () => ({ line: sameUnit, message: isService(line) ? undefined : failed });
    if (String(unit.sodid) === String(line.sodid)) return () => ({ line: sameUnit });
    const priced = await priceIn({ obatid: line.obatid, sodid: unit.sodid });
    if (priced === false) return false;
    if (!priced) return () => ({ message: fill(msg.failGetHrg, { satuan: unit.sonama }) });
    return (now) => {
      const edit = changeUnit(now, line, priced, { level });
      return edit.kind === 'update' ? { line: edit.line } : { line: sameUnit, message: edit.kind === 'refuse' ? edit.message : failed };
    };
  };

  const results = await Promise.all(cart.map(reprice));
  const kept: CartLine[] = [];
  const messages: string[] = [];
  for (const [index, result] of results.entries()) {
    if (!result) return undefined;
    const { obatnama } = cart[index]!;
    const { line, message } = result([...kept, ...cart.slice(index)]);
    if (message) messages.push(message.includes(obatnama ?? '') ? message : `${obatnama}: ${message}`);
    if (line) kept.push(line);
  }
  return { cart: groupHeadTotals(withoutEmptyGroups(kept)), messages };
}
