export type Medicine = { name: string; price: string; /** As its server gave it. */ record: object };

/** One message, whatever server keeps it. */
export type Message = {
  /** The same for every copy of it, whichever way it comes. */
  id: string;
  mine: boolean;
  text: string;
  /** Milliseconds since 1970, by the writer's clock. */
  at: number;
  author?: string;
  medicine?: Medicine;
  /** Its key in the storage. */
  picture?: string;
  /** The picture on this phone, for as long as the conversation is open. */
  local?: string;
  /** Where the other side tells it. */
  read?: boolean;
};

/** What the user has put together. */
export type Written = { text: string; medicine?: Medicine; local?: string };

/**
 * waiting: nothing of it has left the phone. sending: on its way. unanswered: it may be there or not. failed: it isn't
 * there, and the box held something else, so that it couldn't go back.
 */
type OwnState = 'waiting' | 'sending' | 'unanswered' | 'failed';
export type Own = Message & {
  state: OwnState;
  written: Written;
  /** The newest row there was when it first went out, '' for none: only what came after can tell whether it is there. */
  since?: string;
};

export type Page = { rows: Message[]; /** Nothing older is left. */ ended: boolean };

export type Chat = {
  /** What is on the server, newest first. */
  kept: Message[];
  /** So many at the front came after the newest page was asked for. */
  fresh: number;
  /** So many at the front came by themselves since a page last showed them: others may be missing among them. */
  loose: number;
  /** Own messages that aren't known to be there, oldest first. They count for no page. */
  own: Own[];
  ended: boolean;
  newest: 'loading' | 'failed' | 'done';
  /** The box that the user types in, and the medicine that waits above it. */
  box: Omit<Written, 'local'>;
};

export const emptyChat: Chat = { kept: [], fresh: 0, loose: 0, own: [], ended: false, newest: 'loading', box: { text: '' } };

export type ChatEvent =
  | { is: 'asked' }
  /** What is shown has a gap somewhere. */
  | { is: 'gap' }
  | ({ is: 'newest' } & Page)
  | { is: 'no newest' }
  /** The page behind the row `after`. */
  | ({ is: 'older'; after: string } & Page)
  /** A live message, or what the server made of the own message `from`. */
  | { is: 'arrived'; message: Message; from?: string }
  /** The other side has read everything. */
  | { is: 'read' }
  | { is: 'typed'; text: string }
  | { is: 'chosen'; medicine: Medicine | undefined }
  /** A picture leaves the text in the box. */
  | { is: 'written'; message: Message; written: Written }
  | { is: 'own'; id: string; state: OwnState }
  | { is: 'refused'; id: string }
  | { is: 'dropped'; id: string };

/** The conversation with other rows from the server: what is there is no longer on its way, and what was read stays read. */
function keep(chat: Chat, rows: Message[], change: Partial<Chat>): Chat {
  const before = new Map([...chat.own, ...chat.kept].map((message) => [message.id, message]));
  const kept = rows.map((row) => {
    const old = before.get(row.id);
    if (!old || old === row) return row;
    const now = { ...row, ...((old.read || row.read) && { read: true }), ...(old.local && { local: old.local }) };
    // the same object: the list doesn't draw its row again
    return JSON.stringify(old) === JSON.stringify(now) ? old : now;
  });
  const there = new Set(rows.map(({ id }) => id));
  return { ...chat, kept, own: chat.own.filter(({ id }) => !there.has(id)), ...change };
}

export function next(chat: Chat, event: ChatEvent): Chat {
  const own = (id: string, change: (message: Own) => Own[]) =>
    chat.own.flatMap((message) => (message.id === id ? change(message) : [message]));
  switch (event.is) {
    case 'asked':
      return { ...chat, fresh: 0, newest: chat.newest === 'failed' ? 'loading' : chat.newest };
    case 'gap':
      return { ...chat, loose: chat.kept.length };
    case 'no newest':
      return chat.newest === 'done' ? chat : { ...chat, newest: 'failed' };
    case 'newest': {
      const here = new Set(event.rows.map(({ id }) => id));
      const since = chat.kept.slice(0, chat.fresh).filter(({ id }) => !here.has(id));
      const known = chat.kept.slice(chat.loose);
      // the page doesn't reach down to what is certain: what is older is asked for again
      const joint = known.findLastIndex(({ id }) => here.has(id));
      const older = joint < 0 ? [] : known.slice(joint + 1);
      const ended = event.ended || (older.length > 0 && chat.ended);
      return keep(chat, [...since, ...event.rows, ...older], { fresh: since.length, loose: since.length, newest: 'done', ended });
    }
    case 'older': {
      // the list has started over meanwhile
      if (chat.kept.at(-1)?.id !== event.after) return chat;
      const here = new Set(event.rows.map(({ id }) => id));
      const known = chat.kept.slice(chat.loose);
      const there = new Set(known.map(({ id }) => id));
      // one that came too late to be told from a new one finds its place
      const stays = ({ id }: Message) => !here.has(id);
      const front = chat.kept.slice(0, chat.loose).filter(stays);
      const fresh = chat.kept.slice(0, chat.fresh).filter(stays).length;
      const rows = [...front, ...known, ...event.rows.filter(({ id }) => !there.has(id))];
      return keep(chat, rows, { fresh, loose: front.length, ended: event.ended });
    }
    case 'arrived': {
      const { message, from } = event;
      if (from !== undefined && from !== message.id) return next(next(chat, { is: 'dropped', id: from }), { is: 'arrived', message });
      if (chat.kept.some(({ id }) => id === message.id)) return chat;
      return keep(chat, [message, ...chat.kept], { fresh: chat.fresh + 1, loose: chat.loose + 1 });
    }
    case 'read': {
      const read = <M extends Message>(message: M): M => (message.mine && !message.read ? { ...message, read: true } : message);
      return {
        ...chat,
        kept: chat.kept.map(read),
        own: chat.own.map((message) => (message.state === 'sending' ? read(message) : message)),
      };
    }
    case 'typed':
      return { ...chat, box: { ...chat.box, text: event.text } };
    case 'chosen':
      return { ...chat, box: { ...chat.box, medicine: event.medicine } };
    case 'written': {
      const { message, written } = event;
      return { ...chat, own: [...chat.own, { ...message, state: 'waiting', written }], box: written.local ? chat.box : { text: '' } };
    }
    case 'own':
      return {
        ...chat,
        own: own(event.id, ({ since, ...message }) => {
          const went = event.state === 'sending' ? (since ?? chat.kept[0]?.id ?? '') : since;
          return [{ ...message, state: event.state, ...(went !== undefined && event.state !== 'failed' && { since: went }) }];
        }),
      };
    case 'refused': {
      const written = chat.own.find(({ id }) => id === event.id)?.written;
      const free = !chat.box.text && !chat.box.medicine;
      if (!written || written.local || !free) return next(chat, { is: 'own', id: event.id, state: 'failed' });
      return { ...chat, own: own(event.id, () => []), box: written };
    }
    case 'dropped':
      return { ...chat, own: own(event.id, () => []) };
  }
}
