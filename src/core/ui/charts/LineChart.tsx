import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Circle, Line, Path, Text as SvgText } from 'react-native-svg';

import { fontStack } from '#/core/device/fontStack';
import { themeobject } from '#/core/stage/theme';
import { curve } from '#/core/ui/charts/curve';
import { Marker } from '#/core/ui/charts/Marker';
import { Reveal } from '#/core/ui/charts/Reveal';
import { axisNumber, axisTicks, withRoom } from '#/core/ui/charts/scale';
import { useZoom, zoomable } from '#/core/ui/charts/useZoom';
import { look } from '#/core/ui/look';

export interface Point {
  value: number;
  label: string;
  /** What a tap shows and what a screen reader says. */
  marker: string;
}

type Props = {
  /** The name of the line, in the legend. */
  name: string;
  points: readonly Point[];
  width: number;
  height: number;
  colours?: { line: string; fill: string; circle: string };
};

const brand = { line: themeobject.main, fill: themeobject.main, circle: themeobject.main };
const small = { fontFamily: fontStack('sans-serif'), fontSize: 11 };
const foot = 22;
const top = 34;

/**
 * A line over a value axis. All points fit into the width; two fingers bring fewer of them closer. Circles, values and
 * labels are drawn where they have room.
 */
export const LineChart = ({ name, points, width, height, colours = brand }: Props) => {
  const [tapped, setTapped] = useState<string>();
  const { from, shown, handlers } = useZoom(points.length, 7);

  const ticks = axisTicks(points.map(({ value }) => value));
  const [low = 0, high = 1] = [ticks[0], ticks.at(-1)];
  const side = 12 + 6 * Math.max(...ticks.map((tick) => axisNumber(tick).length));
  const inner = { width: width - side - 2, height: height - foot - top - 26 };
  const step = inner.width / Math.max(1, shown);
  const yOf = (value: number) => top + inner.height * (1 - (value - low) / (high - low));

  // the line comes from the point before the first in view, and goes on to the next
  const first = Math.max(0, Math.floor(from) - 1);
  const inView = points.slice(first, Math.ceil(from + shown) + 1);
  const places = inView.map(({ value }, index) => ({ x: (first + index + 0.5 - from) * step, y: yOf(value) }));
  const line = curve(places);
  const ground = yOf(Math.max(0, low));
  // closer together, circles and values would hide the line
  const apart = step >= 12;
  const across = places.map(({ x }) => x);
  const labelled = withRoom(
    inView.map(({ label }) => label),
    across,
    inner.width,
  );
  const numbers = inView.map(({ value }) => axisNumber(value));
  const numbered = apart ? withRoom(numbers, across, inner.width) : [];
  const marked = inView.findIndex(({ marker }, index) => marker === tapped && across[index]! >= 0 && across[index]! <= inner.width);
  const place = places[marked];

  return (
    <View style={{ width, height }}>
      <View style={styles.frame}>
        <Svg width={side} height={height - 26} aria-hidden>
          {ticks.map((tick) => (
            <SvgText key={tick} x={side - 6} y={yOf(tick) + 4} textAnchor="end" {...small} fill={look.muted}>
              {axisNumber(tick)}
            </SvgText>
          ))}
        </Svg>
        <View style={styles.plot} {...handlers}>
          <Svg width={inner.width} height={height - 26} aria-hidden>
            {ticks.map((tick) => (
              <Line key={tick} x1={0} x2={inner.width} y1={yOf(tick)} y2={yOf(tick)} stroke={look.line} />
            ))}
            {places.length > 0 && <Path d={`${line}V${ground}H${places[0]!.x}Z`} fill={colours.fill} fillOpacity={45 / 255} />}
            <Path d={line} stroke={colours.line} strokeWidth={1} fill="none" />
            {places.map(
              ({ x, y }, index) => (apart || index === marked) && <Circle key={first + index} cx={x} cy={y} r={5} fill={colours.circle} />,
            )}
            {places.map(
              ({ x, y }, index) =>
                numbered[index] && (
                  <SvgText key={first + index} x={x} y={y - 9} textAnchor="middle" {...small} fill={look.ink}>
                    {numbers[index]}
                  </SvgText>
                ),
            )}
            {places.map(
              ({ x }, index) =>
                labelled[index] && (
                  <SvgText key={first + index} x={x} y={height - 26 - 7} textAnchor="middle" {...small} fill={look.muted}>
                    {inView[index]?.label}
                  </SvgText>
                ),
            )}
          </Svg>
          <View style={[styles.slots, { left: (first - from) * step, width: inView.length * step }]}>
            {inView.map(({ marker }, index) => (
              <View
                key={first + index}
                accessible
                role="button"
                aria-label={marker}
                style={styles.slot}
                onStartShouldSetResponder={() => true}
                onResponderRelease={() => setTapped(marker === tapped ? undefined : marker)}
              />
            ))}
          </View>
          {points.length > 0 && <Reveal from="left" time={1000} />}
          {place && tapped && (
            <Marker
              text={tapped}
              x={place.x / inner.width}
              y={1 - (place.y - 8) / (height - 26)}
              colour={themeobject.statusbar}
              textColour="white"
            />
          )}
        </View>
      </View>
      <View style={styles.legend}>
        <View style={[styles.sample, { backgroundColor: colours.line }]} />
        <Text style={styles.name}>{name}</Text>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  frame: { flex: 1, flexDirection: 'row', borderWidth: 1, borderColor: 'teal', backgroundColor: 'white', overflow: 'hidden' },
  plot: { ...zoomable, flex: 1, overflow: 'hidden' },
  slots: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row' },
  slot: { flex: 1 },
  legend: { height: 26, flexDirection: 'row', alignItems: 'center', gap: 6 },
  sample: { width: 10, height: 10 },
  name: { fontSize: 12, color: look.muted },
});
