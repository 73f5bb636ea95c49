import { useApolloClient } from '@apollo/client/react';
import { useEffect, useEffectEvent } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import type { ScreenProps } from '#/core/navigation/types';
import { themeobject } from '#/core/stage/theme';
import { useAppDispatch, useAppSelector } from '#/core/store/hooks';
import { snackWarning } from '#/core/ui/toast';
import { useAlerts } from '#/core/ui/useAlerts';
import { useIsOpen } from '#/core/ui/useIsOpen';

import { addByCode } from './addByCode';

/** Lies over the till while a typed or scanned code is looked up, and leaves by itself. */
export const QuickAddScreen = ({ navigation, route }: ScreenProps<{ goBack?: () => void }>) => {
  const dispatch = useAppDispatch();
  const client = useApolloClient();
  const busy = useAppSelector((state) => state.transaksipenjualanReducer.loadingPJ);
  const { warn, alerts } = useAlerts();
  const leave = route.params?.goBack ?? (() => navigation.goBack());
  useBackHandler(() => true);

  const isOpen = useIsOpen();
  const run = useEffectEvent(async () => {
    const outcome = await dispatch(addByCode(client));
    if (!isOpen()) return;
    if (outcome.kind === 'unknown') return navigation.replace('menuSearchObat');
    if (outcome.kind === 'refused') return warn(outcome.message, { title: outcome.title, after: leave });
    if (outcome.kind === 'failed') snackWarning(outcome.message);
    return leave();
  });
  useEffect(() => void run(), []);

  return (
    <View style={styles.cover}>
      {/* not a dialog: that would take the focus from the till's search field */}
      {busy && <ActivityIndicator size="large" color={themeobject.main} style={styles.spinner} aria-label="Memuat" />}
      {alerts}
    </View>
  );
};

const styles = StyleSheet.create({
  cover: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  spinner: { padding: 24, borderRadius: 12, backgroundColor: 'white', boxShadow: '0 2px 12px rgba(0, 0, 0, 0.25)' },
});
