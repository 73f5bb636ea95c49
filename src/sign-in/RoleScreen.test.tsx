import { fireEvent, render, screen } from '@testing-library/react-native';

import { RoleScreen } from '#/sign-in/RoleScreen';

const navigation = { replace: jest.fn(), goBack: jest.fn() };
const open = (domain?: string) => render(<RoleScreen navigation={navigation as never} route={{ params: { domain } }} />);

test.each([
  { taps: [], kind: 'Apotek / Klinik', type: 'zulogin' },
  { taps: ['PBF'], kind: 'PBF', type: 'zulogin' },
  { taps: ['Praktik Mandiri'], kind: 'Praktik Mandiri', type: 'zuLoginDctr' },
  // the card in the centre turns the ring back
  { taps: ['Apotek / Klinik'], kind: 'PBF', type: 'zulogin' },
  // a later card turns it forward, also from the other side
  { taps: ['PBF', 'Praktik Mandiri'], kind: 'Apotek / Klinik', type: 'zulogin' },
])('after taps on $taps LOGIN opens $kind', ({ taps, kind, type }) => {
  open('tambahUser');
  taps.forEach((card) => fireEvent.press(screen.getByText(card)));
  fireEvent.press(screen.getByText('LOGIN'));
  expect(navigation.replace).toHaveBeenLastCalledWith('loginScreen', { type, title: kind, domain: 'tambahUser' });
});

test.each([
  [undefined, 0],
  ['dokter', 0],
  ['tambahUser', 1],
])('opened with %s there are %s ways back', (domain, count) => {
  open(domain);
  expect(screen.queryAllByLabelText('Kembali')).toHaveLength(count);
});
