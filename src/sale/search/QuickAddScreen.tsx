import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, Keyboard, StyleSheet, View } from 'react-native';
import { useStore } from 'react-redux';

import { useBackHandler } from '#/core/device/backButton';
import { useIsOpen } from '#/core/hooks/useIsOpen';
import { useTurns } from '#/core/hooks/useTurns';
import type { ScreenProps } from '#/core/navigation/types';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import type { RootState } from '#/core/store/store';
import { ReadyForCodes, useScannedCodes } from '#/core/ui/dialog/ScannedCodes';
import { betweenCodes, codeWaits, isBarcode, warnAndWait } from '#/core/ui/dialog/scanning';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { look, shadow } from '#/core/ui/look';
import { snackWarning } from '#/core/ui/toast';
import { setState } from '#/sale/state';

import { addByCode } from './addByCode';

/** Lies over the till while typed or scanned codes are looked up, and leaves by itself after the last one. */
export const QuickAddScreen = ({ navigation, route }: ScreenProps<{ goBack?: () => void }>) => {
  const dispatch = useAppDispatch();
  const store = useStore<RootState>();
  const client = useApolloClient();
  const busy = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  const { warn, alerts } = useAlerts();
  const leave = route.params?.goBack ?? (() => navigation.goBack());
  useBackHandler(() => true);

  const isOpen = useIsOpen();
  const turns = useTurns();
  const add = (code: string) => {
    const deal = async () => {
      if (!isOpen()) return undefined;
      dispatch(setState({ cari: code }));
      const outcome = await dispatch(addByCode(client));
      // the next code may be half typed: neither a message nor the end of this screen is to cut it
      await betweenCodes();
      if (!isOpen()) return undefined;
      if (outcome.kind === 'failed') snackWarning(outcome.message);
      if (outcome.kind === 'refused') await warnAndWait(warn, outcome.message, outcome.title);
      if (outcome.kind === 'unknown') {
        // the search would swallow what is scanned after a code that nobody knows
        if (isLast() && !isBarcode(code)) {
          Keyboard.dismiss();
          return navigation.replace('menuSearchObat');
        }
        if (code) await warnAndWait(warn, `${code}: Tidak ada Data`);
      }
      return isLast() && leave();
    };
    const turn = turns.take(codeWaits(deal));
    const isLast = () => turn === turns.last();
  };
  useScannedCodes(add);
  const begin = useEffectEvent(() => add(store.getState().transaksipenjualanReducer.cari));
  useEffect(() => begin(), []);

  return (
    <View style={styles.cover}>
      {/* not a dialog: that would take the focus from the till's search field */}
      {busy && <ActivityIndicator size="large" color={look.brand} style={styles.spinner} aria-label="Memuat" />}
      {/* a message leaves nothing with the focus */}
      <ReadyForCodes />
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  cover: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  spinner: { padding: 24, borderRadius: look.cardRadius, backgroundColor: look.white, ...shadow },
});
