import { fireEvent, screen, waitFor } from '@testing-library/react-native';

import { discussions } from '@backoffice/engagement/voices';
import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { draw } from '#/core/fixtures';

import { DiscussionScreen } from './DiscussionScreen';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);

const office = testOffice();

test('comments stand in their thread once each, also while a busy server says that it is empty', async () => {
  await signInAs(office, 'budi');
  const { diskusiid } = discussions(office.world).find(({ appid }) => appid === '101')!;
  const navigation = { isFocused: () => true, addListener: () => () => undefined };
  const params = { diskusiid, pengirim: '1', reload: () => undefined };
  await draw(<DiscussionScreen navigation={navigation as never} route={{ params } as never} />);
  const field = await screen.findByLabelText('Tulis komentar Anda');
  const comments = ['Ada kak', 'Silakan dipesan'];
  const send = async (words: string) => {
    const lists = office.bodies('loadChatDiskusi').length;
    fireEvent.changeText(field, words);
    fireEvent.press(screen.getByLabelText('Kirim'));
    await waitFor(() => expect(office.bodies('loadChatDiskusi').length).toBeGreaterThan(lists));
    await waitFor(() => expect(screen.queryByLabelText('Memuat')).not.toBeOnTheScreen());
  };
  const seen = () => comments.map((words) => screen.queryAllByText(words).length);
  office.trouble({ match: 'loadChatDiskusi', does: 'answer', body: { data: { loadChatDiskusi: { status: 0, data: null } } }, times: 2 });
  for (const words of comments) await send(words);
  expect(seen()).toEqual([1, 1]);
  fireEvent.press(screen.getByLabelText('Muat ulang'));
  await waitFor(() => expect(screen.getAllByText('Apotek Sehat Sentosa').length).toBeGreaterThan(1));
  expect(seen()).toEqual([1, 1]);
});
