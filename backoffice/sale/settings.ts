import { part, type World } from '@backoffice/server/world';
import { tenants } from '@backoffice/world/people';

const promotion = {
  stgmemberdiskonstatus: '1',
  stgmemberdiskonmin1: '50000.00',
  stgmemberdiskon1: '5.00',
  stgmemberdiskontext1: '0.00',
  stgmemberdiskonmin2: '100000.00',
  stgmemberdiskon2: '7.00',
  stgmemberdiskontext2: '0.00',
  stgmemberdiskonmin3: '250000.00',
  stgmemberdiskon3: '10.00',
  stgmemberdiskontext3: '0.00',
  stgmemberdiskonmasaaktif: '1',
  stgmemberdiskontglawal: null,
  stgmemberdiskontglakhir: null,
  stgmemberkuponstatus: '1',
  stgmemberkuponsyarat: '1',
  stgmemberkuponmin: '200000.00',
  stgmemberkuponjumlah: '1',
  stgmemberkupondiskon: '15.00',
  stgmemberkupondiskontext: '50000.00',
  stgmemberkuponmax: '3',
  stgmemberkupontglakhir: null,
  stgmemberpoinstatus: '2',
  stgmemberpoinjenis: '1',
  stgmemberpoinmin: '0.00',
  stgmemberpoinjumlah: '0.00',
};

/** How a tenant sells. Tests change it through the door: office.do('sale-settings', { a: '101', tax: 11 }). */
export type Settings = {
  /** Custom features by number. */
  features: number[];
  /** Percent. */
  tax: number;
  /** Put on every new line. */
  serviceFee: number;
  packagingFee: number;
  promotion: Record<keyof typeof promotion, string | null>;
  qris: { stgqrisaktif: number; qrisMinBelanja: number; qrisMaxBelanja: number };
  /** An order from an online platform waits: the till tells of it. */
  sellingInfo: boolean;
  /** Users who may sell from one warehouse only: user id to warehouse id. */
  ownWarehouse: Record<string, number>;
};

const all = part<Map<string, Settings>>(() => new Map());

export function settingsOf(world: World, affid: string): Settings {
  let found = all(world).get(affid);
  if (!found) {
    found = {
      features: affid === tenants(world).clinic.affid ? [75, 82] : [82],
      tax: 0,
      serviceFee: 0,
      packagingFee: 0,
      promotion,
      qris: { stgqrisaktif: 1, qrisMinBelanja: 1000, qrisMaxBelanja: 10_000_000 },
      sellingInfo: false,
      ownWarehouse: {},
    };
    all(world).set(affid, found);
  }
  return found;
}

export type Notice = { header: string; title: string; message: string };

/** Menus under maintenance, by route name, for everybody. */
export const blockedMenus = part<Map<string, Notice>>(() => new Map());
