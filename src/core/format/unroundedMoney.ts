import { formatMoney } from '#/core/format/numbers';

/** Money written as it is, without rounding to two decimals first: 0.499 gives "0", where `#/core/format/money` gives "1". */
export const toCurrency = (value: unknown, decimals = 0): string => formatMoney(value, decimals);
