import { useEffect, useState } from 'react';

import { readSession } from '#/core/session/session';

/** Who sells, and for which outlet. */
export const getIdentitas = () => readSession('appid', 'app_jenis', 'kl_id', 'kl_nama', 'reg', 'nama_lengkap', 'uid', 'username', 'domain');

export type Identitas = Awaited<ReturnType<typeof getIdentitas>>;

/** The identity at the moment the screen opened; nothing until it has been read. */
export function useIdentitas(): Identitas | undefined {
  const [identitas, setIdentitas] = useState<Identitas>();
  useEffect(() => {
    void getIdentitas().then(setIdentitas);
  }, []);
  return identitas;
}
