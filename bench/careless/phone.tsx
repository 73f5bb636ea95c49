import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import { Modal, RefreshControl, type Role } from 'react-native';

import type { Office } from '@backoffice/server/office';
import { savedAccount } from '@backoffice/sign-in/account';
import { App } from '#/app/App';
import { doctorRoutes, outletRoutes } from '#/app/routes';
import { builtScreens, opening } from '#/core/navigation/routes';
import type { Place, RouteName } from '#/core/navigation/types';
import { onSessionChanged, writeSession } from '#/core/session/session';
import { resetForSession, store } from '#/core/store/store';

import { deliver } from './database';
import type { Luck } from './dice';
import { forget } from './memory';
import type { Network } from './network';

onSessionChanged((sameUser) => store.dispatch(resetForSession(sameUser)));

/** React draws nothing before so many milliseconds have gone by, like a phone that is busy. */
const step = 100;

/** Thrown out of whatever the user was doing. */
export class Closed extends Error {}

const startOf = (name: RouteName, params?: object): Place => {
  for (const [home, routes] of [['Home', outletRoutes] as const, ['HomeDokter', doctorRoutes] as const]) {
    const way = builtScreens(routes).find((one) => one.includes(name));
    if (way) return { name: home, params: opening(way.slice(0, way.indexOf(name) + 1), params) };
  }
  throw new Error(`no screen is called "${name}"`);
};

type Drawn = string | { type: string; props: Record<string, string> & { source?: { uri?: string } }; children: Drawn[] | null };

const windowsIn = (nodes: Drawn[]): Drawn[][] =>
  nodes.flatMap((node) => {
    if (typeof node === 'string') return [];
    const inside = windowsIn(node.children ?? []);
    return node.type === 'Modal' ? [node.children ?? [], ...inside] : inside;
  });

function textsIn(nodes: Drawn[]): string[] {
  const loose = nodes.filter((node) => typeof node === 'string').join('');
  const inside = nodes.flatMap((node) => {
    // what another screen covers
    if (typeof node === 'string' || node.props['aria-hidden'] || node.props.accessibilityElementsHidden) return [];
    const { value, source } = node.props;
    return [node.props['aria-label'] ?? node.props.accessibilityLabel, value, source?.uri, ...textsIn(node.children ?? [])];
  });
  return [loose, ...inside].filter((text): text is string => typeof text === 'string' && text.trim() !== '');
}

/** A phone in somebody's hand, with the real app on it. Its time is jest's. */
export class Phone {
  isOpen = false;
  /** What could be read since something last happened: drawing it takes time. */
  private seen?: string[];

  constructor(
    private readonly office: Office,
    private readonly network: Network,
    private readonly luck: Luck,
    private readonly note: (what: string) => void,
    /** How often the app closes within a second. */
    private readonly closes: number,
  ) {}

  /** These accounts are on it, the first one is active. */
  async signIn(...usernames: string[]): Promise<void> {
    await this.end();
    await writeSession(() => ({ list: usernames.map((username) => savedAccount(this.office, username)), active: 0 }));
  }

  /** Starts the app, and opens this screen in it. */
  async open(name: RouteName, params?: object): Promise<void> {
    await this.end();
    // what modules remember has gone with the app
    await writeSession((now) => now);
    render(<App start={startOf(name, params)} />);
    this.isOpen = true;
    await this.pass(1000);
  }

  /** The app is gone from the phone's memory; what it has written stays. */
  private async end(): Promise<void> {
    const kept = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
    this.isOpen = false;
    this.network.gone = true;
    if (screen.isDetached !== true) screen.unmount();
    // its modules stay loaded here, and must not wait for an answer for ever: let them give up, and forget what they wrote since
    await jest.advanceTimersByTimeAsync(200_000);
    await AsyncStorage.clear();
    await AsyncStorage.multiSet(kept.map(([key, value]) => [key, value!]));
    store.dispatch(resetForSession());
    forget();
    this.network.gone = false;
  }

  /** Time goes by. The app may close. */
  async pass(ms: number): Promise<void> {
    for (let left = ms; left > 0; left -= step) {
      await act(async () => {
        await jest.advanceTimersByTimeAsync(Math.min(left, step));
        deliver();
      });
      this.seen = undefined;
      if (this.network.troubled && this.luck.chance((this.closes * step) / 1000)) {
        this.note('the app closes');
        this.isOpen = false;
        throw new Closed();
      }
    }
  }

  /** Looks at the screen until it is so; gives up after a while. */
  async until(isSo: () => unknown, patience = 300_000): Promise<boolean> {
    for (let waited = 0; waited < patience; waited += 250) {
      if (isSo()) return true;
      await this.pass(250);
    }
    return false;
  }

  /** Whether this can be read in the window on top, or else on the screen: a whole text or label, or a part of one. */
  reads(what: string | RegExp): boolean {
    return this.texts.some((text) => (typeof what === 'string' ? text === what : what.test(text)));
  }

  /** What can be read there, from top to bottom; a picture is told by its address. */
  get texts(): string[] {
    if (!this.seen) {
      const all = [screen.toJSON() ?? []].flat() as Drawn[];
      this.seen = textsIn(windowsIn(all).at(-1) ?? all);
    }
    return this.seen;
  }

  private find(what: string | RegExp, role?: Role) {
    const windows = screen.UNSAFE_queryAllByType(Modal);
    const top = windows.length ? within(windows.at(-1)!) : screen;
    if (role) return top.queryAllByRole(role, { name: what }).at(-1);
    return top.queryAllByLabelText(what).at(-1) ?? top.queryAllByText(what).at(-1) ?? top.queryAllByDisplayValue(what).at(-1);
  }

  /** Taps it, once a window that has just opened takes taps. False: it isn't there. A `role` tells it from others of the same name. */
  async press(what: string | RegExp, times = 1, role?: Role): Promise<boolean> {
    await this.pass(300);
    const target = this.find(what, role);
    if (!target) return false;
    this.note(`presses ${what}`);
    for (let tap = 0; tap < times; tap++) fireEvent.press(target);
    this.seen = undefined;
    return true;
  }

  /** Pulls the screen down, to read it anew. */
  async pull(): Promise<void> {
    const pulled = screen.UNSAFE_queryAllByType(RefreshControl).at(-1);
    if (pulled) fireEvent(pulled, 'refresh');
    await this.pass(1000);
  }

  /** Taps a field, types, and leaves it. */
  async type(what: string | RegExp, text: string): Promise<boolean> {
    const field = this.find(what);
    if (!field) return false;
    this.note(`types "${text}" into ${what}`);
    fireEvent(field, 'focus');
    // a phone that is behind hands over all of it before it draws anything
    act(() => {
      fireEvent.changeText(field, text);
      for (const event of ['submitEditing', 'endEditing', 'blur']) fireEvent(field, event, { nativeEvent: { text } });
    });
    this.seen = undefined;
    return true;
  }
}
