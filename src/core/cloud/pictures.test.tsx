import { render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';

import { stored } from '@backoffice/cloud/storage';
import { testOffice } from '@backoffice/server/testOffice';
import { CustomImgS3 } from '#/core/cloud/CustomImgS3';
import { S3Image } from '#/core/cloud/S3Image';
import { s3GambarObat, s3MartConfig } from '#/core/stage/config';

const office = testOffice();
const draw = (address: string) => <Text>{address}</Text>;
const store = (key: string, type = 'image/jpeg') => stored(office.world).set(key, { type, data: Buffer.from('x') });

test.each([
  ['an item without a picture', {}, /\/foto\/nopict\.png$/],
  ['a picture in the storage', { obatfoto: 'a' }, /\/s3\/obat\/gambar_obat\/public\/local\/a\.jpeg\?/],
  ['a file that is no picture', { obatfoto: 'b' }, /\/app\/foto-obat\/101\/b$/],
  ['a picture that only the back office has', { obatfoto: 'c' }, /\/app\/foto-obat\/101\/c$/],
  [
    "a picture of the store's posts",
    { prefix: 'status', storageConf: { config: s3MartConfig().config, file: 'local/101/d.jpeg' } },
    /\/s3\/mart\/status\/public\/local\/101\/d\.jpeg\?/,
  ],
  ['a stage without storage', { obatfoto: 'a', storageConf: { config: {}, file: 'a' } }, /\/app\/foto-obat\/101\/a$/],
])('%s has its address', async (_, props, address) => {
  const { folder } = s3GambarObat();
  store(`obat/gambar_obat/public/${folder}/a.jpeg`);
  store(`obat/gambar_obat/public/${folder}/b.jpeg`, 'text/html');
  store('mart/status/public/local/101/d.jpeg');
  render(<CustomImgS3 appid="101" renderContent={draw} {...props} />);
  expect(await screen.findByText(address)).toBeTruthy();
});

test('a picture of the staff bucket gives way to the fallback when it is missing', async () => {
  store('kora/gambar_web/public/budi.jpeg');
  const config = { customPrefix: { public: 'gambar_web/public/' } };
  const view = render(<S3Image imgKey="budi.jpeg" config={config} uri="http://x/siti" accessibilityLabel="Foto" />);
  expect((await screen.findByLabelText('Foto')).props.source.uri).toMatch('/s3/kora/gambar_web/public/budi.jpeg?');
  view.rerender(<S3Image imgKey="siti.jpeg" config={config} uri="http://x/siti" accessibilityLabel="Foto" />);
  expect(screen.queryByLabelText('Foto')).toBeNull();
  expect((await screen.findByLabelText('Foto')).props.source.uri).toBe('http://x/siti');
});

test('a picture gives way to the fallback after some seconds when nobody gives keys to the storage', async () => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  office.trouble({ match: 'cognito', does: 'hang' });
  const config = { ...s3GambarObat().config, identityPoolId: 'another' };
  render(<CustomImgS3 appid="101" obatfoto="a" storageConf={{ config, file: 'a' }} renderContent={draw} />);
  expect(await screen.findByText(/\/app\/foto-obat\/101\/a$/, {}, { timeout: 6000 })).toBeTruthy();
  jest.useRealTimers();
});

test('a picture whose address never answers gives way to the fallback after some seconds', async () => {
  const { timeout } = AbortSignal;
  const short = jest.spyOn(AbortSignal, 'timeout').mockImplementation((ms) => timeout.call(AbortSignal, ms / 20));
  office.trouble({ match: 'GET /s3/obat', does: 'hang' });
  render(<CustomImgS3 appid="101" obatfoto="a" renderContent={draw} />);
  expect(await screen.findByText(/\/app\/foto-obat\/101\/a$/)).toBeTruthy();
  short.mockRestore();
});
