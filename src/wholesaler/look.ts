import { pbfStatus } from '#/core/format/orderStatus';
import type { Numeric } from '#/core/server/answer';
import { look } from '#/core/ui/look';

/** An order's status stands on a light ground of its colour. */
export function statusColours(popstatus: Numeric) {
  const status = Number(popstatus);
  if (status === pbfStatus.refused || status === pbfStatus.cancelled) return { text: look.danger, ground: `${look.danger}18` };
  return status === pbfStatus.finished ? { text: '#1B6B2D', ground: '#40A84618' } : { text: look.deep, ground: `${look.brand}18` };
}
