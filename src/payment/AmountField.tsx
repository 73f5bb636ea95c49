import { useEffect, useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';

import { themeobject } from '#/core/stage/theme';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';

type Props = {
  label: string;
  value: string;
  /** The keypad writes into it. */
  active?: boolean;
  onSelect?: () => void;
  editable?: boolean;
  tintColor?: string;
  labelStyle?: StyleProp<TextStyle>;
  textStyle?: StyleProp<TextStyle>;
};

/** An amount that the payment keypad edits; one that isn't editable only tells. */
export const AmountField = ({
  label,
  value,
  active = false,
  onSelect,
  editable = true,
  tintColor = themeobject.main,
  labelStyle,
  textStyle,
}: Props) => (
  <Pressable
    role="button"
    aria-label={`${label} ${value}`}
    aria-selected={active}
    disabled={!editable}
    style={[styles.box, active && { borderColor: tintColor }, !editable && styles.locked]}
    onPress={onSelect}
  >
    <PoppinsText numberOfLines={2} style={[styles.label, active && { color: tintColor }, labelStyle]}>
      {label}
    </PoppinsText>
    <View style={styles.row}>
      <PoppinsText type="semibold" numberOfLines={1} adjustsFontSizeToFit style={[styles.value, textStyle]}>
        {value}
      </PoppinsText>
      {active ? <Cursor /> : <View style={styles.cursor} />}
    </View>
  </Pressable>
);

const Cursor = () => {
  const [on, setOn] = useState(true);
  useEffect(() => {
    const timer = setInterval(() => setOn((now) => !now), 500);
    return () => clearInterval(timer);
  }, []);
  return <View style={[styles.cursor, { backgroundColor: on ? 'rgb(85, 85, 85)' : 'white' }]} />;
};

const styles = StyleSheet.create({
  box: {
    flexGrow: 1,
    flexBasis: 0,
    minWidth: 0,
    justifyContent: 'space-between',
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: themeobject.lightgray,
    backgroundColor: 'white',
  },
  locked: { backgroundColor: themeobject.whitesmoke },
  label: { fontSize: 13, color: look.muted },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: 3, marginTop: 4 },
  value: { flexShrink: 1, fontSize: 20, textAlign: 'right', color: look.ink },
  cursor: { width: 2, height: 24 },
});
