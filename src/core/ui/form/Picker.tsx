import { Children, createContext, isValidElement, type ReactElement, type ReactNode, use, useState } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

type Value = string | number;
type ItemProps = { label: string; value: Value };

/** What an open picker's items share. */
export const StateContext = createContext<{ selected: ItemProps | undefined; change: (value: Value) => void; open: boolean }>({
  selected: undefined,
  change: () => {},
  open: false,
});

const same = (a: Value, b: Value) => String(a) === String(b);

export const PickerItem = ({ label, value }: ItemProps) => {
  const { selected, change } = use(StateContext);
  const current = selected !== undefined && same(selected.value, value);
  return (
    <Pressable role="button" aria-selected={current} style={styles.item} onPress={() => change(value)}>
      <Text style={[styles.text, current && styles.current]}>{label}</Text>
    </Pressable>
  );
};

type Props = Omit<PressableProps, 'style' | 'children' | 'onPress'> & {
  selectedValue?: Value;
  /** Gets the chosen value and the position of its item. */
  onValueChange?: (value: Value, index: number) => void;
  style?: StyleProp<ViewStyle>;
  /** Either shows the chevron. */
  iosIcon?: unknown;
  Icon?: unknown;
  children?: ReactNode;
};

/** A choice that opens in place. */
const InlinePicker = ({ selectedValue = 0, onValueChange, style, iosIcon, Icon: icon, children, ...touch }: Props) => {
  const [open, setOpen] = useState(false);
  const [seen, setSeen] = useState(selectedValue);
  if (seen !== selectedValue) {
    setSeen(selectedValue);
    setOpen(false);
  }
  const items = Children.toArray(children)
    .filter((child): child is ReactElement<ItemProps> => isValidElement(child))
    .map((child) => child.props);
  const selected = items.find((item) => same(item.value, selectedValue));
  const change = (value: Value) => {
    setOpen(false);
    onValueChange?.(
      value,
      items.findIndex((item) => same(item.value, value)),
    );
  };
  if (open) {
    return (
      <StateContext value={{ selected, change, open }}>
        <View style={style}>{children}</View>
      </StateContext>
    );
  }
  return (
    <Pressable role="button" aria-expanded={false} {...touch} onPress={() => setOpen(true)}>
      <View style={[styles.row, style]}>
        <Text style={[styles.text, { width: '80%' }]}>{selected?.label ?? ' '}</Text>
        {Boolean(iosIcon || icon) && (
          <View style={styles.chevron}>
            <Icon solid name="angle-down" color={look.muted} />
          </View>
        )}
      </View>
    </Pressable>
  );
};

export const Picker = Object.assign(InlinePicker, { Item: PickerItem });

const styles = StyleSheet.create({
  row: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center' },
  item: { minHeight: look.touch, justifyContent: 'center' },
  text: font.body,
  current: { fontWeight: 'bold' },
  chevron: { width: '20%', alignItems: 'flex-end' },
});
