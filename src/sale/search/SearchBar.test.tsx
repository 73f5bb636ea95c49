import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { SearchBar } from './SearchBar';

test('a phone that is behind looks for each scanned code whole, and for no two as one', async () => {
  const found: string[] = [];
  const Search = () => {
    const [text, setText] = useState('');
    return (
      <SearchBar
        ref={null}
        navigation={{} as never}
        clearable={false}
        keepFocus
        text={text}
        onType={setText}
        onSearch={(code) => found.push(code)}
      />
    );
  };
  render(<Search />);
  const field = screen.getByLabelText(/^Cari Barcode/);
  const [one, other] = ['8991234000001', '8991234000018'];
  // the field still holds what was scanned before, until the phone has drawn that it is empty
  for (const text of [one, one + one, one + one + other, other]) {
    await act(async () => {
      fireEvent.changeText(field, text);
      fireEvent(field, 'submitEditing', { nativeEvent: { text } });
    });
  }
  expect(found).toEqual([one, one, other, other]);
});
