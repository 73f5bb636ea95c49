import type { Office } from '@backoffice/server/office';
import { booksOf } from '@backoffice/world/outlets';
import { users } from '@backoffice/world/people';

export const rina = ({ world }: Office) => users(world).find(({ username }) => username === 'rina')!;

/** A patient waits for the dentist, and has no other visit on this day. */
export function waiting(office: Office, pasnama = 'Sari Puspita', day = office.world.today): string {
  const { visits, customers } = booksOf(office.world, rina(office));
  const { pasid } = [...customers.values()].find((one) => one.pasnama === pasnama)!;
  const kunid = Math.max(...visits.keys()) + 1;
  for (const one of visits.values()) if (one.pasid === pasid && one.at?.startsWith(day)) visits.delete(one.kunid);
  const kunnomer = `KJ ${kunid}/A`;
  visits.set(kunid, { kunid, kunnomer, at: `${day} 08:00:00`, pasid, dokid: 4, polid: 2, status: 'waiting', note: '' });
  return kunnomer;
}
