import { FlashList } from '@shopify/flash-list';

import { signedLink } from '#/core/cloud/storage';
import { PagedList } from '#/core/lists/PagedList';
import { s3KORAConfig } from '#/core/stage/config';
import { SearchField } from '#/core/ui/form/SearchField';
import { Toggle } from '#/core/ui/form/Toggle';
import { Footer } from '#/sale/phone/Footer';
import { Header } from '#/sale/phone/Header';
import { SalesPicker } from '#/sale/phone/pickers';
import { SalePhoneScreen } from '#/sale/phone/SalePhoneScreen';

// a module runs when something of it is first named, here as anywhere
const keys = () => signedLink(s3KORAConfig().config, '').catch((error: Error) => console.log('storage:', error.message));
const lists = () => [PagedList, FlashList, SearchField, Toggle];
const till = [() => SalePhoneScreen, () => Header, () => Footer, () => SalesPicker];

// older browsers don't tell when they are idle
const whenIdle: (run: () => void) => unknown = globalThis.requestIdleCallback ?? setTimeout;

/**
 * What the first screens would wait for, done while the user only looks at the home: the keys to stored files, and the code of
 * what most screens and the till are made of. One step at a time, so that no tap waits.
 */
export function prepare(sells: boolean): () => void {
  let ended = false;
  const steps = [lists, keys, ...(sells ? till : [])];
  const go = () => {
    if (ended) return;
    void steps.shift()?.();
    if (steps.length) whenIdle(go);
  };
  whenIdle(go);
  return () => {
    ended = true;
  };
}
