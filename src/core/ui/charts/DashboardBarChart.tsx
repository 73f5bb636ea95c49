import { StyleSheet, View } from 'react-native';

import { plainCurrency } from '#/core/format/money';
import { BarChart } from '#/core/ui/charts/BarChart';
import { ChartCard } from '#/core/ui/charts/ChartCard';
import { useColumns } from '#/core/ui/columns';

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

/** One bar a period, the current one in a colour of its own. */
export const DashboardBarChart = ({ title, dataValue, dataX, dataHighlights, warnaBar, isDisabled, onPress }: Props) => {
  const { width } = useColumns();
  return (
    <ChartCard title={title} isDisabled={isDisabled} style={{ height: width / 1.3 }} onPressTitle={onPress}>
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
};

const styles = StyleSheet.create({ chart: { flex: 1, padding: 8 } });
