import { renderHook } from '@testing-library/react-native';

import { writeSession } from '#/core/session/session';

import { conversation, type Heard, type Sent, type Transport } from './conversation';
import type { Message, Written } from './messages';
import { useConversation } from './useChat';

/** The same numbers for the same seed. */
function dice(seed: number) {
  let state = seed;
  const roll = () => {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  };
  return { chance: (share: number) => roll() < share, pick: <T>(list: T[]): T => list[Math.floor(roll() * list.length)]! };
}

const settle = () => new Promise((done) => setImmediate(done));

/** A server and two people who write to each other over lines that lose, delay and double. */
function world(seed: number) {
  const { chance, pick } = dice(seed);
  const log: { id: string; by: string; text: string }[] = [];
  const due: (() => void)[] = [];
  let trouble = 0.15;
  const late = () => new Promise<void>((done) => due.push(done));
  const people = ['a', 'b'].map((me) => {
    const row = ({ id, by, text }: (typeof log)[number]): Message => ({ id, text, at: 0, mine: by === me });
    let line: Heard | undefined;
    let count = 0;
    const chat = conversation(
      {
        open: (heard) => {
          line = heard;
          return () => (line = undefined);
        },
        page: async (shown) => {
          await late();
          if (chance(trouble)) throw new Error('lost on its way');
          const rows = log
            .toReversed()
            .slice(shown, shown + 5)
            .map(row);
          await late();
          if (chance(trouble)) throw new Error('answer lost');
          return { rows, ended: rows.length < 5 };
        },
        compose: ({ text }: Written) => ({ id: `${me}${(count += 1)}`, text, at: 0, mine: true }),
        send: async ({ id, text }): Promise<Sent> => {
          if (chance(trouble)) return { kind: 'waits' };
          await late();
          if (chance(trouble)) return { kind: 'unknown' };
          if (chance(trouble)) return { kind: 'refused' };
          const entry = { id, by: me, text };
          const store = () => {
            log.push(entry);
            for (const { hear } of people) hear(entry);
          };
          if (chance(trouble)) {
            // it comes in when nobody waits for the answer any more
            due.push(store);
            return { kind: 'unknown' };
          }
          store();
          await late();
          return chance(trouble) ? { kind: 'unknown' } : { kind: 'done', message: row(entry) };
        },
      },
      (run) => due.push(run),
    );
    // live messages come late and doubled, but in their order; a line that breaks loses what was on it
    let coming: (typeof log)[number][] = [];
    let down = false;
    const hear = (entry: (typeof log)[number]) => {
      if (down) return;
      for (const copy of chance(trouble) ? [entry, entry] : [entry]) {
        coming.push(copy);
        due.push(() => {
          const first = coming.shift();
          if (first) line?.arrived(row(first));
        });
      }
    };
    const lineBreaks = () => {
      coming = [];
      down = true;
      due.push(() => {
        down = false;
        line?.joined();
      });
    };
    return { me, chat, hear, row, lineBreaks };
  });
  return { people, log, due, chance, pick, heal: () => (trouble = 0) };
}

test('what was written without a network goes out once it is back, though no screen looks at the conversation any more', async () => {
  let offline = true;
  const later: (() => void)[] = [];
  const sent: string[] = [];
  const chat = conversation(
    {
      open: () => () => undefined,
      page: async () => {
        if (offline) throw new Error('no network');
        return { rows: [], ended: true };
      },
      compose: ({ text }) => ({ id: text, text, at: 0, mine: true }),
      send: async (message) => {
        if (offline) return { kind: 'waits' };
        sent.push(message.text);
        return { kind: 'done', message };
      },
    },
    (run) => later.push(run),
  );
  const close = chat.open();
  await settle();
  chat.type('Halo');
  chat.write();
  await settle();
  close();
  offline = false;
  for (let tries = 0; tries < 3; tries++) {
    later.shift()?.();
    await settle();
  }
  expect(sent).toEqual(['Halo']);
});

