import { StyleSheet, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { BarChart } from '#/core/ui/charts/BarChart';
import { ChartCard } from '#/core/ui/charts/ChartCard';

type Props = {
  title: string;
  /** Oldest first. */
  dataValue: readonly { y: number }[];
  dataX: readonly string[];
  /** The place of the bar with a colour of its own. */
  dataHighlights: number;
  warnaBar: { active: string; inactive: string };
  isDisabled?: boolean;
  onPress?: () => void;
};

/** One bar a period, the current one in a colour of its own. Fills the height of its place. */
export const DashboardBarChart = ({ title, dataValue, dataX, dataHighlights, warnaBar, isDisabled, onPress }: Props) => (
  <ChartCard title={title} isDisabled={isDisabled} style={styles.card} onPressTitle={onPress}>
    <View style={styles.chart}>
      <BarChart
        bars={dataValue.map(({ y }, index) => ({
          value: y,
          label: dataX[index] ?? '',
          colour: index === dataHighlights ? warnaBar.active : warnaBar.inactive,
          marker: plainCurrency(y, 2),
        }))}
      />
    </View>
  </ChartCard>
);

const styles = StyleSheet.create({ card: { flex: 1, marginTop: 20 }, chart: { flex: 1, padding: 8 } });
