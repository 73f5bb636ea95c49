import type { Numeric } from '#/core/server/answer';

/** The kinds of outlet, as `app_jenis` and `appjenis` number them. */
const kinds = {
  pharmacy: 1,
  /** Its name and picture are kept under `apt_nama` and `apt_logo`. */
  clinic: 2,
  clinicWithPharmacy: 3,
  /** Buys for cash only, and holds no consigned goods. */
  drugstore: 11,
  wholesaler: 12,
};

export type OutletKind = keyof typeof kinds;

/** isOutlet(app_jenis, 'pharmacy', 'clinicWithPharmacy') */
export const isOutlet = (app_jenis: Numeric | null | undefined, ...wanted: OutletKind[]): boolean =>
  wanted.some((kind) => kinds[kind] === Number(app_jenis));

type Outlet = Partial<Record<'app_jenis' | 'apt_nama' | 'apt_logo' | 'kl_nama' | 'kl_logo', Numeric | null>>;

/** The outlet of a session or a saved account, as people know it. */
export const outletOf = ({ app_jenis, apt_nama, apt_logo, kl_nama, kl_logo }: Outlet) => {
  const [name, logo] = isOutlet(app_jenis, 'clinic') ? [apt_nama, apt_logo] : [kl_nama, kl_logo];
  return { name: String(name ?? ''), logo: String(logo ?? '') };
};
