import { orderOf } from '@backoffice/online-store/orders';
import type { Office } from '@backoffice/server/office';
import { booksAt } from '@backoffice/world/outlets';

export const statusOf = (office: Office, no = 'PSR-1') => orderOf(booksAt(office.world, '101'), no).status;

/** A service that the clinic's doctors give. */
export const services = (office: Office) =>
  [...booksAt(office.world, '102').items.values()].find(({ katonama }) => katonama === 'Pemeriksaan')!.obatid;
