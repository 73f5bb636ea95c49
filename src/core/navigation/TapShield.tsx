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

export const sinceTap = () => performance.now() - tapped.at;

/** The last time that something came into sight under the finger, and until when it takes no tap there. */
const come = shared({ turn: 0, until: 0 });
export const keepOff = (until: number) => come.set({ turn: come.get().turn + 1, until });

/** A window has gone that opened then. One that went by itself was left by no tap. */
export function windowGone(opened: number): void {
  if (tapped.at > opened) keepOff(tapped.at + 500);
}

type Props = {
  /** What it covers has just opened itself. */
  opening?: boolean;
  /** How far what it covers begins from the edge of the display. */
  left?: number;
};

/**
 * Takes the taps where the finger last was, for a moment after something has opened, come or gone: the second one of a double tap was meant
 * for what stood there before, and would press what lies there now, unread.
 */
export const TapShield = ({ opening = false, left = 0 }: Props) => {
  const { turn, until } = come.use();
  const [first] = useState(turn);
  const [settled, settle] = useState(opening ? undefined : turn);
  useEffect(() => {
    // after a while it is no double tap: whoever scans goes on where he was once the code has been looked up
    const pause = turn !== first ? until - performance.now() : sinceTap() < 1000 ? 400 : 0;
    const timer = setTimeout(() => settle(turn), pause);
    return () => clearTimeout(timer);
  }, [turn, until, first]);
  if (settled === turn) return null;
  const place = { left: tapped.pageX - reach - left, top: tapped.pageY - reach };
  return <View collapsable={false} style={[styles.shield, place]} />;
};

const styles = StyleSheet.create({ shield: { position: 'absolute', width: 2 * reach, height: 2 * reach } });
