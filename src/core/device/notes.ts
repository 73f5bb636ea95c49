import { shared } from '#/core/hooks/shared';

import { getItem, removeItem, setItem } from './keyValue';

/** What a phone without room didn't take, by its key; null: that there is nothing any more. */
const unwritten = shared<Record<string, string | null>>({});

/** Whether the phone would say something else after a restart. */
export const isUnwritten = (key: string): boolean => key in unwritten.get();

export const readNote = async (key: string): Promise<string | null> => (isUnwritten(key) ? unwritten.get()[key]! : getItem(key));

/**
 * Notes how far something has come, or with null that it has ended. Work goes on without room, too: the note then holds until the
 * app closes. With `surely` it is refused instead, and the one before stays.
 */
export async function writeNote(key: string, text: string | null, surely?: boolean): Promise<void> {
  try {
    await (text === null ? removeItem(key) : setItem(key, text));
    const { [key]: _, ...others } = unwritten.get();
    unwritten.set(others);
  } catch (error) {
    if (surely) throw error;
    console.log(`${key} not written down:`, (error as Error).message);
    unwritten.set({ ...unwritten.get(), [key]: text });
  }
}
