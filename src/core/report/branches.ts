import { isOutlet, type OutletKind } from '#/core/session/outlet';

/** A branch of the tenant, as the server's mutation `listCabang` and the file "listCabang.json" give it. */
export type Branch = {
  cbid: string;
  /** The tenant id of the parent outlet. */
  appidinduk: string;
  /** The branch's own tenant id. */
  appidcabang: string;
  cbstatus: string;
  domain: string;
  /** The branch's database code. */
  reg: string;
  /** The branch's kind of outlet. */
  appjenis: string | number;
  nama: string;
};

type Report = { url?: string; mn_app_jenis?: number | string; menumini: string };

/** Whether the user's short menu holds the report. An unreadable menu holds nothing. */
function isMiniMenu(url: string, menumini: string): boolean {
  try {
    return (JSON.parse(menumini) as { mn_url?: string }[]).some((entry) => entry.mn_url === url);
  } catch {
    return false;
  }
}

/** A report for pharmacies (1) isn't one for clinics (2), nor the other way round. */
const notFor: Record<string, OutletKind[]> = { 1: ['clinic'], 2: ['pharmacy'] };

/** The branches that a report may be shown for. */
export function branchesFor(branches: Branch[], { url, mn_app_jenis, menumini }: Report): Branch[] {
  const hidden = [...(notFor[String(mn_app_jenis)] ?? [])];
  if (url && !isMiniMenu(url, menumini)) hidden.push('drugstore');
  return branches.filter(({ appjenis }) => !isOutlet(appjenis, ...hidden));
}
