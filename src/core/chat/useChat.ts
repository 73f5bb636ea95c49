import { useEffect, useState, useSyncExternalStore } from 'react';

import { onSessionChanged } from '#/core/session/session';

import { type Conversation, conversation, type Transport } from './conversation';
import type { Chat } from './messages';

/** Those on the screen, and those that still have something to send. */
const open = new Map<string, Conversation>();
onSessionChanged(() => {
  for (const chat of open.values()) chat.end();
  open.clear();
});

/** The conversation of that name, listening for as long as the screen is open. */
export function useConversation(name: string, transport: () => Transport): Conversation {
  const [chat] = useState(() => open.get(name) ?? conversation(transport()));
  useEffect(() => {
    open.set(name, chat);
    const stop = chat.open();
    return () => {
      stop();
      if (!chat.get().own.length) open.delete(name);
    };
  }, [name, chat]);
  return chat;
}

/** A part of it; its component is drawn again only when that part changes. */
export const useChat = <T>(chat: Conversation, part: (chat: Chat) => T): T => useSyncExternalStore(chat.subscribe, () => part(chat.get()));
