import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { SeveralChips } from '#/core/ui/form/Chip';
import { FilterForm } from '#/core/ui/form/FilterForm';
import { font } from '#/core/ui/look';

import { type FilterGroup, isChosen, type OrderFilter, toggled } from './filter';

type Props = {
  /** The one in force. */
  filter: OrderFilter;
  groups: FilterGroup[];
  onApply: (filter: OrderFilter) => void;
  onReset: () => void;
};

/** What is chosen here counts once it is applied; it is forgotten when the sheet closes. */
export const OrderFilterForm = ({ filter, groups, onApply, onReset }: Props) => {
  const [draft, setDraft] = useState(filter);
  return (
    <FilterForm title="Filter" apply="Cari Data Order" onApply={() => onApply(draft)} onReset={onReset}>
      {groups.map(({ title, options }) => (
        <View key={title} style={styles.group}>
          <Text style={font.strong}>{title}</Text>
          <SeveralChips
            label={title}
            options={options}
            isChosen={(choice) => isChosen(draft, choice)}
            onToggle={(choice) => setDraft(toggled(draft, choice))}
          />
        </View>
      ))}
    </FilterForm>
  );
};

const styles = StyleSheet.create({ group: { gap: 8 } });
