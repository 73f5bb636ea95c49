import { useEffect, useReducer, useState } from 'react';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';

import { shared } from '#/core/hooks/shared';

const reach = 40;

/** Where the finger last was; `again`: he waits, and taps there until something happens. `counts`: each tap there counts at once. */
let tapped = { pageX: 0, pageY: 0, at: -Infinity, again: false, counts: false };
/** So long after one tap another one may still be meant for what stood there then. */
const patience = 1000;

let changed = -Infinity;
/** Something has come that can be tapped: the next tap is one for this. */
export const sightChanged = () => {
  changed = performance.now();
};

/** For the frame of all that can be tapped: every tap passes here first. */
export function noteTap({ nativeEvent: { pageX, pageY } }: GestureResponderEvent): false {
  const at = performance.now();
  const pause = at - tapped.at;
  const isThere = Math.abs(pageX - tapped.pageX) < reach && Math.abs(pageY - tapped.pageY) < reach;
  // on a phone a tap on a window passes the frame of the screen below, too
  if (isThere && pause < 50) return false;
  const goesOn = isThere && pause < patience;
  tapped = { pageX, pageY, at, again: goesOn && (tapped.again || tapped.at > changed), counts: goesOn && tapped.counts };
  return false;
}

/** For a button that is tapped several times in a row, as one more of something: whoever does so waits for nothing. */
export const tapCounts = () => {
  tapped.counts = true;
};

export const sinceTap = () => performance.now() - tapped.at;

/** The last time that something came into sight under the finger, and until when it takes no tap there. */
const come = shared({ turn: 0, until: 0 });
function keepOff(until: number): void {
  sightChanged();
  come.set({ turn: come.get().turn + 1, until });
}

/** What somebody has waited for is there: he may have tapped again however long after the first time. */
export function contentCame(): void {
  if (!tapped.counts || sinceTap() > patience) keepOff(performance.now() + 500);
}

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
 * for what stood there before, and would press what lies there now, unread. Whoever has tapped there again and again while he waited is kept off
 * until he stops.
 */
export const TapShield = ({ opening = false, left = 0 }: Props) => {
  const { turn, until } = come.use();
  const [first] = useState(turn);
  const [settled, settle] = useState(opening ? undefined : turn);
  const [further, tapFurther] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    // after a while it is no double tap: whoever scans goes on where he was once the code has been looked up
    const isFresh = sinceTap() < patience;
    const pause = turn !== first ? until - performance.now() : isFresh ? 400 : 0;
    const timer = setTimeout(() => settle(turn), isFresh && tapped.again ? patience : pause);
    return () => clearTimeout(timer);
  }, [turn, until, first, further]);
  if (settled === turn) return null;
  const place = { left: tapped.pageX - reach - left, top: tapped.pageY - reach };
  const onTap = () => {
    if (tapped.again) tapFurther();
    return false;
  };
  return <View collapsable={false} style={[styles.shield, place]} onStartShouldSetResponderCapture={onTap} />;
};

const styles = StyleSheet.create({ shield: { position: 'absolute', width: 2 * reach, height: 2 * reach } });
