import { useRef, useState } from 'react';
import {
  Animated,
  type FlatList,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  StyleSheet,
  Text,
  View,
} from 'react-native';

import { nativeDriver } from '#/core/device/animation';
import type { PickerEntry } from '#/core/format/dates';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

const step = 45.5;

type Props = {
  /** What is chosen here: "Tahun". */
  label: string;
  entries: readonly PickerEntry[];
  value: number;
  onChange: (value: number) => void;
};

/** A long list of which three entries are in sight. The one in the middle is the largest, and chosen: by scrolling, or by a tap. */
export const Wheel = ({ label, entries, value, onChange }: Props) => {
  const [offset] = useState(() => new Animated.Value(0));
  const list = useRef<FlatList<PickerEntry>>(null);
  const [start] = useState(() => entries.findIndex((entry) => entry.value === value));
  const choose = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const middle = entries[Math.round(nativeEvent.contentOffset.y / step)];
    if (middle && middle.value !== value) onChange(middle.value);
  };
  const renderItem = ({ item, index }: { item: PickerEntry; index: number }) => {
    const near = { inputRange: [index - 1, index, index + 1].map((at) => at * step), extrapolate: 'clamp' as const };
    const scale = offset.interpolate({ ...near, outputRange: [0.8, 1, 0.8] });
    const opacity = offset.interpolate({ ...near, outputRange: [0.5, 1, 0.5] });
    const chosen = item.value === value;
    return (
      <Animated.View style={[styles.place, { opacity, transform: [{ scale }] }]}>
        <Pressable
          role="radio"
          aria-checked={chosen}
          style={styles.entry}
          onPress={() => {
            onChange(item.value);
            list.current?.scrollToOffset({ offset: index * step, animated: false });
          }}
        >
          <Text style={font.body}>{item.title}</Text>
          {chosen && <Icon name="check" size={16} />}
        </Pressable>
      </Animated.View>
    );
  };
  return (
    <View role="radiogroup" aria-label={label} style={styles.wheel}>
      <Animated.FlatList
        ref={list}
        data={entries}
        renderItem={renderItem}
        keyExtractor={({ title }) => title}
        getItemLayout={(_, index) => ({ length: step, offset: index * step, index })}
        initialScrollIndex={start}
        showsVerticalScrollIndicator={false}
        contentContainerStyle={styles.gap}
        snapToInterval={step}
        scrollEventThrottle={16}
        onScroll={Animated.event([{ nativeEvent: { contentOffset: { y: offset } } }], {
          useNativeDriver: nativeDriver,
          listener: choose,
        })}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  wheel: { flex: 1, height: 130 },
  // so that the first and the last can reach the middle
  gap: { paddingVertical: 45 },
  place: { height: step, paddingVertical: 1 },
  entry: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
    marginHorizontal: 8,
    borderWidth: 1,
    borderColor: look.edge,
    borderRadius: look.radius,
  },
});
