import { BadRequest, type Feature, Reply } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';

type Stop = { at: string; note: string; city: string };

const stops = (day: string): Stop[] => [
  { at: `${day} 09:12`, note: 'Paket diterima di agen', city: 'BANDUNG' },
  { at: `${day} 13:40`, note: 'Paket diberangkatkan ke kota tujuan', city: 'BANDUNG' },
];

/** What couriers know of their parcels, by waybill or booking. */
const parcels = part<Map<string, Stop[]>>(
  (world) => new Map(['JNE0012345678', 'JP9988776655', 'BTS-1001'].map((number) => [number, stops(world.today)])),
);

const key = 'development';

/** Services that follow parcels: one by waybills, one that books couriers itself. */
export const couriers = {
  routes: {
    'POST rajaongkir/waybill': ({ body, world }) => {
      const refused = (description: string) => new Reply(400, { rajaongkir: { status: { code: 400, description } } });
      if (body.key !== key) return refused('Invalid key. API key tidak ditemukan di database.');
      if (!/^[a-z]+$/.test(body.courier)) return refused(`Bad request. Kurir "${body.courier}" tidak dikenal.`);
      const way = parcels(world).get(body.waybill);
      if (!way) return refused('Invalid waybill. Resi yang Anda masukkan salah atau belum terdaftar.');
      const manifest = way.map(({ at, note, city }, step) => ({
        manifest_code: step ? `${step}` : '',
        manifest_description: note,
        manifest_date: at.slice(0, 10),
        manifest_time: at.slice(11),
        city_name: city,
      }));
      return { rajaongkir: { status: { code: 200, description: 'OK' }, result: { manifest } } };
    },
    'GET biteship/v1/orders/:id': ({ params, headers, world }) => {
      if (headers.authorization !== key) return new Reply(401, { success: false, error: 'Authentication failed' });
      const way = parcels(world).get(params.id ?? '');
      if (!way) return new Reply(404, { success: false, error: 'Order not found' });
      const history = way.map(({ at, note }, step) => ({
        status: step ? 'on_the_way' : 'picked',
        note,
        updated_at: `${at.replace(' ', 'T')}:00+07:00`,
      }));
      return { success: true, courier: { history, link: `http://${headers.host}/site/parcel/${params.id}` } };
    },
  },
  door: {
    /** A parcel goes on, or is handed in: parcel-moves { number: 'JNE0012345678', note: 'Paket diterima', city: 'JAKARTA' } */
    'parcel-moves': ({ number, note, city = '' }, { world }) => {
      if (!number || !note) throw new BadRequest('which parcel, and what has happened?');
      parcels(world).set(number, [...(parcels(world).get(number) ?? []), { at: world.now.slice(0, 16), note, city }]);
    },
  },
} satisfies Feature;
