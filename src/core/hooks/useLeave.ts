import { useBackHandler } from '#/core/device/backButton';
import type { Navigation } from '#/core/navigation/types';
import type { Alerts } from '#/core/ui/dialog/useAlerts';

type Screen = Pick<Alerts, 'ask'> & { navigation: Pick<Navigation, 'goBack'>; isChanged: () => boolean };

/** What was entered is only given up when the user says so, also by the phone's back button. `back` is for the title bar. */
export function useLeave({ navigation, ask, isChanged }: Screen) {
  const leave = (go: () => void) => {
    if (isChanged()) ask({ message: 'Perubahan yang belum disimpan akan hilang. Lanjutkan?' }, go);
    else go();
  };
  const back = () => leave(() => navigation.goBack());
  useBackHandler(() => {
    if (!isChanged()) return false;
    back();
    return true;
  });
  return { leave, back };
}
