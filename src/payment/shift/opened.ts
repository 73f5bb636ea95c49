import { shared } from '#/core/hooks/shared';

/** How many shifts this phone has opened: with each, what waited for one can go on. */
export const openedShifts = shared(0);
