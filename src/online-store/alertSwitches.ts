import { multiGet, multiSet } from '#/core/device/keyValue';

/** What calls a user to a new order: all of it, its sound, its vibration. The texts are what the phone keeps for "on". */
const on = { ntfOn: '0', sndOn: '1', vbrOn: '2' };
const off = '9';

export type Alert = keyof typeof on;
export type Alerts = Record<Alert, boolean>;
const alerts = Object.keys(on) as Alert[];

/** Each user of a phone has switches of his own. What was never touched is on. */
export async function readAlerts(uid: string): Promise<Alerts> {
  const pairs = await multiGet(alerts.map((alert) => uid + alert));
  return Object.fromEntries(pairs.map(([, text], at) => [alerts[at]!, text !== off])) as Alerts;
}

/** Without notifications there is neither sound nor vibration; with them both come back. */
export async function switchAlert(uid: string, alert: Alert, turnOn: boolean): Promise<void> {
  const switched = alert === 'ntfOn' ? alerts : [alert];
  await multiSet(switched.map((one) => [uid + one, turnOn ? on[one] : off]));
}
