import { OneSignal } from 'react-native-onesignal';

import { madeUpPushId } from '#/core/device/madeUpPushId';
import { branch } from '#/core/stage/branch';
import { ONESIGNAL_APP_ID } from '#/core/stage/config';

/** The development back office pushes nothing, and its app id is none that the push service knows. */
const served = branch.stage !== 'local';

/** What a notification says is nobody's business but the user's. */
const log = (what: string) => () => console.log(`OneSignal: notification ${what}`);

/** Registers the phone for pushes. A tapped one opens the app and leads nowhere else. */
export function startPush(): void {
  if (!served) return;
  OneSignal.initialize(ONESIGNAL_APP_ID());
  OneSignal.Notifications.addEventListener('click', log('clicked'));
  OneSignal.Notifications.addEventListener('foregroundWillDisplay', log('foreground'));
  OneSignal.Notifications.addEventListener('permissionChange', log('permission change'));
  void OneSignal.Notifications.requestPermission(true);
}

/** What the push service calls this phone; empty until it has answered once. */
export const pushId = async (): Promise<string> => (served ? ((await OneSignal.User.pushSubscription.getIdAsync()) ?? '') : madeUpPushId());
