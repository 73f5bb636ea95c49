import type { Dispatch, UnknownAction } from '@reduxjs/toolkit';

import { sessionCount } from '#/core/session/session';

/**
 * Asks for something and stores it, unless another account has signed in meanwhile: its store must not hold the
 * answers of the former one. Rejects as `ask` does.
 */
export const inSession =
  <T>(ask: () => Promise<T>, act: (answer: T) => UnknownAction | undefined) =>
  async (dispatch: Dispatch): Promise<T> => {
    const asked = sessionCount();
    const answer = await ask();
    const action = asked === sessionCount() ? act(answer) : undefined;
    if (action) dispatch(action);
    return answer;
  };
