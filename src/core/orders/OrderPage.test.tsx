import { act, fireEvent, screen } from '@testing-library/react-native';

import { signInAs, testOffice } from '@backoffice/server/testOffice';
import { draw } from '#/core/fixtures';
import { Button } from '#/core/ui/Button';

import { OrderPage } from './OrderPage';

const office = testOffice();

test('an order that is read again takes no tap at first, but nobody waits for an answer that hangs', async () => {
  await signInAs(office, 'budi');
  const call = jest.fn();
  const foot = <Button text="Telepon" onPress={call} />;
  jest.useFakeTimers();
  await draw(
    <OrderPage navigation={{} as never} title="" state="done" found refreshing refresh={() => {}} old={false} foot={foot}>
      {null}
    </OrderPage>,
  );
  fireEvent.press(screen.getByText('Telepon'));
  expect(call).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(5000));
  fireEvent.press(screen.getByText('Telepon'));
  expect(call).toHaveBeenCalledTimes(1);
});
