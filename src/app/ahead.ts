import { signedLink } from '#/core/cloud/storage';
import { s3KORAConfig } from '#/core/stage/config';

/* eslint-disable @typescript-eslint/no-require-imports -- a module's code runs when it is first asked for */
const pieces: (() => unknown)[] = [
  () => require('#/core/ui/SearchField').SearchField,
  () => require('#/core/lists/PagedList').PagedList,
  () => require('@shopify/flash-list').FlashList,
  () => require('#/core/ui/Toggle').Toggle,
  () => require('#/sale/phone/SalePhoneScreen').SalePhoneScreen,
  () => require('#/sale/phone/Header').Header,
  () => require('#/sale/phone/Footer').Footer,
  () => require('#/sale/phone/pickers').SalesPicker,
  () => require('#/sale/QrisCodeModal').QrisCodeModal,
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
