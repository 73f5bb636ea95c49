import { useEffect, useState } from 'react';

import { cekCustom } from '#/core/server/customFeatures';

import { getPoliBpjs, type Poli } from './patients/checks';

/** Whether the practice registers its visits with the BPJS, and for which polis. */
export function usePcare(uid: string | undefined, { withPoli = false } = {}) {
  const [hasPcare, setPcare] = useState(false);
  const [listPoli, setPoli] = useState<Poli[]>([]);
  useEffect(() => {
    if (!uid) return;
    const load = async () => {
      const has = await cekCustom(uid, 'pcare');
      setPcare(has);
      if (has && withPoli) setPoli(await getPoliBpjs(uid));
    };
    void load();
  }, [uid, withPoli]);
  return { hasPcare, listPoli };
}
