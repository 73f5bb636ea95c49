import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { Marker } from '#/core/ui/charts/Marker';
import { Reveal } from '#/core/ui/charts/Reveal';
import { barScale } from '#/core/ui/charts/scale';
import { useZoom, zoomable } from '#/core/ui/charts/useZoom';
import { largeGrows, look } from '#/core/ui/look';

interface Bar {
  value: number | string;
  label: string;
  colour?: string;
  /** What a tap shows, and what a screen reader says after the label. Without it the bar can't be tapped. */
  marker?: string;
}

type BarChartProps = {
  bars: readonly Bar[];
  /** The least and the greatest number of bars across the width. */
  least?: number;
  most?: number;
  /** Where the axis begins while no bar goes below it. */
  lowest?: number;
  reveal?: 'left' | 'bottom';
  revealTime?: number;
  markerColour?: string;
  markerTextColour?: string;
};

/** Bars over their labels, without a value axis: a tap tells the value. Fills the place it is given. */
export const BarChart = ({
  bars,
  least = 7,
  most = 40,
  lowest,
  reveal = 'left',
  revealTime = 2000,
  markerColour,
  markerTextColour,
}: BarChartProps) => {
  const [tapped, setTapped] = useState<{ index: number; marker: string }>();
  const { from, shown, handlers } = useZoom(bars.length, least, most);
  const { heights, min, max } = barScale(
    bars.map(({ value }) => value),
    lowest,
  );
  const part = (height: number) => height / (max - min);
  const first = Math.floor(from);
  const inView = bars.slice(first, Math.ceil(from + shown));
  const row = { left: `${(100 * (first - from)) / shown}%`, width: `${(100 * inView.length) / shown}%` } as const;
  // another answer's value isn't what was tapped
  const marked =
    tapped && bars[tapped.index]?.marker === tapped.marker && tapped.index + 0.5 >= from && tapped.index + 0.5 <= from + shown && tapped;

  return (
    <View style={styles.chart} {...handlers}>
      <View style={styles.drawing}>
        <View style={[styles.bars, row]}>
          {inView.map(({ label, marker, colour = themeobject.main }, place) => {
            const index = first + place;
            const height = heights[index] ?? 0;
            const bar = {
              bottom: `${100 * part(Math.min(0, height) - min)}%`,
              height: `${100 * part(Math.abs(height))}%`,
              backgroundColor: colour,
            } as const;
            return (
              <Pressable
                key={index}
                role="button"
                aria-label={marker ? `${label}: ${marker}` : label}
                disabled={!marker}
                style={styles.slot}
                onPress={() => setTapped(marker && !(marked && marked.index === index) ? { index, marker } : undefined)}
              >
                <View style={[styles.bar, bar]} />
              </Pressable>
            );
          })}
        </View>
        {bars.length > 0 && <Reveal from={reveal} time={revealTime} />}
        {marked && (
          <Marker
            text={marked.marker}
            x={(marked.index + 0.5 - from) / shown}
            y={part(Math.max(0, heights[marked.index] ?? 0) - min)}
            colour={markerColour}
            textColour={markerTextColour}
          />
        )}
      </View>
      <View style={styles.axis}>
        <View style={[styles.labels, row]}>
          {inView.map(({ label }, place) => (
            <Text key={first + place} aria-hidden numberOfLines={2} maxFontSizeMultiplier={largeGrows} style={styles.label}>
              {shown > 7 ? label.replace(' ', '\n') : label}
            </Text>
          ))}
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  chart: { ...zoomable, flex: 1, overflow: 'hidden' },
  // over the highest bar its marker has room
  drawing: { flex: 1, marginTop: 30 },
  bars: { position: 'absolute', top: 0, bottom: 0, flexDirection: 'row' },
  slot: { flex: 1 },
  bar: { position: 'absolute', left: '10%', right: '10%', borderRadius: 2 },
  axis: { height: 36, borderTopWidth: 1, borderTopColor: look.line },
  labels: { position: 'absolute', top: 4, flexDirection: 'row' },
  label: { flex: 1, fontSize: 12, lineHeight: 14, textAlign: 'center', color: look.muted },
});
