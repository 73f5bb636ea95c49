import { useMemo, useRef } from 'react';
import { Animated, PanResponder, Pressable, StyleSheet, View } from 'react-native';

import { nativeDriver } from '#/core/device/animation';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import type { AccountKind } from '#/sign-in/accountKinds';
import { FirstIcon } from '#/sign-in/FirstIcon';
import { kindTitle } from '#/sign-in/look';

type Props = {
  kinds: readonly AccountKind[];
  /** The position of the card in the centre. */
  active: number;
  onActive: (index: number) => void;
  cardWidth: number;
};

/** Cards in a ring: a swipe turns it, and so does a tap, by one card. */
export const KindCarousel = ({ kinds, active, onActive, cardWidth }: Props) => {
  const count = kinds.length;
  /** Grows with each turn to the left; the card in the centre is what remains of it over the count. */
  const turned = useRef(active);
  const place = useRef(new Animated.Value(active)).current;

  const turnTo = (next: number) => {
    turned.current = next;
    onActive(((next % count) + count) % count);
    Animated.timing(place, { toValue: next, duration: 250, useNativeDriver: nativeDriver }).start();
  };
  const latest = useRef(turnTo);
  latest.current = turnTo;

  /** A mouse that lets go after a swipe clicks, too. */
  const swiped = useRef(false);
  const swipe = useMemo(
    () =>
      PanResponder.create({
        onStartShouldSetPanResponderCapture: () => {
          swiped.current = false;
          return false;
        },
        onPanResponderGrant: () => {
          swiped.current = true;
        },
        onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.abs(dx) > 8 && Math.abs(dx) > Math.abs(dy),
        onPanResponderMove: (_, { dx }) => place.setValue(turned.current - dx / cardWidth),
        onPanResponderRelease: (_, { dx, vx }) => latest.current(Math.round(turned.current - (dx + 150 * vx) / cardWidth)),
        onPanResponderTerminate: () => latest.current(turned.current),
      }),
    [cardWidth, place],
  );

  return (
    <View style={[styles.ring, { height: cardWidth + 30 }]} {...swipe.panHandlers}>
      {kinds.map((kind, index) => {
        // half a ring stands for the centre
        const away = Animated.modulo(Animated.add(place, count / 2 - index), count);
        const around = (centre: number, beside: number) =>
          away.interpolate({
            inputRange: [count / 2 - 1, count / 2, count / 2 + 1],
            outputRange: [beside, centre, beside],
            extrapolate: 'clamp',
          });
        const translateX = away.interpolate({ inputRange: [0, count], outputRange: [(cardWidth * count) / 2, (-cardWidth * count) / 2] });
        return (
          <Animated.View
            key={kind.title}
            style={[
              styles.card,
              { width: cardWidth, marginLeft: -cardWidth / 2, opacity: around(1, 0.9) },
              { transform: [{ translateX }, { translateY: around(0, 30) }, { scale: around(1, 0.8) }] },
            ]}
          >
            <Pressable
              role="button"
              aria-selected={index === active}
              style={[styles.touch, { height: cardWidth }]}
              onPress={() => {
                if (!swiped.current) turnTo(turned.current + (index > active ? 1 : -1));
              }}
            >
              <View style={[styles.circle, { width: cardWidth * 0.8, height: cardWidth * 0.8 }]}>
                <FirstIcon name={kind.icon} size={50} color={kind.colour} />
              </View>
              <PoppinsText type="bold" style={styles.title}>
                {kind.title}
              </PoppinsText>
            </Pressable>
          </Animated.View>
        );
      })}
    </View>
  );
};

const styles = StyleSheet.create({
  ring: { width: '100%', overflow: 'hidden' },
  card: { position: 'absolute', top: 0, left: '50%' },
  touch: { alignItems: 'center', justifyContent: 'center' },
  circle: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.round,
    backgroundColor: look.white,
    elevation: 5,
    boxShadow: '0 2px 8px rgba(0, 0, 0, 0.25)',
  },
  title: { ...kindTitle, marginTop: 6 },
});
