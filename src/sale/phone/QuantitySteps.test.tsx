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
