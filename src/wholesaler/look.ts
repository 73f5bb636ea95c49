import type { Numeric } from '#/core/server/answer';
import { look } from '#/core/ui/look';

/** An order's status stands on a light ground of its colour. */
export function statusColours(popstatus: Numeric) {
  const status = Number(popstatus);
  if (status === 3 || status === 5) return { text: look.danger, ground: `${look.danger}18` };
  return status === 8 ? { text: '#1B6B2D', ground: '#40A84618' } : { text: look.deep, ground: `${look.brand}18` };
}
