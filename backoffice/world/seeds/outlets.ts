export type Outlet = {
  /** Sales of an ordinary day: at the till, online, visits of a doctor. */
  till: number;
  online: number;
  visits: number;
  /** How many units a line holds: a wholesaler sells by the hundred. */
  amount: number;
  /** The share of sales to a customer with a name that are paid later. */
  credit: number;
  /** How much of the catalogue it keeps. */
  items: number;
  rent: number;
  owner: number;
  cashiers: number[];
  /** The owner has a shift open, with nothing sold yet. */
  open?: boolean;
  /** Sells to outlets, not to people. */
  wholesale?: boolean;
};

export const outlets = {
  pharmacy: {
    till: 25,
    online: 2,
    visits: 0,
    amount: 1,
    credit: 0.14,
    items: 2500,
    rent: 2_500_000,
    owner: 1,
    cashiers: [105, 106, 107],
    open: true,
  },
  branch: { till: 12, online: 1, visits: 0, amount: 1, credit: 0.09, items: 900, rent: 800_000, owner: 1, cashiers: [108, 109, 110] },
  clinic: { till: 6, online: 0, visits: 12, amount: 1, credit: 0.05, items: 600, rent: 9_500_000, owner: 4, cashiers: [5] },
  wholesaler: {
    till: 8,
    online: 1,
    visits: 0,
    amount: 60,
    credit: 0.7,
    items: 2500,
    rent: 25_000_000,
    owner: 6,
    cashiers: [7],
    wholesale: true,
  },
  doctor: { till: 0, online: 0, visits: 7, amount: 1, credit: 0, items: 60, rent: 1_200_000, owner: 8, cashiers: [8] },
} satisfies Record<string, Outlet>;
