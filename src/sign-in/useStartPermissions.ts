import { useEffect } from 'react';
import { AppState } from 'react-native';

import { systemAlert } from '#/core/device/alert';
import { openAppSettings } from '#/core/device/links';
import { requestStartPermissions } from '#/core/device/permissions';

const reason = 'Tekan Ok untuk mengizinkan Aplikasi Ravika Mobile mengakses lokasi, kamera, file dan media';

/** Ends when the user is back from the app's settings. */
const visitSettings = () =>
  new Promise<void>((done) => {
    let away = false;
    const watch = AppState.addEventListener('change', (state) => {
      if (state === 'active' && away) {
        watch.remove();
        done();
      }
      away ||= state === 'background';
    });
    openAppSettings().catch(() => {
      watch.remove();
      done();
    });
  });

/** Asks for what the phone must allow, and again until it does. */
export function useStartPermissions(): void {
  useEffect(() => {
    let left = false;
    const ask = async () => {
      const outcome = await requestStartPermissions().catch(() => 'not asked' as const);
      if (outcome === true || left) return;
      const again = async () => {
        // a refusal for good can only be taken back in the settings
        if (outcome === false) await visitSettings();
        await ask();
      };
      systemAlert('Permintaan Izin', reason, [{ text: 'Ok', onPress: () => void again() }], { cancelable: false });
    };
    void ask();
    return () => {
      left = true;
    };
  }, []);
}
