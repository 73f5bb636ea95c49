import { BadRequest } from '@backoffice/server/contract';
import { part, type World } from '@backoffice/server/world';

import { practiceTenant } from '../../stages/local.json';

/** An outlet, a wholesaler or the tenant of private practices. */
export type Tenant = {
  affid: string;
  domain: string;
  name: string;
  /** 1 pharmacy, 3 clinic with a pharmacy, 12 wholesaler; private doctors share one tenant. */
  app_jenis: string;
  app_reg: string;
  kl_id: string;
  /** A branch: the tenant id of its head office. */
  head?: string;
};

export type User = {
  id: string;
  tenant: Tenant;
  username: string;
  password: string;
  name: string;
  email: string;
  /** User group: 1 owner, 2 administrator, others limited. */
  gr_id: string;
  active: boolean;
  tanggal_reset: string;
  /** Who is a doctor: the id among the outlet's doctors (0 in a private practice), registration number and specialty. */
  doctor?: { dokid: number; nostr: string; specialty: string };
};

export const tenants = part<Record<'pharmacy' | 'branch' | 'clinic' | 'wholesaler' | 'doctor', Tenant>>(() => ({
  pharmacy: { affid: '101', domain: 'sehat', name: 'Apotek Sehat Sentosa', app_jenis: '1', app_reg: '1', kl_id: '11' },
  branch: { affid: '111', domain: 'sehat2', name: 'Apotek Sehat Godean', app_jenis: '1', app_reg: '1', kl_id: '15', head: '101' },
  clinic: { affid: '102', domain: 'melati', name: 'Klinik Melati', app_jenis: '3', app_reg: '1', kl_id: '12' },
  wholesaler: { affid: '103', domain: 'pbfnusa', name: 'PBF Nusa Farma', app_jenis: '12', app_reg: '2', kl_id: '13' },
  doctor: { affid: practiceTenant, domain: 'dokter', name: 'Praktik Mandiri', app_jenis: '13', app_reg: '1', kl_id: '14' },
}));

/** The rest of the pharmacy's staff, who work there in three shifts: group and name. */
const staff = `
2 Wahyu Nugroho, 3 Lestari Handayani, 3 Fajar Hidayat, 3 Maya Kusuma, 4 Rizky Ramadhan, 4 Putri Maharani, 4 Eko Prasetyo, 4 Indah Permata,
4 Yusuf Maulana, 4 Wulan Sari, 5 Bayu Saputra, 5 Nur Azizah, 5 Dian Pertiwi, 5 Hadi Gunawan, 5 Ayu Anggraini, 5 Rudi Hartono, 5 Sri Mulyani,
5 Tono Suryadi, 5 Fitri Rahmawati, 5 Galih Pratama, 5 Ratih Purnama, 5 Imam Syafii, 5 Tuti Suharti, 5 Arif Setiawan, 5 Yanti Oktaviani`;

export const users = part<User[]>((world) => {
  const { pharmacy, clinic, wholesaler, doctor } = tenants(world);
  const user = (id: string, tenant: Tenant, username: string, name: string, gr_id: string, active = true): User => ({
    id,
    tenant,
    username,
    name,
    gr_id,
    active,
    password: 'rahasia',
    email: `${username}@${tenant.domain}.test`,
    tanggal_reset: '',
  });
  return [
    user('1', pharmacy, 'budi', 'Budi Santoso', '1'),
    user('2', pharmacy, 'siti', 'Siti Aminah', '5'),
    user('3', pharmacy, 'joko', 'Joko Susilo', '5', false),
    user('4', clinic, 'rina', 'Rina Wulandari', '1'),
    user('5', clinic, 'agus', 'Agus Salim', '5'),
    user('6', wholesaler, 'hendra', 'Hendra Wijaya', '1'),
    user('7', wholesaler, 'dewi', 'Dewi Lestari', '5'),
    {
      ...user('10', clinic, 'drgmaya', 'drg. Maya Anggraeni', '3'),
      doctor: { dokid: 1, nostr: '33.2.1.401.4.21.114401', specialty: 'Gigi' },
    },
    { ...user('8', doctor, 'drratna', 'dr. Ratna Sari', '1'), doctor: { dokid: 0, nostr: '31.1.1.100.3.20.087765', specialty: 'Anak' } },
    { ...user('9', doctor, 'drandi', 'dr. Andi Pratama', '5'), doctor: { dokid: 0, nostr: '31.1.1.100.3.23.190021', specialty: '' } },
    ...staff.split(',').map((text, at) => {
      const [group = '', name = ''] = text.trim().split(/ (.*)/);
      return user(String(at + 101), pharmacy, name.replace(' ', '.').toLowerCase(), name, group);
    }),
  ];
});

/** Refuses a request for another tenant than the caller's own. */
export function ownTenant({ tenant }: User, { affid, reg }: { affid: string; reg?: string }): Tenant {
  if (affid !== tenant.affid) throw new BadRequest(`tenant "${affid}" is not the one that is signed in`);
  if (reg !== undefined && reg !== tenant.app_reg)
    throw new BadRequest(`tenant "${affid}" is in database "${tenant.app_reg}", not "${reg}"`);
  return tenant;
}

/** The user of a form post, which carries no token: tenant, database and user id have to fit. */
export function postedBy(world: World, { a, reg, uid }: { a: string; reg: string; uid: string }): User {
  const user = users(world).find(({ id, tenant }) => id === uid && tenant.affid === a);
  if (!user) throw new BadRequest(`tenant "${a}" has no user "${uid}"`);
  ownTenant(user, { affid: a, reg });
  return user;
}
