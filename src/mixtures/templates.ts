import type { ApolloClient } from '@apollo/client';

import { readAmount, withoutNoise } from '#/core/format/numbers';
import { empty } from '#/core/format/text';
import type { ResultOf } from '#/core/server/graphql';
import { sessionCount } from '#/core/session/session';
import type { AppDispatch, RootState } from '#/core/store/store';
import { findLine, shortOf } from '#/sale/cart/cart';
import { addToCart } from '#/sale/cart/editCart';
import { newHead } from '#/sale/cart/groups';
import { constrctInCart } from '#/sale/cart/keys';
import { isMixtureHead, type NewLine, newLine, priceLine } from '#/sale/cart/lines';
import { withLoadingPJ } from '#/sale/cart/loading';
import { getDetailRacikan } from '#/sale/cart/prices';
import { lineOf } from '#/sale/cart/rows';
import type { pencarianRacikan } from '#/sale/documents';
import { fill, msg } from '#/sale/messages';
import { getSatuanDataS3 } from '#/sale/settings';
import type { CartLine, PriceLevel } from '#/sale/types';

export type TemplateAnswer = ResultOf<typeof pencarianRacikan>;
/** A mixture that the outlet makes often. */
export type Template = NonNullable<NonNullable<NonNullable<TemplateAnswer['TransPencarianRacikan']>['obat']>[number]>;
type Part = Exclude<Awaited<ReturnType<typeof getDetailRacikan>>, false>[number];

/** The head of the template's mixture: in that prescription, or outside any. */
export const mixtureOf = (cart: readonly CartLine[], { obatid }: Template, prescription: CartLine | null) =>
  cart.find(
    (line) =>
      isMixtureHead(line) &&
      String(line.obatid) === String(obatid) &&
      (prescription ? line.flaxR === prescription.flaxR : !line.flaxR.includes('resep')),
  );

/** Rows that are one item in one unit make one line: two would be one in the cart, and charged as two. */
export function partsOf(rows: readonly Part[]): Part[] {
  const parts = new Map<string, Part>();
  for (const row of rows) {
    const key = constrctInCart(row);
    const before = parts.get(key);
    const sum = (one: Part) => withoutNoise(readAmount(quantityOf(one)) + readAmount(quantityOf(row)));
    parts.set(key, before ? { ...before, jumlah: sum(before) } : row);
  }
  return [...parts.values()];
}

const quantityOf = ({ jumlah }: Part) => (empty(jumlah) ? '1' : String(jumlah));

/** A part has the template's quantity and price level, with the discount of the first level. */
function partLine(part: Part, { head, ...more }: Pick<NewLine, 'settings' | 'units'> & { head: CartLine }): CartLine {
  const level = (Number(part.orharga) || 1) as PriceLevel;
  const discount = readAmount(part.hrgdiskon1);
  return priceLine({ ...newLine(part, { ...more, head, level }), pjjumlah: quantityOf(part), poin: head.poin }, { discount });
}

type TemplateOutcome = { kind: 'added'; head: CartLine } | { kind: 'refused' | 'failed'; message: string };

type Wish = {
  client: ApolloClient;
  template: Template;
  prescription: CartLine | null;
  /** Whether the one who asked is still there, once its parts have been looked up. */
  wanted: () => boolean;
};

/** Puts a template into the cart as a mixture of its own: all of it, or nothing. */
export const addTemplate =
  ({ client, template, prescription, wanted }: Wish) =>
  (dispatch: AppDispatch, getState: () => RootState): Promise<TemplateOutcome> =>
    dispatch(
      withLoadingPJ(async () => {
        const session = sessionCount();
        const sale = () => getState().transaksipenjualanReducer;
        const failed: TemplateOutcome = { kind: 'failed', message: fill(msg.failAdd, template) };
        const { gudang, listCustom } = sale();
        const rows = await getDetailRacikan({ client, obatid: template.obatid ?? '', gudid: gudang.gudid, listCustom });
        if (!rows || !rows.length) return failed;
        const parts = partsOf(rows);
        const units = await Promise.all(parts.map(({ obatid }) => getSatuanDataS3({ client, obatid: obatid ?? '' })));
        if (session !== sessionCount() || !wanted()) return failed;
        const { cart, stgApp: settings } = sale();
        const head = newHead(cart, 'racikan', { prescription, template });
        const lines = parts.map((part, at) => partLine(part, { head, settings, units: units[at] ?? false }));
        // their stock is the latest, so it is theirs that counts
        if (shortOf([head, ...lines, ...cart], head, 1)) return { kind: 'refused', message: fill(msg.overStok, template) };
        const missing = prescription && findLine(cart, prescription) < 0 ? [prescription] : [];
        dispatch(addToCart([...missing, head, ...lines]));
        return { kind: 'added', head: lineOf(getState(), constrctInCart(head)) ?? head };
      }),
    );
