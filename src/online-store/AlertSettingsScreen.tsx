import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import type { ScreenProps } from '#/core/navigation/types';
import { LogV2Notif } from '#/core/server/activityLog';
import { useSession } from '#/core/session/useSession';
import { ToggleRow } from '#/core/ui/form/Toggle';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, look } from '#/core/ui/look';

import { type Alert, type Alerts, readAlerts, switchAlert } from './alertSwitches';

const logged = ({ ntfOn, sndOn, vbrOn }: Alerts) => {
  const word = (on: boolean) => (on ? 'aktif' : 'tidak aktif');
  return { 'Notifikasi Order': word(ntfOn), Suara: word(sndOn), Getar: word(vbrOn) };
};

/** What calls this user to a new order. */
export const AlertSettingsScreen = ({ navigation }: ScreenProps) => {
  const uid = useSession('uid')?.uid;
  const [alerts, setAlerts] = useState<Alerts>();
  useEffect(() => {
    if (uid) void readAlerts(uid).then(setAlerts);
  }, [uid]);
  const [change] = useAction(async (alert: Alert, turnOn: boolean) => {
    if (!uid) return;
    const before = await readAlerts(uid);
    await switchAlert(uid, alert, turnOn);
    const after = await readAlerts(uid);
    setAlerts(after);
    void LogV2Notif({ payloadBefore: logged(before), payloadAfter: logged(after) });
  });
  const row = (alert: Alert, text: string) =>
    alerts && (
      <ToggleRow
        text={text}
        value={alerts[alert]}
        disabled={alert !== 'ntfOn' && !alerts.ntfOn}
        onValueChange={(on) => void change(alert, on)}
      />
    );
  return (
    <View style={styles.page}>
      <HeaderCustom navigation={navigation} title="Pengaturan Notifikasi" backButton light />
      <View style={styles.rows}>
        {row('ntfOn', 'Aktifkan Notifikasi')}
        <View style={styles.under}>
          {row('sndOn', 'Aktifkan Suara')}
          {row('vbrOn', 'Aktifkan Getar')}
        </View>
      </View>
    </View>
  );
};

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: look.white }, rows: column, under: { paddingLeft: 20 } });
