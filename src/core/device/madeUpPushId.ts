import { getItem, setItem } from '#/core/device/keyValue';

/** Stands for a push id where no push service gives one; the same at every start. */
export async function madeUpPushId(): Promise<string> {
  const kept = await getItem('made-up-push-id');
  if (kept) return kept;
  const id = 'xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx'.replaceAll('x', () => Math.floor(Math.random() * 16).toString(16));
  await setItem('made-up-push-id', id);
  return id;
}
