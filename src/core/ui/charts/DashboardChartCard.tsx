import { StyleSheet, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { BarChart } from '#/core/ui/charts/BarChart';
import { ChartCard } from '#/core/ui/charts/ChartCard';
import { useColumns } from '#/core/ui/columns';

type Props = {
  title?: string;
  onPressTitle?: () => void;
  isDisabled?: boolean;
  /** Oldest first. */
  values?: readonly { y: number | string; marker?: string }[];
  titleX?: readonly string[];
  /** One colour a bar; the theme's main colour for those that have none. */
  barColor?: readonly string[];
  /** A tapped bar tells its value. */
  marker?: boolean;
  /** Decimals of the values that are told. */
  markercomma?: number;
  markerColor?: string;
  textColor?: string;
  /** How many bars fit across the width. */
  visibleRange?: { x: { min: number; max: number } };
};

const seven = <T,>(value: T): T[] => Array.from({ length: 7 }, () => value);

/** A short series as bars, each in its own colour. */
export const DashboardChartCard = ({
  title = 'Judul Grafik',
  onPressTitle,
  isDisabled,
  values = seven({ y: 1 }),
  titleX = seven('1'),
  barColor = [],
  marker = false,
  markercomma = 2,
  markerColor,
  textColor,
  visibleRange = { x: { min: 7, max: 40 } },
}: Props) => {
  const { width } = useColumns();
  return (
    <ChartCard title={title} isDisabled={isDisabled} style={{ height: 0.7 * width }} onPressTitle={onPressTitle}>
      <View style={styles.chart}>
        <BarChart
          bars={values.map(({ y, marker: own }, index) => ({
            value: y,
            label: titleX[index] ?? '',
            colour: barColor[index],
            marker: marker ? own || plainCurrency(y, markercomma) : undefined,
          }))}
          least={visibleRange.x.min}
          most={visibleRange.x.max}
          lowest={-0.12}
          reveal="bottom"
          revealTime={1600}
          markerColour={markerColor}
          markerTextColour={textColor}
        />
      </View>
    </ChartCard>
  );
};

const styles = StyleSheet.create({ chart: { flex: 1, padding: 8 } });
