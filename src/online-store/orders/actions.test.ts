import { orderActions, type OrderFacts } from './actions';

const ownShop = { pjsoaid: 0, pjdelivery: 3, isKomplain: 0, pjnoresi: '', pjidorderkurir: '', pjurlkurir: '', pjfotobuktikirim: '' };
const courier = { ...ownShop, pjdelivery: 2 };
const collected = { ...ownShop, pjdelivery: 1 };
const proving = { ...collected, pjsoaid: 9 };
const platform = { ...ownShop, pjsoaid: 5 };

/** All that an order offers, in one line. */
const offers = (order: OrderFacts, settings?: { noPickupByHand: boolean }) => {
  const { foot, step, needsProof, showsReason, answersCancelling, waybill, track } = orderActions(order, settings);
  return [
    ...foot,
    step && `-> ${step}`,
    needsProof && 'needs proof',
    showsReason && 'reason',
    answersCancelling && 'answer cancelling',
    waybill && `waybill ${waybill}`,
    track && `track ${track}`,
  ]
    .filter(Boolean)
    .join(', ');
};

test.each<[string, Partial<OrderFacts>, Record<number, string>]>([
  [
    "brought by the outlet's own courier",
    ownShop,
    {
      20: 'chat',
      6: 'chat, accept, reject',
      8: 'chat, ask to cancel, -> Siap Diantar',
      12: 'chat, -> Sedang Diantar',
      13: 'chat, -> Sudah Diantar',
      14: 'chat',
      3: 'chat',
      2: 'chat, reason',
      16: 'chat, reason',
      17: 'chat, reason, answer cancelling',
    },
  ],
  [
    'collected',
    collected,
    { 7: 'chat, accept, reject', 9: 'chat, ask to cancel, -> Siap Diambil', 10: 'chat, -> Sudah Diambil', 11: 'chat' },
  ],
  [
    'with an outside courier',
    { ...courier, pjnoresi: 'JNE1' },
    {
      12: 'chat, waybill editable, track waybill',
      13: 'chat, -> Sudah Diantar, waybill editable, track waybill',
      14: 'chat, waybill shown, track waybill',
      17: 'chat, reason, answer cancelling, track waybill',
      3: 'chat, waybill shown, track waybill',
    },
  ],
  [
    'whose courier was booked',
    { ...courier, pjidorderkurir: 'b1' },
    { 8: 'chat, ask to cancel, -> Siap Diantar', 12: 'chat, track booking' },
  ],
  [
    'with a page of its courier',
    { ...courier, pjidorderkurir: 'b1', pjurlkurir: 'https://x' },
    { 13: 'chat, -> Sudah Diantar, track page' },
  ],
  ['of a platform that wants a proof', proving, { 9: '-> Siap Diambil', 10: 'add proof, -> Sudah Diambil, needs proof', 11: 'add proof' }],
  ['of that platform, with a proof', { ...proving, pjfotobuktikirim: 'BP1.png' }, { 10: 'see proof, -> Sudah Diambil', 3: 'see proof' }],
  ['of another platform', platform, { 6: 'accept, reject', 12: 'cancel at platform, -> Sedang Diantar', 17: 'reason' }],
  [
    'with a complaint',
    { ...ownShop, isKomplain: '1' },
    { 30: 'chat, see complaint', 33: 'chat, see complaint, close complaint', 34: 'chat, see complaint' },
  ],
])('an order %s offers at each status what can be done then', (_, order, statuses) => {
  const found = Object.keys(statuses).map((pjstatus) => [pjstatus, offers({ ...ownShop, ...order, pjstatus: Number(pjstatus) })]);
  expect(Object.fromEntries(found)).toEqual(statuses);
});

test('where nobody marks pickups by hand, the button is missing', () => {
  expect(offers({ ...collected, pjstatus: 10 }, { noPickupByHand: true })).toBe('chat');
});
