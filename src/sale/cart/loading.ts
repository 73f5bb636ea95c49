import type { AppDispatch } from '#/core/store/store';
import { setState } from '#/sale/state';

let running = 0;
let takenBack = 0;
const waiting: (() => void)[] = [];

/** Resolves once nothing is changing the cart any more. */
export const cartSettled = () => (running ? new Promise<void>((done) => waiting.push(done)) : Promise.resolve());

/** The changes of a group's cart have been thrown away: what is still being looked up for them must not come after all. */
export const dropLookups = () => void (takenBack += 1);

/** Asked before a lookup, it says afterwards whether its answer may still go into the group's cart. */
export function lookupWanted(): () => boolean {
  const before = takenBack;
  return () => before === takenBack;
}

/**
 * Holds up the till while the cart is being changed: `loadingPJ` stands until the last of these tasks has ended.
 *
 *   const priced = await dispatch(withLoadingPJ(() => getHargaSatuan(...)));
 */
export const withLoadingPJ =
  <T>(task: () => Promise<T>) =>
  async (dispatch: AppDispatch): Promise<T> => {
    running += 1;
    dispatch(setState({ loadingPJ: true }));
    try {
      return await task();
    } finally {
      running -= 1;
      if (running === 0) {
        dispatch(setState({ loadingPJ: false }));
        for (const go of waiting.splice(0)) go();
      }
    }
  };
