import { useApolloClient } from '@apollo/client/react';
import { useCallback, useRef } from 'react';
import { useStore } from 'react-redux';

import { useAction } from '#/core/hooks/useAction';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import type { Navigation } from '#/core/navigation/types';
import { useAppDispatch } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { warnAndWait } from '#/core/ui/dialog/scanning';
import type { Alerts } from '#/core/ui/dialog/useAlerts';
import { finishTyping } from '#/core/ui/form/typing';
import { snackWarning } from '#/core/ui/toast';
import { shortOf, stepQuantity } from '#/sale/cart/cart';
import { editCart } from '#/sale/cart/editCart';
import { cartSettled } from '#/sale/cart/loading';
import { fill, msg } from '#/sale/messages';
import type { CartLine } from '#/sale/types';

import { addTemplate, mixtureOf, type Template } from './templates';

type Taken = { head: CartLine; added: boolean };

type Props = {
  navigation: Navigation;
  /** The head of the prescription that the mixtures go into. */
  prescription: CartLine | null;
  isNew: boolean;
  warn: Alerts['warn'];
};

/** What the cashier can do with a template that was found. */
export function useTemplates({ navigation, prescription, isNew, warn }: Props) {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const isOpen = useIsOpen();
  const cart = useCallback(() => store.getState().transaksipenjualanReducer.cart, [store]);

  /** What was in the cart before isn't new: leaving its editor must not remove it. */
  const open = useCallback(
    (item: CartLine, added = false) =>
      navigation.replace('menuDetailRacikan', { item, isNew: isNew && added, ...(prescription && { head: prescription }) }),
    [navigation, isNew, prescription],
  );
  /** One more of it. Gives its head, when there was enough of everything; a refusal has been read by then. */
  const more = async (template: Template): Promise<Taken | undefined> => {
    // what is added would otherwise take another screen's place
    const wanted = () => isOpen() && navigation.isFocused();
    await cartSettled();
    if (!wanted()) return undefined;
    const head = mixtureOf(cart(), template, prescription);
    if (head) {
      const short = shortOf(cart(), head, Number(head.pjjumlah) + 1);
      if (short) await warnAndWait(warn, fill(msg.overStok, short));
      else dispatch(editCart(head, stepQuantity(cart(), head, 1)));
      return short ? undefined : { head: mixtureOf(cart(), template, prescription) ?? head, added: false };
    }
    const outcome = await dispatch(addTemplate({ client, template, prescription, wanted }));
    if (outcome.kind === 'failed') snackWarning(outcome.message);
    if (outcome.kind === 'refused') await warnAndWait(warn, outcome.message);
    return outcome.kind === 'added' ? { head: outcome.head, added: true } : undefined;
  };

  const [take] = useAction(async (template: Template) => {
    if (!finishTyping()) return;
    const taken = await more(template);
    if (taken?.added) open(taken.head, true);
  });
  const less = useCallback((head: CartLine) => void dispatch(editCart(head, stepQuantity(cart(), head, -1))), [dispatch, cart]);

  /** The mixture that was last taken by its code. */
  const last = useRef<Taken>(undefined);
  return {
    open,
    take,
    less,
    /** A code names the template: its editor opens once no further code waits. */
    takeByCode: async (template: Template) => {
      last.current = (await more(template)) ?? last.current;
    },
    openLast: () => {
      const taken = last.current;
      last.current = undefined;
      if (taken && isOpen() && navigation.isFocused()) open(taken.head, taken.added);
    },
  };
}
