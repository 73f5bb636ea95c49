import type { AppDispatch } from '#/core/store/store';
import { setState } from '#/sale/state';

let running = 0;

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
      if (running === 0) dispatch(setState({ loadingPJ: false }));
    }
  };
