import AsyncStorage from '@react-native-async-storage/async-storage';

import { Office } from '@backoffice/server/office';
import { getSekarang } from '#/core/format/dates';

import { moveClock, trueTime } from './clock';
import { connect } from './database';
import { dice, type Luck } from './dice';
import { Network, type Wire } from './network';
import { Closed, Phone } from './phone';

/** lost: told as saved, but not there. doubled: there several times. misreported: told otherwise, or something else than what was entered. */
export type Fault = 'lost' | 'doubled' | 'misreported';

export type User = {
  office: Office;
  phone: Phone;
  network: Network;
  luck: Luck;
  /** Stands in the story of a failure. */
  note: (what: string) => void;
  wrong: (fault: Fault, what: string) => void;
};

export type Trade = {
  /** Something new to do. */
  begin: () => void;
  /** Opens the app where it is done: at first, and whenever it has closed. */
  open: () => Promise<void>;
  /** The next thing that the user does, not always the wisest. True once the work is done, and was told as done. */
  act: () => Promise<boolean>;
  /** The day is over, and all is well: `act` brings what is still open to its end. */
  evening?: () => void;
  /** After each piece of work, or in the evening: holds what the user was told and wanted against what the server has. */
  check: () => void | Promise<void>;
};

type Options = Wire & {
  /** How often the app closes within a second. */
  closes?: number;
  trade: (user: User) => Promise<Trade> | Trade;
};

const rounds = Number(process.env.ROUNDS) || 3;
const first = Number(process.env.SEED) || (process.env.ROUNDS ? Date.now() % 1e9 : 1);
/** So many pieces of work are done one after the other, at the same outlet. */
const day = 10;
const tries = 80;
const morning = Date.parse('2026-12-21T08:00:00');

/** One piece of work. Halfway through the user's patience all is well again, and it has to come to its end. */
async function round({ phone, network, note, wrong }: User, trade: Trade, evening = false): Promise<void> {
  const calm = () => {
    network.troubled = false;
    phone.hasRoom(true);
  };
  network.troubled = true;
  if (evening) {
    calm();
    trade.evening!();
  } else trade.begin();
  let open = phone.isOpen;
  for (let acts = 0; acts < (evening ? day : 1) * tries; acts++) {
    if (acts === tries / 2 && !evening) {
      note('all is well again');
      calm();
    }
    try {
      if (!open) await trade.open();
      open = true;
      if (await trade.act()) return evening || !trade.evening ? trade.check() : undefined;
      await phone.pass(300);
    } catch (error) {
      if (!(error instanceof Closed)) throw error;
      open = false;
    }
  }
  wrong('misreported', `it never ends: ${phone.texts.join(' | ')}`);
}

/**
 * Lets a careless user do one piece of work after the other, on the real app, over a network and servers that fail in every way.
 * `ROUNDS=1000 SEED=5 npx jest buyer --selectProjects careless` does it more often, or again.
 */
export function careless(name: string, { trade: enter, closes = 0.01, ...wire }: Options): void {
  test(
    `${name}: nothing is lost, doubled or misreported`,
    async () => {
      for (const said of ['log', 'warn', 'error'] as const) console[said] = () => {};
      jest.useFakeTimers({ now: morning, doNotFake: ['nextTick', 'queueMicrotask', 'setImmediate'] });
      const office = new Office({ quiet: true });
      const found: Record<Fault, number> = { lost: 0, doubled: 0, misreported: 0 };
      const stories: string[] = [];
      for (let done = 0; done < rounds; done += day) {
        // the platform's stand-ins remember every call
        jest.clearAllMocks();
        await AsyncStorage.clear();
        const luck = dice(first + done);
        moveClock(0);
        // no day reaches midnight: then what is for today would be yesterday's. Ten have one date, as their books take long to make
        jest.setSystemTime(morning + (Math.floor((first + done) / day / 10) % 60) * 86_400_000);
        const start = trueTime();
        const story = [`SEED=${first + done}`];
        let failed = false;
        let last = '';
        const note = (what: string) => {
          if (what !== last) story.push(`${((trueTime() - start) / 1000).toFixed(1)} ${what}`);
          last = what;
        };
        const wrong = (fault: Fault, what: string) => {
          found[fault] += 1;
          failed = true;
          note(`${fault.toUpperCase()}: ${what}`);
        };
        office.reset(() => getSekarang(new Date(trueTime())));
        const network = new Network(office, luck, note, wire);
        globalThis.fetch = network.fetch;
        connect({ office, luck, network });
        const phone = new Phone(office, network, luck, note, closes);
        const user = { office, phone, network, luck, note, wrong };
        const trade = await enter(user);
        for (let piece = 0; piece < Math.min(day, rounds - done) && !failed; piece++) {
          note(`piece ${piece + 1}`);
          await round(user, trade);
        }
        if (trade.evening && !failed) await round(user, trade, true);
        // what is left open would go on beside the next phone
        await phone.end();
        if (failed) stories.push([story[0], ...story.slice(1).slice(-(Number(process.env.LINES) || 60))].join('\n  '));
      }
      if (process.env.ROUNDS) process.stderr.write(`${name}: ${rounds} rounds, ${JSON.stringify(found)}\n`);
      expect(stories.slice(0, 3).join('\n\n')).toBe('');
    },
    240_000 + rounds * 20_000,
  );
}
