import { fireEvent, render, screen } from '@testing-library/react-native';

import { QuantitySteps } from './QuantitySteps';

test('a quantity that is still being typed counts before one more does; when it is refused, nothing does', () => {
  const calls: (string | number)[] = [];
  const take = (text: string) => {
    calls.push(text);
    return text === '5';
  };
  render(<QuantitySteps name="Paracetamol" value="1.00" onStep={(by) => calls.push(by)} onDone={take} />);
  const box = screen.getByLabelText('Jumlah Paracetamol');
  for (const text of ['5', '99']) {
    fireEvent.changeText(box, text);
    fireEvent.press(screen.getByLabelText('Tambah Paracetamol'));
    fireEvent(box, 'blur');
  }
  expect(calls).toEqual(['5', 1, '99']);
});

test.each([
  ['2.00', '2'],
  ['2.50', '2.50'],
  // of a mixture's part
  ['0.005', '0.005'],
])('%s is shown as %s', (value, shown) => {
  render(<QuantitySteps name="Paracetamol" value={value} onStep={() => {}} onDone={() => true} />);
  expect(screen.getByLabelText('Jumlah Paracetamol').props.value).toBe(shown);
});

test.each([
  ['a usual code at once', '58991234000015', 200, ['5']],
  ['a short code after a moment', '589912345', 600, ['5']],
  // its first digit may hold up a slow phone
  ['the code of a carton', '18991234000012', 200, []],
])('of a quantity and %s the quantity counts', (_, keys, pause, taken) => {
  const calls: string[] = [];
  render(<QuantitySteps name="Paracetamol" value="1.00" onStep={() => {}} onDone={(text) => calls.push(text) > 0} />);
  const box = screen.getByLabelText('Jumlah Paracetamol');
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  for (let count = 1; count <= keys.length; count++) {
    fireEvent.changeText(box, keys.slice(0, count));
    clock.mockReturnValue(Date.now() + (count === 1 ? pause : 10));
  }
  clock.mockRestore();
  fireEvent(box, 'blur');
  expect(calls).toEqual(taken);
});
