import { useEffect, useRef, useState } from 'react';
import { Animated, Easing, StyleSheet, Text, View, type ViewProps } from 'react-native';
import Svg, { Circle, Path, Text as SvgText } from 'react-native-svg';

import { fontStack } from '#/core/device/fontStack';
import { computePercent } from '#/core/format/records';
import { themeobject } from '#/core/stage/theme';
import { ChartCard } from '#/core/ui/charts/ChartCard';
import { labelPlace, sector, sliceAt, slicesOf } from '#/core/ui/charts/pie';
import { look } from '#/core/ui/look';

export type PieSlice = {
  title: string;
  number: number;
  color: string;
  /** What a tap on the slice shows; a list has a line for each text. */
  marker?: unknown;
};

type Props = ViewProps & { title?: string; data?: readonly PieSlice[]; isDisabled?: boolean; onPressTitle?: () => void };

const sample: PieSlice[] = [
  { title: 'Pasien Baru 60', number: 60, color: themeobject.main },
  { title: 'Pasien Lama 40', number: 40, color: themeobject.materialgreen },
];
const whole = 2 * Math.PI;
const size = 200;

const linesOf = (marker: unknown): string[] =>
  Array.isArray(marker) ? marker.filter((line) => typeof line === 'string') : [String(marker ?? '-')];

/** A card with a legend and a pie that unfolds when it first shows. */
export const PieChart = ({ title = 'Title', data = sample, ...card }: Props) => {
  const sweep = useUnfolding();
  const [tip, setTip] = useState<{ x: number; y: number; index: number }>();
  const slices = slicesOf(data.map(({ number }) => number));
  const share = (index: number) => computePercent({ data, index, key: 'number' });
  const tap = (x: number, y: number) => {
    const index = sliceAt(slices, x - size / 2, y - size / 2)?.index ?? -1;
    if (Math.hypot(x - size / 2, y - size / 2) <= size / 2) setTip(tip?.index === index ? undefined : { x, y, index });
  };

  return (
    <ChartCard title={title} {...card}>
      <View style={styles.legend}>
        {data.map(({ title: name, color, marker }, index) => {
          const text = `${name} (${share(index)}%)`;
          return (
            <View key={index} accessible aria-label={marker ? `${text}: ${linesOf(marker).join(', ')}` : text} style={styles.entry}>
              <View style={[styles.mark, { backgroundColor: color }]} />
              <Text numberOfLines={1} style={styles.name}>
                {text}
              </Text>
            </View>
          );
        })}
      </View>
      <View style={styles.foot}>
        <View
          role="img"
          aria-label={title}
          style={styles.pie}
          onStartShouldSetResponder={() => true}
          onResponderRelease={({ nativeEvent }) => tap(nativeEvent.locationX, nativeEvent.locationY)}
        >
          <View style={styles.drawing}>
            <Svg width={size} height={size} viewBox="-100 -100 200 200">
              {slices.length === 0 && <Circle r={100} fill="#eee" />}
              {slices.map(({ index, start, end }) => (
                <Path key={index} d={sector(start * sweep, end * sweep)} fill={data[index]?.color} stroke="white" strokeWidth={2.5} />
              ))}
              {slices.map(({ index, start, end }) => (
                <Share key={index} text={share(index)} {...labelPlace(start * sweep, end * sweep, share(index))} />
              ))}
              {slices.length === 0 && <Share text={0} x={0} y={0} colour={look.muted} />}
            </Svg>
          </View>
        </View>
        {tip && (
          <View style={[styles.tip, { top: tip.y - 17, minWidth: size - tip.x + 6 }]}>
            <View role="status" aria-live="polite" style={styles.box}>
              {(tip.index < 0 ? ['0'] : linesOf(data[tip.index]?.marker)).map((line, index) => (
                <Text key={index} style={styles.line}>
                  {line}
                </Text>
              ))}
            </View>
          </View>
        )}
      </View>
    </ChartCard>
  );
};

const Share = ({ text, x, y, colour = 'white' }: { text: number; x: number; y: number; colour?: string }) => (
  <SvgText x={x} y={y + 6} textAnchor="middle" fontFamily={fontStack('sans-serif')} fontSize={16} fill={colour}>{`${text}%`}</SvgText>
);

/** The angle over which the slices are spread. */
function useUnfolding(): number {
  const [sweep, setSweep] = useState(0.1 * Math.PI);
  const angle = useRef(new Animated.Value(0.1 * Math.PI)).current;
  useEffect(() => {
    angle.addListener(({ value }) => setSweep(value));
    // every step is a new drawing, which the phone can't make by itself
    const unfold = Animated.timing(angle, { toValue: whole, duration: 1500, easing: Easing.inOut(Easing.quad), useNativeDriver: false });
    unfold.start();
    return () => {
      unfold.stop();
      angle.removeAllListeners();
    };
  }, [angle]);
  return sweep;
}

const styles = StyleSheet.create({
  legend: { paddingTop: 8, paddingLeft: 15 },
  entry: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 24 },
  mark: { width: 10, height: 10, borderRadius: 5 },
  name: { maxWidth: '50%', fontSize: 14, color: look.ink },
  foot: { margin: 10 },
  pie: { alignSelf: 'flex-end', width: size, height: size },
  drawing: { pointerEvents: 'none' },
  // begins at the finger, or as much further left as its text needs
  tip: { position: 'absolute', right: 0, alignItems: 'flex-start', pointerEvents: 'none' },
  box: { paddingHorizontal: 6, borderRadius: 2, backgroundColor: 'yellow' },
  line: { fontSize: 16, lineHeight: 20, color: 'black' },
});