test('what has not gone out when another account takes the phone waits for its writer, and is neither shown nor sent meanwhile', async () => {
  const accounts = [1, 2].map((id) => ({ datalogin: { id, affid: '101' }, token: { token: `t${id}`, refreshToken: '' } }));
  const signIn = (active: number) => writeSession(() => ({ list: accounts, active }));
  let offline = true;
  const sent: string[] = [];
  const line = (): Transport => ({
    open: () => () => undefined,
    compose: ({ text }) => ({ id: text, text, at: 0, mine: true }),
    send: async (message) => {
      if (offline) return { kind: 'waits' };
      sent.push(message.text);
      return { kind: 'done', message };
    },
  });
  const openChat = () => renderHook(() => useConversation('patient', line));

  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  await signIn(0);
  const first = openChat();
  first.result.current.type('Halo');
  first.result.current.write();
  await settle();
  await signIn(1);
  first.unmount();
  offline = false;
  const other = openChat();
  jest.advanceTimersByTime(60_000);
  await settle();
  expect([sent, other.result.current.get().own]).toEqual([[], []]);
  other.unmount();
  await signIn(0);
  await settle();
  expect(sent).toEqual(['Halo']);
  jest.useRealTimers();
});

test('a message that is told of after a later one finds its place', async () => {
  const message = (text: string, at: number): Message => ({ id: text, text, at, mine: false });
  const [first, second] = [message('Ada?', 1000), message('Ada.', 2000)];
  let rows: Message[] = [];
  let line: Heard | undefined;
  const chat = conversation({
    open(heard) {
      line = heard;
      return () => undefined;
    },
    page: async () => ({ rows, ended: true }),
    compose: () => first,
    send: async () => ({ kind: 'refused' }),
  });
  chat.open();
  await settle();
  rows = [second, first];
  line!.arrived(second);
  line!.arrived(first);
  await settle();
  expect(chat.get().kept).toEqual(rows);
});

test.each([1, 2, 3])(
  'two people over a bad line: nothing lost, nothing twice, in the end both see what the server has (%i)',
  async (seed) => {
    const { people, log, due, chance, pick, heal } = world(seed);
    const typed: { me: string; text: string }[] = [];
    for (const { chat } of people) chat.open();

    const faults = () => {
      const sent = new Set(log.map(({ text }) => text));
      const twice = sent.size < log.length ? ['sent twice'] : [];
      return people.reduce((found, { me, chat }) => {
        const { kept, own, box } = chat.get();
        const shown = [...kept, ...own].map(({ id }) => id);
        const here = new Set([box.text, ...own.map(({ text }) => text)]);
        const lost = typed.filter(({ me: by, text }) => by === me && !sent.has(text) && !here.has(text)).map(({ text }) => `lost: ${text}`);
        return [...found, ...lost, ...(new Set(shown).size < shown.length ? [`${me} sees one twice`] : [])];
      }, twice);
    };
    const happen = async () => {
      due.splice(due.indexOf(pick(due)), 1)[0]?.();
      await settle();
    };
    const calm = async () => {
      while (due.length) await happen();
    };

    for (let step = 0; step < 1000; step++) {
      const { me, chat, lineBreaks } = pick(people);
      if (chance(0.15)) {
        if (!chat.get().box.text) {
          typed.push({ me, text: `${me} says ${step}` });
          chat.type(`${me} says ${step}`);
        }
        chat.write();
      } else if (chance(0.03)) lineBreaks();
      else if (chance(0.05)) void chat.older();
      else if (chance(0.05)) for (const { id, state } of chat.get().own) if (state === 'failed') chat.again(id);
      if (due.length) await happen();
      expect(faults()).toEqual([]);
    }

    heal();
    await calm();
    for (const { chat } of people) {
      while (chat.get().own.length || chat.get().box.text) {
        chat.write();
        for (const { id } of chat.get().own) chat.again(id);
        await calm();
      }
    }
    for (const { chat, lineBreaks, row } of people) {
      lineBreaks();
      await calm();
      while (!chat.get().ended) {
        void chat.older();
        await calm();
      }
      expect(chat.get().kept).toEqual(log.toReversed().map(row));
    }
    expect(faults()).toEqual([]);
    expect(log.length).toBeGreaterThan(40);
  },
);
