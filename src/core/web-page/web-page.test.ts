import { writeSession } from '#/core/session/session';

import { readMessage } from './commands';
import { encode } from './encode';
import { createNewParams } from './identity';
import { isOwnPage, ownOrigins } from './ownPages';
import { savedFile } from './savedFile';
import { guardDevices } from './scripts';

test.each([
  ['abc', 'YQBiAGMA='],
  ['ab', 'YQBiAA==='],
  ['é', 'w6kA='],
])('"%s" is encoded as the pages read it', (text, encoded) => {
  expect(encode(text, 5)).toMatch(/^[A-Za-z0-9]{5}/);
  expect(encode(text, 5).slice(5)).toBe(encoded);
});

test.each([
  ['ONBACKPRESS:', false, { command: 'onBackPress', payload: '' }],
  ['closeWebview:', false, { command: 'closeWebview', payload: '' }],
  ['onModalImagePickerMarker:{"text":"a:b\\n"}', true, { command: 'onModalImagePickerMarker', payload: '{"text":"a:b\\n"}' }],
  ['onModalImagePicker:foto', false, undefined],
  ['setDisableBackRN:', false, undefined],
  ['onBackPress', true, undefined],
  ['toString:', true, undefined],
])('%s, from a page of the back office: %s', (text, own, message) => {
  expect(readMessage(text, own)).toEqual(message);
});

test('only the back office is at home', () => {
  const [home = ''] = ownOrigins;
  expect(isOwnPage(`${home}/pages/staff/x?y=1`)).toBe(true);
  for (const strange of [`${home}.evil.test/`, `${home}@evil.test/`, `https://evil.test/${home}`, `${home}1/`, 'about:blank', 'null', '']) {
    expect([strange, isOwnPage(strange)]).toEqual([strange, false]);
  }
});

test('the web view gives position and camera to pages of the back office only', async () => {
  const [home = ''] = ownOrigins;
  for (const origin of [home, 'https://kurir.test']) {
    const kind = (name: string) => ({ prototype: { [name]: async () => 'given' } });
    const window = { Geolocation: kind('getCurrentPosition'), MediaDevices: kind('getUserMedia') };
    new Function('window', 'location', guardDevices(ownOrigins))(window, { origin });
    const refused = jest.fn();
    const { getCurrentPosition } = window.Geolocation.prototype as Record<string, (...args: unknown[]) => unknown>;
    const answers = [
      await getCurrentPosition!(undefined, refused),
      await window.MediaDevices.prototype.getUserMedia!().catch(() => 'refused'),
    ];
    expect([origin, ...answers]).toEqual(origin === home ? [home, 'given', 'given'] : [origin, undefined, 'refused']);
    expect(refused).toHaveBeenCalledTimes(origin === home ? 0 : 1);
  }
});

describe('an address with places for the user', () => {
  const account = (username: string, id: string) => ({
    datalogin: { affid: 'dk13', id, username, domain: 'dokter' },
    token: { token: `token of ${username}`, refreshToken: `refresh of ${username}` },
  });

  test.each([
    ['prd-mas-data-diagnosa?dctid=VAL', 'prd-mas-data-diagnosa?dctid=8'],
    ['prd-struk-setting/dctid', 'prd-struk-setting/8'],
    ['hapus-akun?domain=dokter&username=VAL', 'hapus-akun?domain=dokter&username=ratna'],
    ['x?dctid=VAL&username=VAL', 'x?dctid=8&username=VAL'],
    ['x?a=VAL', 'x?a=VAL'],
  ])('%s', async (url, filled) => {
    await writeSession(() => ({ list: [account('andi', '9'), account('ratna', '8')], active: 1 }));
    const params = await createNewParams({ url, useHeader: false });
    expect(params).toMatchObject({ url: filled, useHeader: false, usrInfo: { uid: '8', username: 'ratna', urutanAkun: '1' } });
  });

  test('gives the page the active account only; the others keep their place without their tokens', async () => {
    await writeSession(() => ({ list: [account('andi', '9'), account('ratna', '8')], active: 1 }));
    const { usrInfo } = await createNewParams({});
    expect(usrInfo).not.toHaveProperty('kl_nama');
    expect(JSON.parse(usrInfo.listAkun!)).toEqual([
      { ...account('andi', '9'), token: { token: '', refreshToken: '' } },
      account('ratna', '8'),
    ]);
  });
});

describe('a file from a page', () => {
  beforeEach(() => jest.useFakeTimers({ now: new Date(2024, 2, 5) }));
  afterEach(() => jest.useRealTimers());

  test.each([
    ['data:application/pdf;filename=rekap.pdf;base64,QUJD', 'rekap.pdf', 'QUJD'],
    ['data:application/pdf;filename=../../etc/rekap.pdf;base64,QUJD', 'rekap.pdf', 'QUJD'],
    ['data:application/pdf;filename=generated.pdf;base64,QUJD', 'file_05_Mar_24.pdf', 'QUJD'],
    ['data:application/pdf;base64,Q-_\n D==', 'file_05_Mar_24.pdf', 'Q+/D=='],
    ['data:application/pdf;base64,QU*D', 'file_05_Mar_24.pdf', undefined],
    ['data:application/pdf,QUJD', 'file_05_Mar_24.pdf', undefined],
  ])('%s', (dataUrl, name, data) => {
    expect(savedFile(dataUrl)).toEqual({ name, type: 'application/pdf', data });
  });
});
