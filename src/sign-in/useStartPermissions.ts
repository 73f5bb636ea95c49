import { useEffect } from 'react';

import { systemAlert } from '#/core/device/alert';
import { openAppSettings } from '#/core/device/links';
import { requestStartPermissions } from '#/core/device/permissions';

const reason = 'Tekan Ok untuk mengizinkan Aplikasi Ravika Mobile mengakses lokasi, kamera, file dan media';

/** Asks for what the phone must allow, and again until it does. */
export function useStartPermissions(): void {
  useEffect(() => {
    let left = false;
    const ask = async () => {
      const outcome = await requestStartPermissions().catch(() => 'not asked' as const);
      if (outcome === true || left) return;
      const again = () => {
        // a refusal for good can only be taken back in the settings
        if (outcome === false) void openAppSettings();
        void ask();
      };
      systemAlert('Permintaan Izin', reason, [{ text: 'Ok', onPress: again }], { cancelable: false });
    };
    void ask();
    return () => {
      left = true;
    };
  }, []);
}
