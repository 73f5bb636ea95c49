import { NavigationContainer } from '@react-navigation/native';
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet, Text, type ViewStyle } from 'react-native';

import { navigation } from './container';
import { stackOf } from './stackOf';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);

const names = ['first', 'second', 'third', 'fourth'];
const Stack = stackOf(Object.fromEntries(names.map((name) => [name, () => () => <Text>{name}</Text>])));

const drawn = () =>
  names.filter((name) => {
    const text = screen.queryByText(name, { includeHiddenElements: true });
    let view = text;
    while (view && StyleSheet.flatten(view.props.style as ViewStyle)?.opacity !== 0) view = view.parent;
    return text && !view;
  });

test('a phone draws the open screen and the one below it; the others stay, and are drawn again on the way back', () => {
  render(
    <NavigationContainer ref={navigation}>
      <Stack />
    </NavigationContainer>,
  );
  for (const name of names.slice(1)) act(() => navigation.navigate(name));
  expect(drawn()).toEqual(['third', 'fourth']);
  act(() => navigation.goBack());
  expect(drawn()).toEqual(['second', 'third']);
  act(() => navigation.navigate('first', undefined, { pop: true }));
  expect(drawn()).toEqual(['first']);
});
