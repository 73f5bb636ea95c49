import { type ChatEvent, emptyChat, type Medicine, type Message, next, type Own, type Page, type Written } from './messages';

/** What came of sending a message. */
export type Sent =
  /** It is there, as the server keeps it. */
  | { kind: 'done'; message: Message }
  /** It is surely not there. */
  | { kind: 'refused' }
  /** Nothing of it has left the phone; it is tried again. */
  | { kind: 'waits' }
  /** It may be there: a lost answer, an odd one. */
  | { kind: 'unknown' };

export type Heard = {
  /** The line stands, for the first time or again: what was missed is fetched. */
  joined: () => void;
  arrived: (message: Message) => void;
  read: () => void;
  /** The whole conversation, newest first, from a server that tells it at each change. */
  whole: (rows: Message[]) => void;
};

/** How one kind of conversation reaches its server. What it tells of is there for sure. */
export type Transport = {
  /** Listens until its end is called. */
  open: (heard: Heard) => () => void;
  /** The page behind the `shown` newest messages; rejects when it can't be had. Without it, `whole` tells everything. */
  page?: (shown: number) => Promise<Page>;
  /** The message as it will be on the server. Its id holds from here on. */
  compose: (written: Written) => Message;
  /** Says by itself why something was refused. */
  send: (message: Own) => Promise<Sent>;
  /** One that went out without an answer is there after all: the other side may not have heard of it. */
  found?: (message: Message) => void;
};

const patience = 5_000;

/**
 * One conversation: what is shown and what goes out. It knows no screen, and sends on when its screen has closed.
 * Texts go out one after the other, pictures beside them. What may have arrived goes out again only through `again`.
 */
export function conversation(transport: Transport, later: (run: () => void, ms: number) => void = setTimeout) {
  let chat = emptyChat;
  const listeners = new Set<() => void>();
  const tell = (event: ChatEvent) => {
    const before = chat;
    chat = next(chat, event);
    if (chat !== before) for (const listener of [...listeners]) listener();
  };

  let asked = 0;
  let looking = false;
  /** An answer was lost: before anything else goes out, the newest page tells what is there. */
  let doubtful = false;
  /** Those that went out without an answer. */
  const untold = new Set<string>();
  const tellFound = () => chat.kept.forEach((message) => untold.delete(message.id) && transport.found?.(message));
  let resting = false;
  let away = false;

  async function look(): Promise<void> {
    if (away) return;
    if (!transport.page) return sendOn();
    const mine = (asked += 1);
    looking = true;
    tell({ is: 'asked' });
    const page = await transport.page(0).catch(() => undefined);
    if (mine !== asked) return;
    looking = false;
    if (page) {
      doubtful = false;
      tell({ is: 'newest', ...page });
      tellFound();
      sendOn();
      if (wanted) void older();
    } else {
      tell({ is: 'no newest' });
      rest();
    }
  }

  const goOn = () => (doubtful ? void look() : sendOn());

  /** Tries again after a while, for as long as something hasn't gone out. */
  function rest(): void {
    if (away || resting || !chat.own.some(({ state }) => state === 'waiting' || state === 'unanswered')) return;
    resting = true;
    later(() => {
      resting = false;
      goOn();
    }, patience);
  }

  function sendOn(): void {
    if (away || looking) return;
    const waiting = chat.own.filter(({ state }) => state === 'waiting');
    if (!waiting.length) return;
    if (doubtful && transport.page) return void look();
    // one that went out before: newer messages may hide that it is there
    const hidden = ({ since }: Own) => since !== undefined && !chat.ended && !chat.kept.some(({ id }) => id === since);
    if (waiting.some(hidden) && transport.page) return void (chat.kept.length ? older() : look());
    const busy = chat.own.some(({ state, local }) => state === 'sending' && !local);
    const text = busy ? undefined : waiting.find(({ local }) => !local);
    for (const message of waiting) if (message === text || message.local) void send(message);
  }

  async function send(message: Own): Promise<void> {
    const { id } = message;
    untold.delete(id);
    tell({ is: 'own', id, state: 'sending' });
    const newest = chat.kept[0];
    const sent = await transport.send(message).catch((): Sent => ({ kind: 'unknown' }));
    if (sent.kind === 'waits') {
      tell({ is: 'own', id, state: 'waiting' });
      return rest();
    }
    if (sent.kind === 'done') {
      // something else arrived meanwhile: only the server knows which was first
      const crossed = chat.kept[0] !== newest;
      tell({ is: 'arrived', message: sent.message, from: id });
      if (crossed) return look();
    } else if (sent.kind === 'refused') tell({ is: 'refused', id });
    else {
      untold.add(id);
      tell({ is: 'own', id, state: 'unanswered' });
      doubtful = true;
      return look();
    }
    sendOn();
  }

  let fetching = false;
  let wanted = false;
  /** The next page of older messages; one at a time. */
  async function older(): Promise<void> {
    const after = chat.kept.at(-1)?.id;
    if (fetching || chat.ended || after === undefined || !transport.page) return;
    // its offset is the number of rows, and only a page tells which of the latest are there
    wanted = looking || chat.loose > 0;
    if (wanted) return looking ? undefined : look();
    fetching = true;
    const page = await transport.page(chat.kept.length).catch(() => undefined);
    fetching = false;
    if (!page) return rest();
    const shown = chat.kept.length;
    tell({ is: 'older', after, ...page });
    tellFound();
    if (chat.kept.length > shown || chat.ended) return sendOn();
    // all of it is known: some newer ones are missing
    tell({ is: 'gap' });
    void look();
  }

  return {
    get: () => chat,
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    open(): () => void {
      const stop = transport.open({
        joined: () => void look(),
        arrived(message) {
          const newest = chat.kept[0];
          tell({ is: 'arrived', message });
          // told of late: only the server knows which was first
          if (newest && chat.kept[0] !== newest && message.at <= newest.at) void look();
        },
        read: () => tell({ is: 'read' }),
        whole: (rows) => {
          tell({ is: 'asked' });
          tell({ is: 'newest', rows, ended: true });
        },
      });
      void look();
      return stop;
    },
    look,
    older,
    type: (text: string) => tell({ is: 'typed', text }),
    choose: (medicine?: Medicine) => tell({ is: 'chosen', medicine }),
    /** Sends what is in the box, or the picture with that address on the phone. */
    write(local?: string): void {
      const { text, medicine } = chat.box;
      if (!local && !text.trim()) return;
      const written = { text: local ? '' : text, medicine, local };
      tell({ is: 'written', written, message: transport.compose(written) });
      sendOn();
    },
    /** The user wants an unanswered or failed message sent again: unless the server turns out to have it. */
    again(id: string): void {
      const state = chat.own.find((message) => message.id === id)?.state;
      if (state !== 'unanswered' && state !== 'failed') return;
      doubtful ||= state === 'unanswered';
      tell({ is: 'own', id, state: 'waiting' });
      sendOn();
    },
    drop: (id: string) => tell({ is: 'dropped', id }),
    /** Nothing is asked for and nothing goes out until `comeBack`: another account has the phone. */
    leave: () => void (away = true),
    comeBack(): void {
      away = false;
      goOn();
    },
  };
}

export type Conversation = ReturnType<typeof conversation>;
