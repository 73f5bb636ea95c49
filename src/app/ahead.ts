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

/** A module runs when something of it is first named, here as anywhere. */
const pieces: (() => unknown)[] = [
  () => SearchField,
  () => PagedList,
  () => FlashList,
  () => Toggle,
  () => SalePhoneScreen,
  () => Header,
  () => Footer,
  () => SalesPicker,
];

// older browsers don't tell when they are idle
const whenIdle: (run: () => void) => unknown = globalThis.requestIdleCallback ?? setTimeout;

/**
 * What the first screens would wait for, done while the user only looks at the home: the keys to stored files, and the code of
 * what most screens and the till are made of. One piece at a time, so that no tap waits.
 */
export function prepare(): () => void {
  let ended = false;
  const steps = [() => signedLink(s3KORAConfig().config, '').catch((error: Error) => console.log('storage:', error.message)), ...pieces];
  const go = () => {
    if (ended) return;
    steps.shift()?.();
    if (steps.length) whenIdle(go);
  };
  whenIdle(go);
  return () => {
    ended = true;
  };
}
