import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { StyleSheet, Text, type ViewStyle } from 'react-native';

import { Stepper } from '#/core/ui/form/Stepper';
import { FullLoading } from '#/core/ui/Progress';

import { Area } from './Area';
import { navigation } from './container';
import { stackOf } from './stackOf';
import type { Navigation, ScreenProps } from './types';

jest.mock('react-native-safe-area-context', () => jest.requireActual('react-native-safe-area-context/jest/mock').default);

const names = ['first', 'second', 'third', 'fourth'];
/** What each screen was given. */
const given: Record<string, Navigation> = {};
const screenOf = (name: string) =>
  function Screen(props: ScreenProps) {
    given[name] = props.navigation;
    return <Text>{name}</Text>;
  };
const Stack = stackOf({
  ...Object.fromEntries(names.map((name) => [name, () => screenOf(name)])),
  inner: { innermost: () => screenOf('innermost') },
});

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

test('a screen that was left takes no other one along when its work ends', () => {
  render(
    <NavigationContainer ref={navigation}>
      <Stack />
    </NavigationContainer>,
  );
  for (const name of ['second', 'third']) act(() => navigation.navigate(name));
  for (let times = 0; times < 2; times++) act(() => given.third!.goBack());
  expect(navigation.getCurrentRoute()?.name).toBe('second');
  // the first screen of an inner stack leaves it
  act(() => navigation.navigate('inner'));
  expect(navigation.getCurrentRoute()?.name).toBe('innermost');
  act(() => given.innermost!.goBack());
  expect(navigation.getCurrentRoute()?.name).toBe('second');
});

test('a double tap is kept off what has come on the open screen, but not by what has come below it, nor beside a button that counts', () => {
  jest.useFakeTimers();
  const openAfter = (covered: boolean, counting = false) => {
    const screens = (content: ReactNode) => (
      <>
        <Area name="list" covered={covered}>
          {content}
        </Area>
        <Area name="open">{null}</Area>
      </>
    );
    render(
      screens(
        <>
          <Stepper name="Obat" value="1" onStep={() => {}} />
          <FullLoading />
        </>,
      ),
    );
    act(() => jest.advanceTimersByTime(1000));
    if (counting) {
      fireEvent(screen.getByTestId('screen list'), 'startShouldSetResponderCapture', { nativeEvent: { pageX: 0, pageY: 0 } });
      fireEvent.press(screen.getByLabelText('Tambah Obat'));
    }
    const open = screen.getByTestId('screen open');
    expect(open).toBeEmptyElement();
    screen.rerender(screens(null));
    return open;
  };
  expect(openAfter(false)).not.toBeEmptyElement();
  expect(openAfter(true)).toBeEmptyElement();
  expect(openAfter(false, true)).toBeEmptyElement();
  jest.useRealTimers();
});
