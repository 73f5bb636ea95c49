import { useEffect, useState, useSyncExternalStore } from 'react';

import { onSessionChanged } from '#/core/session/session';

import { type Conversation, conversation, type Transport } from './conversation';
import type { Chat } from './messages';

/** Those on the screen, and those that still have something to send. */
let open = new Map<string, Conversation>();
/** The same of each user who isn't signed in: what he has written waits for him. */
const away = new Map<string, typeof open>();
onSessionChanged((_, left, came) => {
  for (const chat of open.values()) chat.leave();
  away.set(left, open);
  open = (came && away.get(came)) || new Map<string, Conversation>();
  away.delete(came);
  for (const chat of open.values()) chat.comeBack();
});

/** The conversation of that name, listening for as long as the screen is open. */
export function useConversation(name: string, transport: () => Transport): Conversation {
  const [chat] = useState(() => open.get(name) ?? conversation(transport()));
  useEffect(() => {
    // by the time the screen closes they may be another user's
    const mine = open;
    mine.set(name, chat);
    const stop = chat.open();
    return () => {
      stop();
      if (!chat.get().own.length) mine.delete(name);
    };
  }, [name, chat]);
  return chat;
}

const nothing = () => () => {};

/** How the last message stands that the user has written there, as long as it isn't sent. */
export function useUnsent(name: string) {
  const chat = open.get(name);
  return useSyncExternalStore(chat?.subscribe ?? nothing, () => chat?.get().own.at(-1)?.state);
}

/** A part of it; its component is drawn again only when that part changes. */
export const useChat = <T>(chat: Conversation, part: (chat: Chat) => T): T => useSyncExternalStore(chat.subscribe, () => part(chat.get()));
