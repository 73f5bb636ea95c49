import { type ReactNode, useRef, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View, type ViewStyle } from 'react-native';

import { within } from '#/core/format/numbers';

const most = 1.5;
const step = 0.25;

/** How large it is drawn, and how far its middle lies from the middle of the view. */
type Place = { scale: number; x: number; y: number };
const whole: Place = { scale: 1, x: 0, y: 0 };

/** Two fingers or a double tap enlarge what it holds, one finger moves that, but never past its borders. */
export const ZoomView = ({ children }: { children: ReactNode }) => {
  const [place, setPlace] = useState(whole);
  const size = useRef({ width: 0, height: 0 });
  const start = useRef({ place, x: 0, y: 0, apart: 0 });
  const tapped = useRef(0);

  const show = ({ scale, x, y }: Place) => {
    const [across, down] = [(size.current.width * (scale - 1)) / 2, (size.current.height * (scale - 1)) / 2];
    setPlace({ scale, x: within(x, -across, across), y: within(y, -down, down) });
  };
  const begin = (event: GestureResponderEvent) => void (start.current = { place, ...read(event) });
  const move = (event: GestureResponderEvent) => {
    const now = read(event);
    // a finger came or went: go on from here
    if (!now.apart !== !start.current.apart) return begin(event);
    const { place: before, x, y, apart } = start.current;
    const scale = apart ? within((before.scale * now.apart) / apart, 1, most) : before.scale;
    const [middleX, middleY] = [size.current.width / 2, size.current.height / 2];
    const grown = scale / before.scale;
    show({ scale, x: now.x - middleX - (x - middleX - before.x) * grown, y: now.y - middleY - (y - middleY - before.y) * grown });
  };
  const end = ({ nativeEvent: { pageX, pageY, timestamp } }: GestureResponderEvent) => {
    if (start.current.apart || Math.hypot(pageX - start.current.x, pageY - start.current.y) > 10) return;
    const twice = timestamp - tapped.current < 300;
    tapped.current = twice ? 0 : timestamp;
    if (twice) show(place.scale < most ? { ...place, scale: place.scale + step } : whole);
  };

  return (
    <View
      style={[StyleSheet.absoluteFill, untouched]}
      onLayout={({ nativeEvent }) => {
        size.current = nativeEvent.layout;
        setPlace(whole);
      }}
      onStartShouldSetResponder={() => true}
      onResponderGrant={begin}
      onResponderMove={move}
      onResponderRelease={end}
    >
      <View style={[StyleSheet.absoluteFill, { transform: [{ translateX: place.x }, { translateY: place.y }, { scale: place.scale }] }]}>
        {children}
      </View>
    </View>
  );
};

/** Where the fingers are, and how far apart. */
function read({ nativeEvent: { touches, pageX, pageY } }: GestureResponderEvent) {
  const [one, two] = touches;
  if (!one || !two) return { x: pageX, y: pageY, apart: 0 };
  return {
    x: (one.pageX + two.pageX) / 2,
    y: (one.pageY + two.pageY) / 2,
    apart: Math.hypot(one.pageX - two.pageX, one.pageY - two.pageY),
  };
}

/** A browser leaves every gesture to it. */
const untouched = { touchAction: 'none', overflow: 'hidden' } as ViewStyle;
