import type { Numeric } from '#/core/server/answer';
import { isOutlet } from '#/core/session/outlet';
import type { Rights } from '#/core/session/rights';
import { getRavika } from '#/core/stage/config';

/** An order as both sides have it in their lists. */
export type OrderRow = {
  popid: Numeric;
  popno: string;
  poptanggal: string;
  popstatus: Numeric;
  popjenis?: string | null;
  appid_pbf?: string | null;
  appid_pel?: string | null;
  pbf_nama?: string | null;
  pbf_logo?: string | null;
  pel_nama?: string | null;
  pel_logo?: string | null;
  pel_alamat?: string | null;
  pel_kota?: string | null;
  pel_tlp?: string | null;
  nama_lengkap?: string | null;
};

/** Who buys from wholesalers; anyone else sells. */
export const isBuyer = (app_jenis: Numeric): boolean => isOutlet(app_jenis, 'pharmacy', 'clinicWithPharmacy');

const logoOf = (file: string | null | undefined): string => `${getRavika()}foto/${file || 'IdentityDefault.jpg'}`;

/** The other side of an order, as it is known to one's own. */
export const partnerOf = (order: OrderRow, app_jenis: Numeric) =>
  isBuyer(app_jenis)
    ? { name: order.pbf_nama ?? '', logo: logoOf(order.pbf_logo) }
    : { name: order.pel_nama ?? '', logo: logoOf(order.pel_logo) };

/** The orders and their chats are open to the same people. */
export const seesOrders = ({ hasUrl }: Rights, group: string): boolean =>
  hasUrl('/pbf-lap-pesanan-obat', '/pbf-lap-pesanan-online') || group === '0';
export const noAccess = 'Anda tidak memiliki akses menu ini!';

/** What the button of an order's chat says. */
export const askPartner = (buyer: boolean): string => (buyer ? 'Tanya PBF' : 'Tanya Pelanggan');
