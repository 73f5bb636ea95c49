import { NavigationContext } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactElement, useState } from 'react';

import { PickList } from '#/core/ui/dialog/PickList';
import { useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { Field, type FieldProps } from '#/core/ui/form/Field';
import { FieldList } from '#/core/ui/form/FieldList';
import { Picker } from '#/core/ui/form/Picker';
import { SentSearch } from '#/core/ui/form/SearchField';

const NumberField = () => {
  const [text, setText] = useState('12');
  return <Field placeholder="Nomor KTP" numberOnly maxLength={16} value={text} onChangeText={setText} />;
};

test.each([
  ['12a', '12'],
  ['123', '123'],
  ['3404 0112-0001', '340401120001'],
  ['+62812', '62812'],
  ['3404 0112 0001 0002', '3404011200010002'],
  ['34040112000100021', '12'],
  ['', ''],
])('a field for digits that is changed to "%s" holds "%s"', (typed, held) => {
  render(<NumberField />);
  fireEvent.changeText(screen.getByLabelText('Nomor KTP'), typed);
  expect(screen.getByLabelText('Nomor KTP')).toHaveDisplayValue(held);
});

test('a whole number that is typed with decimals, or with another one behind it, keeps its size', () => {
  const Weight = () => {
    const [text, setText] = useState('');
    return <Field placeholder="Berat" whole value={text} onChangeText={setText} />;
  };
  render(<Weight />);
  const box = screen.getByLabelText('Berat');
  const type = (keys: string) => [...keys].forEach((key) => fireEvent.changeText(box, String(box.props.value) + key));
  type('42,5');
  expect(box).toHaveDisplayValue('42');
  fireEvent.changeText(box, '');
  type('120/80');
  expect(box).toHaveDisplayValue('120');
  fireEvent.changeText(box, '4');
  type('3');
  expect(box).toHaveDisplayValue('43');
  // nor does one that is pasted keep others out
  fireEvent.changeText(box, '');
  fireEvent.changeText(box, '42,5');
  type('7');
  expect(box).toHaveDisplayValue('7');
});

const navigation = { isFocused: () => true, addListener: () => () => undefined };
/** Draws a field on a screen that takes codes. */
function drawTaking(Part: () => ReactElement) {
  const take = jest.fn();
  const Screen = () => {
    useScannedCodes(take);
    return <Part />;
  };
  render(
    <NavigationContext value={navigation as never}>
      <Screen />
    </NavigationContext>,
  );
  return take;
}
const codeGiven = () => act(() => new Promise((done) => setTimeout(done, 10)));

test.each([
  ['at once', 0],
  ['some keys later', 3],
])('a code that is scanned behind an age leaves it as it was; a phone takes the refused keys away %s', async (_, late) => {
  const Age = () => {
    const [text, setText] = useState('40');
    return <Field placeholder="Umur" whole maxLength={3} value={text} onChangeText={setText} />;
  };
  const take = drawTaking(Age);
  const box = screen.getByLabelText('Umur');
  let native = '40';
  [...'8991234000006'].forEach((key, at) => {
    native = (late && at % late ? native : String(box.props.value)) + key;
    fireEvent.changeText(box, native);
  });
  fireEvent(box, 'submitEditing', { nativeEvent: { text: native } });
  await codeGiven();
  expect(box).toHaveDisplayValue('40');
  expect(take.mock.calls).toEqual([['8991234000006']]);
});

const phone = { numberOnly: true };
const card = { numberOnly: true, maxLength: 13 };
test.each<[string, FieldProps, string, string, string, string[]]>([
  ['behind a phone number looks for its patient', phone, '081399990000', '000057', '081399990000', ['000057']],
  ['into a field for a measure does too', { whole: true }, '', '000057', '', ['000057']],
  ['into words in capitals does too', { words: true, autoCapitalize: 'characters' }, '', '000057', '', ['000057']],
  ['into one for such numbers is its number', phone, '', '000057', '000057', []],
  ['into one that another card fills takes its place', card, '0001234567891', '0001234567999', '0001234567999', []],
])('a card that is scanned %s', async (_, props, before, code, after, given) => {
  const take = drawTaking(() => {
    const [text, setText] = useState(before);
    return <Field {...props} placeholder="Nomor" value={text} onChangeText={setText} />;
  });
  const box = screen.getByLabelText('Nomor');
  let typed = before;
  for (const key of code) fireEvent.changeText(box, (typed = String(box.props.value) + key));
  fireEvent(box, 'submitEditing', { nativeEvent: { text: typed } });
  await codeGiven();
  expect(box).toHaveDisplayValue(after);
  expect(take.mock.calls).toEqual(given.map((one) => [one]));
});

test('a code that is scanned behind words that nobody has sent off is looked for alone, a number that is typed there is not', async () => {
  const searched = jest.fn();
  render(<SentSearch placeholder="Obat" onSearch={searched} />);
  const box = screen.getByLabelText('Obat');
  const clock = jest.spyOn(Date, 'now').mockReturnValue(0);
  for (const pace of [10, 150]) {
    fireEvent.changeText(box, 'para');
    clock.mockReturnValue(Date.now() + 1000);
    for (const key of '8991234000001') {
      fireEvent.changeText(box, String(box.props.value) + key);
      clock.mockReturnValue(Date.now() + pace);
    }
    fireEvent(box, 'submitEditing', { nativeEvent: { text: box.props.value } });
    await act(async () => {});
    clock.mockReturnValue(Date.now() + 1000);
  }
  clock.mockRestore();
  expect(searched.mock.calls).toEqual([['8991234000001'], ['para8991234000001']]);
});

type Told = { tell: (text: string) => void };
const ends: Record<string, [end: string, (props: Told) => ReactElement]> = {
  'a search': ['submitEditing', ({ tell }) => <SentSearch placeholder="Nama" onSearch={tell} />],
  'a field': [
    'submitEditing',
    function Sent({ tell }) {
      const [text, setText] = useState('');
      return <Field placeholder="Nama" value={text} onChangeText={setText} onSubmitEditing={() => tell(text)} />;
    },
  ],
  'a field of a form that is left': [
    'blur',
    function Left({ tell }) {
      const [nama, setNama] = useState('');
      const fields = [{ name: 'nama', label: 'Nama' }] as const;
      return <FieldList fields={fields} values={{ nama }} onChange={(_, text) => setNama(text)} onLeave={() => tell(nama)} />;
    },
  ],
};
test.each(Object.entries(ends))(
  'a phone that hands over the typing and its end at once: %s takes the whole text',
  async (_, [end, Place]) => {
    const tell = jest.fn();
    render(<Place tell={tell} />);
    const field = screen.getByLabelText('Nama');
    act(() => {
      fireEvent.changeText(field, 'budi');
      fireEvent(field, end, { nativeEvent: { text: 'budi' } });
    });
    await act(async () => {});
    expect(tell.mock.calls).toEqual([['budi']]);
  },
);

test('a picker shows the item of its value, opens in place and tells the choice and its position', () => {
  const onValueChange = jest.fn();
  render(
    <Picker selectedValue="2" onValueChange={onValueChange}>
      {['Strip', 'Box', 'Tablet'].map((label, index) => (
        <Picker.Item key={label} label={label} value={index + 1} />
      ))}
    </Picker>,
  );
  expect(screen.queryByText('Tablet')).toBeNull();
  fireEvent.press(screen.getByText('Box'));
  fireEvent.press(screen.getByText('Tablet'));
  expect(onValueChange).toHaveBeenCalledWith(3, 2);
  expect(screen.queryByText('Strip')).toBeNull();
});

test('a list to pick from is searched by plain text, marks the choice so far and forgets the search', () => {
  jest.useFakeTimers();
  const onPick = jest.fn();
  const closeModal = jest.fn();
  const list = (isVisible: boolean) => (
    <PickList
      isVisible={isVisible}
      closeModal={closeModal}
      title="Data Kota"
      data={['Bogor', null, 'Tegal (Jawa Tengah)']}
      nameOf={(city) => city}
      isCurrent={(city) => city === 'Bogor'}
      onPick={onPick}
    />
  );
  render(list(true));
  fireEvent.press(screen.getByText('Bogor'));
  expect(onPick).not.toHaveBeenCalled();
  expect(closeModal).toHaveBeenCalledTimes(1);
  fireEvent.changeText(screen.getByPlaceholderText(/^Cari/), '(jawa');
  expect(screen.queryByText('Bogor')).toBeNull();
  fireEvent.press(screen.getByText('Tegal (Jawa Tengah)'));
  expect(onPick).toHaveBeenCalledWith('Tegal (Jawa Tengah)');
  fireEvent.changeText(screen.getByPlaceholderText(/^Cari/), 'surabaya');
  expect(screen.getByText('Tidak ada data')).toBeOnTheScreen();

  screen.rerender(list(false));
  act(() => jest.runOnlyPendingTimers());
  screen.rerender(list(true));
  expect(screen.getByText('Bogor')).toBeOnTheScreen();
  jest.useRealTimers();
});
