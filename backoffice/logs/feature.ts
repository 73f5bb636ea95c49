import { type Feature, type Handler, need } from '@backoffice/server/contract';
import { part } from '@backoffice/server/world';

/** What users did, oldest first; `log` names the server that keeps it. */
export const activityLog = part<(Record<string, string> & { log: string })[]>(() => []);
/** The timestamps of sales, and the items whose stock was to be passed on. */
export const saleTimestamps = part<Record<string, string>[]>(() => []);
export const stockNotices = part<{ appid: string; products: string[] }[]>(() => []);
export const busEvents = part<{ path: string; url: string; params: object }[]>(() => []);

const keep =
  (log: string, more: Parameters<typeof need>[1] = {}): Handler =>
  ({ body, world }) => {
    need(body, {
      a: 'filled',
      uid: 'filled',
      keterangan: 'filled',
      menu: 'filled',
      url: 'filled',
      'ip?': 'text',
      'before?': 'text',
      'after?': 'text',
      ...more,
    });
    activityLog(world).push({ ...body, log });
    return { status: 1, message: 'berhasil' };
  };

export default {
  routes: {
    'POST main/log-user/create-baru': keep('main', { reg: 'filled' }),
    'POST doctor/log-user/create-baru-dok': keep('doctor', { 'reg?': 'text' }),
    'POST purchasing/log-user/create-baru': keep('purchasing', { reg: 'filled', device: 'filled' }),
    'POST sales/redis-ravika/redis-log': ({ body, world }) => {
      need(body, { data: 'record' });
      need(body.data, {
        appid: 'filled',
        pjtanggal: 'filled',
        pjtimestamp: 'filled',
        params: 'text',
        url: 'filled',
        response: 'number',
        device: 'filled',
        keterangan: 'filled',
        uid: 'filled',
      });
      saleTimestamps(world).push(body.data);
      return { status: 1 };
    },
    'POST sales/event-bus-helper/get-data-before-sync': ({ body, world }) => {
      need(body, { reg: 'filled', appid: 'filled', 'products?': 'list', device: 'filled' });
      stockNotices(world).push({ appid: body.appid, products: body.products ?? [] });
      return { status: 1 };
    },
    'POST eventbus/:path': ({ body, params, world }) => {
      need(body, { url: 'filled', params: 'record' });
      busEvents(world).push({ path: params.path ?? '', ...body });
      return { FailedEntryCount: 0, Entries: [{ EventId: String(busEvents(world).length) }] };
    },
  },
  door: {
    'activity-log': (_, { world }) => activityLog(world),
  },
} satisfies Feature;
