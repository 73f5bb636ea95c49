import { useMemo } from 'react';

import { type Rights, rightsOf } from '#/core/session/rights';
import { useSession } from '#/core/session/useSession';

const keys = ['appid', 'reg', 'app_jenis', 'gr_id', 'kl_id', 'lvl', 'domain', 'aksesMenu', 'aksesMenuHead'] as const;

export type User = Record<(typeof keys)[number], string> & { rights: Rights };

/** Who is signed in, as the home was opened; nothing until that is read. */
export function useUser(): User | undefined {
  const session = useSession(...keys);
  return useMemo(() => session && { ...session, rights: rightsOf(session) }, [session]);
}
