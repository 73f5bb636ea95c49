import { realtime } from '@backoffice/cloud/realtime';
import { type Feature, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';
import { users } from '@backoffice/world/people';

/** What waits for a tenant to look at it. */
type Waiting = { notif_chat: number; notif_order: number; 'Chat PBF': number; 'Order PBF': number };

const nothing: Waiting = { notif_chat: 0, notif_order: 0, 'Chat PBF': 0, 'Order PBF': 0 };

const waiting = part<Map<string, Waiting>>(() => new Map());

/** Doctors whose practice is known to SatuSehat, by user id. */
const organizations = part<Map<string, string>>(() => new Map([['8', '10080055']]));

export default {
  routes: {
    'POST main/notification/notif-chat-dan-order-pasro': ({ body, world, office }) => {
      need(body, { a: 'filled' });
      const { notif_chat, notif_order } = waiting(world).get(body.a) ?? nothing;
      // as long as its phones are called to one
      const hasOrder = realtime(office).get(`tra_penjualan_pasro/${body.a}`) !== null;
      return { notif_chat, notif_order: hasOrder ? 1 : notif_order };
    },
    'POST sales/notification/set-notifpbf': ({ body, world }) => {
      need(body, { a: 'filled', reg: 'filled', app_jenis: 'number' });
      const { 'Chat PBF': chat, 'Order PBF': order } = waiting(world).get(body.a) ?? nothing;
      return { 'Chat PBF': chat, 'Order PBF': order };
    },
    /** A new message to a tenant, or its chat was opened. */
    'POST sales/notification/set-notif-chatpbf': ({ body, world }) => {
      need(body, { a: 'filled', reg: 'filled', app_jenis: 'number', aktif: 'number' });
      waiting(world).set(body.a, { ...nothing, ...waiting(world).get(body.a), 'Chat PBF': Number(body.aktif) });
      return { status: 1 };
    },
    'POST satusehat/prd-satusehat/get-organization-id': ({ body, world }) => {
      need(body, { 'show-error-log': 'filled', kl_id: 'number', a: 'filled', reg: 'filled' });
      const doctor = users(world).some(({ id, tenant }) => id === body.kl_id && tenant.affid === body.a);
      const organization = doctor && organizations(world).get(body.kl_id);
      return organization ? { status: 1, data: { organization_id: organization } } : { status: 0, message: 'Organisasi belum terdaftar' };
    },
  },
  door: {
    /** something-waits { a: '101', notif_order: 1 } */
    'something-waits': ({ a, ...news }: Partial<Waiting> & { a: string }, { world }) =>
      void waiting(world).set(a, { ...nothing, ...waiting(world).get(a), ...news }),
  },
} satisfies Feature;
