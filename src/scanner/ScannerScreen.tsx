import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useBackHandler } from '#/core/device/backButton';
import { vibrate } from '#/core/device/vibration';
import type { ScreenProps } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppDispatch } from '#/core/store/hooks';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { SearchField } from '#/core/ui/form/SearchField';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';
import { setScanBarcode } from '#/sale/state';

import { CodeCamera } from './CodeCamera';

export type ScannerParams = { backButton?: boolean; getBarcode?: (code: string) => void };

/** Reads one code for the screen that asked for it. Coming back to it reads the next one. */
export const ScannerScreen = (props: ScreenProps<ScannerParams>) => (useIsFocused() ? <Scanner {...props} /> : null);

const Scanner = ({ navigation, route }: ScreenProps<ScannerParams>) => {
  const dispatch = useAppDispatch();
  const { top } = useSafeAreaInsets();
  const [flashIsOn, setFlashIsOn] = useState(false);
  const [typed, setTyped] = useState('');
  const [code, setCode] = useState('');
  const back = () => navigation.goBack();
  useBackHandler(() => {
    back();
    return true;
  });

  const onBarCodeRead = (text: string) => {
    setFlashIsOn(false);
    setCode((first) => first || text.trim());
  };
  useScannedCodes(onBarCodeRead);
  const handOver = useEffectEvent(() => {
    vibrate();
    if (route.name.startsWith('BarcodePenjualanbatch')) dispatch(setScanBarcode(code));
    else route.params?.getBarcode?.(code);
    if (route.name === 'BarcodePenjualanbatchV2') navigation.navigate('menuSearchObat');
    else back();
  });
  // the torch is off by the time the code leaves
  useEffect(() => {
    if (code) handOver();
  }, [code]);

  return (
    <View style={[styles.page, { paddingTop: top }]}>
      <SearchField
        placeholder="Ketik atau pindai kode"
        value={typed}
        style={styles.typed}
        onChangeText={setTyped}
        onSubmitEditing={() => onBarCodeRead(typed)}
        onPressIcon={() => onBarCodeRead(typed)}
      />
      <CodeCamera reading={!code} enableTorch={flashIsOn} onCode={onBarCodeRead} />
      <Round
        icon={flashIsOn ? 'flash-off' : 'flash-on'}
        label={flashIsOn ? 'Matikan lampu' : 'Nyalakan lampu'}
        colour={look.white}
        ground={flashIsOn ? themeobject.materialred : themeobject.main}
        right={10}
        onPress={() => setFlashIsOn(!flashIsOn)}
      />
      {route.params?.backButton === true && (
        <Round
          icon="arrow-back"
          label="Kembali"
          colour={themeobject.main}
          ground={themeobject.containerbackground}
          left={10}
          onPress={back}
        />
      )}
      <ReadyForCodes />
    </View>
  );
};

type RoundProps = { icon: string; label: string; colour: string; ground: string; left?: number; right?: number; onPress: () => void };

/** A button that floats over the camera's picture. */
const Round = ({ icon, label, colour, ground, left, right, onPress }: RoundProps) => (
  <Pressable role="button" aria-label={label} style={[styles.round, { left, right, backgroundColor: ground }]} onPress={onPress}>
    <Icon type="MaterialIcons" name={icon} size={26} color={colour} />
  </Pressable>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.ink },
  typed: { margin: look.margin },
  round: {
    position: 'absolute',
    bottom: 10,
    width: 56,
    height: 56,
    borderRadius: look.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
