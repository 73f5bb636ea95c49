import { useEffect, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';

import { shared } from '#/core/hooks/shared';

const reach = 40;

/** Where the finger last was. */
let tapped = { pageX: 0, pageY: 0, at: -Infinity };

/** For the frame of all that can be tapped: every tap passes here first. */
export function noteTap({ nativeEvent: { pageX, pageY } }: GestureResponderEvent): false {
  tapped = { pageX, pageY, at: performance.now() };
  return false;
}

/** How many windows a tap has closed. */
const closed = shared(0);

/** A window has gone that opened then. One that went by itself was left by no tap. */
export function windowGone(opened: number): void {
  if (tapped.at > opened) closed.set(closed.get() + 1);
}

type Props = {
  /** What it covers has just opened itself. */
  opening?: boolean;
  /** Somebody has waited for it, and may have tapped again however long after the first time. */
  awaited?: boolean;
  /** How far what it covers begins from the edge of the display. */
  left?: number;
};

/**
 * Takes the taps where the finger last was, for a moment after a screen has opened or a window has gone: the second one of a double tap was
 * meant for what stood there before, and would press what lies there now, unread.
 */
export const TapShield = ({ opening = false, awaited = false, left = 0 }: Props) => {
  const turn = closed.use();
  const [first] = useState(turn);
  const [settled, settle] = useState(opening ? undefined : turn);
  useEffect(() => {
    const since = performance.now() - tapped.at;
    // after a while it is no double tap: whoever scans goes on where he was once the code has been looked up
    const pause = turn !== first ? 500 - since : awaited || since < 1000 ? 400 : 0;
    const timer = setTimeout(() => settle(turn), pause);
    return () => clearTimeout(timer);
  }, [turn, first, awaited]);
  if (settled === turn) return null;
  const place = { left: tapped.pageX - reach - left, top: tapped.pageY - reach };
  return <View collapsable={false} style={[styles.shield, place]} />;
};

const styles = StyleSheet.create({ shield: { position: 'absolute', width: 2 * reach, height: 2 * reach } });
