import { readSession } from '#/core/session/session';
import { useSession } from '#/core/session/useSession';

const keys = ['appid', 'app_jenis', 'kl_id', 'kl_nama', 'reg', 'nama_lengkap', 'uid', 'username', 'domain'] as const;

/** Who sells, and for which outlet. */
export const getIdentitas = () => readSession(...keys);

export type Identitas = Awaited<ReturnType<typeof getIdentitas>>;

export const useIdentitas = (): Identitas | undefined => useSession(...keys);
