import { useRef, useState } from 'react';
import type { GestureResponderEvent, LayoutChangeEvent, ViewStyle } from 'react-native';

import { within } from '#/core/format/numbers';

interface View {
  /** The first value in view, and how many are; both may be fractions while fingers move. */
  from: number;
  shown: number;
}

/** For the view that takes the handlers: a browser leaves it all but scrolling up and down. */
export const zoomable = { touchAction: 'pan-y' } as ViewStyle;

/**
 * The part of a row of values that is in view. Two fingers change how many there are, from `least` to `most`; one finger
 * pulls them along. Whatever else a finger does goes to the page below.
 */
export function useZoom(count: number, least: number, most = count) {
  const widest = Math.min(count, most);
  const narrowest = Math.min(least, widest);
  const [chosen, setView] = useState<View>();
  const shown = within(chosen?.shown ?? widest, narrowest, widest);
  const from = within(chosen?.from ?? 0, 0, count - shown);

  const width = useRef(1);
  const start = useRef<View & { x: number; y: number; apart: number }>(undefined);
  const read = ({ nativeEvent: { touches, pageX, pageY } }: GestureResponderEvent) => {
    const [one, two] = touches;
    if (!one || !two) return { x: pageX, y: pageY, apart: 0 };
    return { x: (one.pageX + two.pageX) / 2, y: pageY, apart: Math.hypot(one.pageX - two.pageX, one.pageY - two.pageY) };
  };
  const begin = (event: GestureResponderEvent) => (start.current = { from, shown, ...read(event) });

  return {
    from,
    shown,
    handlers: {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => void (width.current = nativeEvent.layout.width || 1),
      onStartShouldSetResponderCapture: (event: GestureResponderEvent) => {
        begin(event);
        return false;
      },
      onMoveShouldSetResponderCapture: (event: GestureResponderEvent) => {
        const { x, y, apart } = read(event);
        if (apart) return narrowest < widest;
        const across = Math.abs(x - (start.current?.x ?? x));
        return shown < count && across > 8 && across > Math.abs(y - (start.current?.y ?? y));
      },
      onResponderMove: (event: GestureResponderEvent) => {
        const now = read(event);
        // a finger came or went: go on from here
        if (!start.current || !now.apart !== !start.current.apart) return void begin(event);
        const before = start.current;
        const next = now.apart ? within((before.shown * before.apart) / now.apart, narrowest, widest) : before.shown;
        const held = before.from + (before.x / width.current) * before.shown;
        setView({ shown: next, from: within(held - (now.x / width.current) * next, 0, count - next) });
      },
      onResponderTerminationRequest: () => false,
    },
  };
}
