import { withoutNoise } from '#/core/format/numbers';

type Switches = { tikroOn: boolean; dompiOn: boolean };
type Balances = { tikro: number; dompi: number };

/** How a bill is shared out: the coins pay first, then the wallet. A coin is a rupiah. */
export function calculateTotal(total: number, { tikro, dompi }: Balances, { tikroOn, dompiOn }: Switches) {
  const tikroTerpakai = tikroOn ? Math.min(tikro, total) : 0;
  const dompiTerpakai = dompiOn ? Math.min(dompi, total - tikroTerpakai) : 0;
  return {
    tagihan: withoutNoise(total - tikroTerpakai - dompiTerpakai),
    tikroTerpakai,
    dompiTerpakai,
    tikroUsed: tikroTerpakai > 0,
    dompiUsed: dompiTerpakai > 0,
  };
}
