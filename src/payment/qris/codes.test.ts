import { waitingStatus } from '#/payment/qris/createQris';

import { qrisCodes } from './codes';

test("a code whose node was written to is paid only when the gateway says that it can't be paid any more", async () => {
  // the gateway may learn of a payment later than the database
  const answers = [...Array<string>(7).fill('ACTIVE'), undefined, 'ACTIVE', 'INACTIVE', 'INACTIVE'];
  let write = (_node: object | null) => {};
  const paid = jest.fn(async () => {});
  const codes = qrisCodes({
    session: async () => ({ appid: '101', reg: '1' }),
    deviceId: () => 'phone-1',
    findNodes: async () => ({}),
    onNode: (_appid, _id, fn) => {
      write = fn;
      return () => {};
    },
    readNode: async () => ({ status: 'Sudah Dibayar' }),
    removeNode: async () => {},
    codeStatus: async () => answers.shift() ?? Promise.reject(new Error('Network request failed')),
    post: () => new Promise(() => {}),
    wait: async () => {},
    paid,
  });
  const settled = () => new Promise((done) => setTimeout(done));
  const code = { ReferenceId: 'qr-1', pjid: 77, pjnofaktur: 'PJ-0001', qr_string: '000201' };
  await codes.watchPayment(code);
  write(null); // the phone hasn't reached the database yet
  write({ status: waitingStatus('phone-1') });
  write({ status: waitingStatus('phone-1'), note: 'a stranger was here' });
  await settled();
  expect(paid).not.toHaveBeenCalled();
  write({ status: 'Sudah Dibayar' });
  await settled();
  expect(paid).toHaveBeenCalledTimes(1);
  expect(await codes.cancelQris(code)).toEqual({
    kind: 'refused',
    message: 'Faktur QRIS sudah dibayar, tidak bisa dibatalkan.',
    paid: true,
  });
});
