import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { getHariV2 } from '#/core/format/dates';
import { addButtonRoom } from '#/core/ui/AddButton';
import { Toggle } from '#/core/ui/form/Toggle';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';

import { dayPictures } from './dayPictures';
import { type Slot, slotText } from './slots';

type Props<S> = {
  day: number;
  slots: readonly S[];
  /** It is open at this moment. */
  lit: boolean;
  isOn: (slot: S) => boolean;
  onSwitch: (slot: S, on: boolean) => void;
  onRemove: (slot: S) => void;
  /** Opens a slot to change it. */
  onPress?: (slot: S) => void;
};

/** One day of a weekly schedule, each of its times with a switch. */
export function DayGroup<S extends Slot>({ day, slots, lit, isOn, onSwitch, onRemove, onPress }: Props<S>) {
  const name = getHariV2(day);
  return (
    <View style={styles.group}>
      <Image source={dayPictures[day]?.[lit ? 'on' : 'off']} style={styles.picture} />
      <View style={styles.texts}>
        <Text style={font.strong}>{name}</Text>
        {slots.map((slot, at) => {
          const time = slotText(slot);
          const called = `${name} ${time}`;
          return (
            <View key={at} style={styles.slot}>
              {onPress ? (
                <Pressable role="button" aria-label={`Ubah ${called}`} style={styles.time} onPress={() => onPress(slot)}>
                  <Text style={[font.body, { color: look.deep }]}>{time}</Text>
                </Pressable>
              ) : (
                <View style={styles.time}>
                  <Text style={font.body}>{time}</Text>
                </View>
              )}
              <Toggle aria-label={called} value={isOn(slot)} onValueChange={(on) => onSwitch(slot, on)} />
              <IconTouch label={`Hapus ${called}`} name="trash" color={look.danger} size={18} onPress={() => onRemove(slot)} />
            </View>
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: {
    flexDirection: 'row',
    gap: 12,
    paddingLeft: look.margin,
    // the button that floats there covers no control
    paddingRight: addButtonRoom,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
    backgroundColor: look.white,
  },
  picture: { width: 44, height: 44 },
  texts: { flex: 1 },
  slot: { minHeight: look.touch, flexDirection: 'row', alignItems: 'center', gap: 8 },
  time: { flex: 1, minHeight: look.touch, justifyContent: 'center' },
});
