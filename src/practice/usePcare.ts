import { useEffect, useState } from 'react';

import { cekCustom } from '#/core/server/customFeatures';

import { getPoliBpjs, type Poli } from './patients/checks';

/** Whether the practice registers its visits with the BPJS, and for which polis. Nothing until the server tells: it is asked again. */
export function usePcare(uid: string | undefined, { withPoli = false } = {}) {
  const [hasPcare, setPcare] = useState<boolean>();
  const [listPoli, setPoli] = useState<Poli[]>([]);
  useEffect(() => {
    if (!uid) return undefined;
    let timer: ReturnType<typeof setTimeout> | undefined;
    let open = true;
    const load = async () => {
      const has = await cekCustom(uid, 'pcare');
      if (!open) return;
      setPcare(has);
      if (has === undefined) timer = setTimeout(() => void load(), 10_000);
      if (has && withPoli) setPoli(await getPoliBpjs(uid));
    };
    void load();
    return () => {
      open = false;
      clearTimeout(timer);
    };
  }, [uid, withPoli]);
  return { hasPcare, listPoli };
}
