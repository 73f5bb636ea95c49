import { useLoaded } from '#/core/hooks/useLoaded';
import { cekCustom } from '#/core/server/customFeatures';

import { getPoliBpjs } from './patients/checks';

/** The server is asked again until it tells. */
export const again = 10_000;

/** Whether the practice registers its visits with the BPJS, and for which polis; nothing until the server tells. */
export function usePcare(uid: string | undefined, { withPoli = false } = {}) {
  const hasPcare = useLoaded(uid, (id) => cekCustom(id, 'pcare'), again);
  const listPoli = useLoaded(hasPcare && withPoli && uid, getPoliBpjs, again);
  return { hasPcare, listPoli };
}
