import { useEffect, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle } from 'react-native';

import { FieldFrame, labelRoom } from '#/core/ui/form/Field';
import { font, largeGrows } from '#/core/ui/look';

import { cursor } from './look';

type Props = {
  label: string;
  value: string;
  /** The keypad writes into it. */
  active?: boolean;
  onSelect?: () => void;
  editable?: boolean;
  tintColor?: string;
  textStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
};

/** An amount that the payment keypad edits; one that isn't editable only tells. */
export const AmountField = ({ label, value, active = false, onSelect, editable = true, tintColor, textStyle, style }: Props) => (
  <FieldFrame label={label} focused={active} tintColor={tintColor} readOnly={!editable} style={[styles.field, style]}>
    <Pressable
      role="button"
      aria-label={`${label} ${value}`}
      aria-selected={active}
      disabled={!editable}
      style={styles.amount}
      onPress={onSelect}
    >
      <Text numberOfLines={1} adjustsFontSizeToFit maxFontSizeMultiplier={largeGrows} style={[styles.value, textStyle]}>
        {value}
      </Text>
      {active ? <Cursor /> : <View style={styles.cursor} />}
    </Pressable>
  </FieldFrame>
);

const Cursor = () => {
  const [on, setOn] = useState(true);
  useEffect(() => {
    const timer = setInterval(() => setOn((now) => !now), 500);
    return () => clearInterval(timer);
  }, []);
  return <View style={[styles.cursor, { backgroundColor: on ? cursor.on : cursor.off }]} />;
};

const styles = StyleSheet.create({
  field: { flexGrow: 1, flexBasis: 0, minWidth: 0 },
  amount: {
    flexGrow: 1,
    minHeight: 53,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: 3,
    paddingTop: labelRoom,
    paddingBottom: 4,
    paddingLeft: 12,
    paddingRight: 8,
  },
  value: { ...font.title, flexShrink: 1, textAlign: 'right' },
  cursor: { width: cursor.width, height: cursor.height },
});
