import { activityLog, busEvents, saleTimestamps, stockNotices } from '@backoffice/logs/feature';
import { testOffice } from '@backoffice/server/testOffice';
import { systemAlert } from '#/core/device/alert';
import { catatLog, catatLogDokter, LogV2Notif, saveUsrLogV2 } from '#/core/server/activityLog';
import { EventBusSync, LogGenerateTS, triggerEventBus } from '#/core/server/eventBus';
import { writeSession } from '#/core/session/session';

jest.mock('#/core/device/alert', () => ({ systemAlert: jest.fn() }));
jest.mock('#/core/device/info', () => ({ ipAddress: async () => '10.0.0.7' }));
jest.spyOn(console, 'log').mockImplementation();

const office = testOffice();
beforeEach(() =>
  writeSession(() => ({
    list: [{ datalogin: { affid: '101', id: 1, app_reg: '9' }, token: { token: 't', refreshToken: 'r' } }],
    active: 0,
  })),
);
const entry = { uid: '1', keterangan: 'Menjual', menu: 'Transaksi - Penjualan', url: 'penjualan', before: '{}', after: '{}', reg: '9' };

test('an entry is logged only when the server says so', async () => {
  const withMore = { ...entry, a: '101', kl_id: '11' };
  expect((await catatLog(withMore)).status).toBe(1);
  await catatLogDokter(entry);
  expect(activityLog(office.world)).toEqual([
    { ...entry, a: '101', log: 'main' },
    { ...entry, a: 'dk13', log: 'doctor' },
  ]);
  office.trouble({ match: 'log-user', does: 'answer', status: 500, body: { status: 1 } });
  expect(await catatLog(withMore)).toEqual({ status: 0, message: 'failed' });
});

test("the user's own entries name the user; a failed one shows an alert and stops nobody", async () => {
  await LogV2Notif({ payloadBefore: { snd: 1 }, payloadAfter: { snd: 0 } });
  await saveUsrLogV2({ menu: 'm', url: 'u' });
  expect(activityLog(office.world)).toMatchObject([
    { a: '101', uid: '1', reg: '9', ip: '10.0.0.7', url: 'pengaturan-mobile', before: '{"snd":1}', after: '{"snd":0}', device: 'mobile' },
    { keterangan: '-', before: '{"-":""}', after: '{"-":""}' },
  ]);
  office.trouble({ match: 'log-user', does: 'lost' });
  await saveUsrLogV2({ menu: 'm', url: 'u' });
  expect(systemAlert).toHaveBeenCalledWith('', 'Gagal mencatat log. Kode: 14477');
});

test('a sale registers its timestamp and names the sold items', async () => {
  await LogGenerateTS('2027-01-01 10:00:00.1234');
  expect(saleTimestamps(office.world)).toMatchObject([{ appid: '101', uid: '1', pjtimestamp: '2027-01-01 10:00:00.1234' }]);
  expect(await EventBusSync({ products: ['7'], appid: '102' })).toMatchObject({ status: 1, message: 'berhasil' });
  await EventBusSync({ products: [] });
  expect(stockNotices(office.world)).toEqual([
    { appid: '102', products: ['7'] },
    { appid: '101', products: [] },
  ]);
  expect(office.bodies('before-sync')[0].reg).toBe('9');
});

test('the SatuSehat event bus takes an event, or says what it refused', async () => {
  expect(await triggerEventBus('kunjungan', 'satusehat-kunjungan/create', { id: 1 })).toBeUndefined();
  expect(busEvents(office.world)).toEqual([{ path: 'kunjungan', url: 'satusehat-kunjungan/create', params: { id: 1 } }]);
  const body = { FailedEntryCount: 1 };
  office.trouble({ match: 'eventbus', does: 'answer', body });
  expect(await triggerEventBus('kunjungan', 'x', {})).toMatchObject({ message: 'Gagal saat melakukan call event bus', response: body });
  office.trouble({ match: 'eventbus', does: 'answer', status: 502, body: { reason: 'down' } });
  expect(await triggerEventBus('kunjungan', 'x', {})).toMatchObject({
    message: 'Error saat melakukan call event bus',
    errorMessage: { reason: 'down' },
  });
});
