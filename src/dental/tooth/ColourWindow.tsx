import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';

import { DialogCard } from '#/core/ui/dialog/DialogCard';
import { Popup } from '#/core/ui/dialog/Popup';
import { useShownDialog } from '#/core/ui/dialog/useDialog';
import { look } from '#/core/ui/look';
import { firstHue, hues, pureColours } from '#/dental/look';

import { hueOf, shadesOf } from './shades';

type Props = { visible: boolean; onPick: (colour: string) => void; onClose: () => void };

/** Any other colour to draw with. */
export const ColourWindow = ({ visible, ...card }: Props) => {
  const { phase } = useShownDialog(visible, 200);
  return (
    <Popup phase={phase} label="Pilih Warna" fadeIn={200} fadeOut={200} onPressOutside={card.onClose} onBack={card.onClose}>
      <Card {...card} />
    </Popup>
  );
};

const Card = ({ onPick, onClose }: Omit<Props, 'visible'>) => {
  const [hue, setHue] = useState(firstHue);
  const [chosen, choose] = useState(firstHue);
  const cells = (colours: string[], press: (colour: string) => void = choose) => (
    <View key={colours.join()} style={styles.row}>
      {colours.map((colour) => (
        <Pressable
          key={colour}
          role="button"
          aria-label={colour}
          style={[styles.cell, { backgroundColor: colour }]}
          onPress={() => press(colour)}
        />
      ))}
    </View>
  );
  const chooseHue = (colour: string) => {
    setHue(colour);
    choose(colour);
  };
  return (
    <DialogCard
      title="Pilih Warna"
      buttons={[
        { text: 'TUTUP', onPress: onClose },
        { text: 'Terapkan', kind: 'go', onPress: () => onPick(chosen) },
      ]}
    >
      <View style={styles.block}>{hues.map((row) => cells(row, chooseHue))}</View>
      <View style={styles.block}>{shadesOf(hueOf(hue)).map((row) => cells(row))}</View>
      <View style={styles.block}>{cells(pureColours)}</View>
      <View style={[styles.chosen, { backgroundColor: chosen }]} />
    </DialogCard>
  );
};

const styles = StyleSheet.create({
  block: { marginBottom: 8 },
  row: { flexDirection: 'row' },
  cell: { flex: 1, height: 28 },
  chosen: { alignSelf: 'center', width: 56, height: 56, borderWidth: 4, borderColor: look.line, borderRadius: look.round },
});
