import AsyncStorage from '@react-native-async-storage/async-storage';
import type { ReactElement } from 'react';
import { DeviceEventEmitter } from 'react-native';
import { create } from 'react-test-renderer';

import type { Office } from '@backoffice/server/office';
import { savedAccount } from '@backoffice/sign-in/account';
import { App } from '#/app/App';
import { doctorRoutes, outletRoutes } from '#/app/routes';
import { navigation } from '#/core/navigation/container';
import { builtScreens, opening } from '#/core/navigation/routes';
import type { Place, RouteName } from '#/core/navigation/types';
import { onSessionChanged, writeSession } from '#/core/session/session';
import { resetForSession, store } from '#/core/store/store';

import { deliver } from './database';
import type { Luck } from './dice';
import { draw } from './drawing';
import { forget } from './memory';
import type { Network } from './network';

onSessionChanged((sameUser) => store.dispatch(resetForSession(sameUser)));

/** React draws nothing before so many milliseconds have gone by, like a phone that is busy. */
const step = 100;

let full = false;
/** An open app writes one thing after the other, and each takes a moment: what wasn't written when it closes never will be. */
let moment: (() => Promise<void>) | undefined;
let written = Promise.resolve();
const inTurn = async () => {
  if (moment) await (written = written.then(() => moment?.()));
};
const { multiSet, multiRemove, multiGet, getAllKeys } = AsyncStorage;
AsyncStorage.multiSet = async (pairs) => {
  if (full) throw new Error('database or disk is full');
  await inTurn();
  return multiSet(pairs);
};
AsyncStorage.multiRemove = async (keys) => {
  await inTurn();
  return multiRemove(keys);
};
AsyncStorage.multiGet = async (keys) => {
  if (moment) await written;
  return multiGet(keys);
};
AsyncStorage.getAllKeys = async () => {
  if (moment) await written;
  return getAllKeys();
};

/** Thrown out of whatever the user was doing. */
export class Closed extends Error {}

const startOf = (name: RouteName, params?: object): Place => {
  for (const [home, routes] of [['Home', outletRoutes] as const, ['HomeDokter', doctorRoutes] as const]) {
    const way = builtScreens(routes).find((one) => one.includes(name));
    if (way) return { name: home, params: opening(way.slice(0, way.indexOf(name) + 1), params) };
  }
  throw new Error(`no screen is called "${name}"`);
};

type Handler = (...given: unknown[]) => void;
type Props = Record<string, unknown> & { source?: { uri?: string }; refreshControl?: ReactElement<{ onRefresh?: () => void }> };
type Drawn = string | { type: string; props: Props; children: Drawn[] | null };
/** Something on the screen, and what it lies in. */
type Thing = { props: Props; label?: string; texts: string[]; within?: Thing };

const windowsIn = (nodes: Drawn[]): Exclude<Drawn, string>[] =>
  nodes.flatMap((node) => {
    if (typeof node === 'string') return [];
    const inside = windowsIn(node.children ?? []);
    return node.type === 'Modal' ? [node, ...inside] : inside;
  });

/** From top to bottom. */
function thingsIn(nodes: Drawn[], within?: Thing): Thing[] {
  return nodes.flatMap((node) => {
    // what another screen covers
    if (typeof node === 'string' || node.props['aria-hidden'] || node.props.accessibilityElementsHidden) return [];
    const { props, children } = node;
    const loose = children?.filter((child) => typeof child === 'string').join('');
    const label = (props['aria-label'] ?? props.accessibilityLabel) as string | undefined;
    const texts = [label, props.value, props.source?.uri, loose];
    const thing = { props, label, within, texts: texts.filter((text): text is string => typeof text === 'string' && text.trim() !== '') };
    return [thing, ...thingsIn(children ?? [], thing)];
  });
}

const nothing = () => {};
/** Whatever the app asks of something that is drawn, or tells it. */
const native = new Proxy({}, { get: () => nothing });

/** Tells it to the first one that listens, from the inside out. */
function tell(thing: Thing | undefined, events: string[], given: unknown): void {
  for (; thing; thing = thing.within) {
    const listener = events.map((event) => thing!.props[event]).find((one) => typeof one === 'function');
    if (listener) return (listener as Handler)(given);
  }
}

/** A phone in somebody's hand, with the real app on it. Its time is jest's. */
export class Phone {
  isOpen = false;
  private closing = false;
  private app?: ReturnType<typeof create>;
  /** What could be seen since something last happened: reading it takes time. */
  private seen?: Thing[];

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
    this.app = create(<App start={startOf(name, params)} />, { unstable_isConcurrent: true, createNodeMock: () => native });
    this.isOpen = true;
    moment = () => new Promise((done) => setTimeout(done, 10 + this.luck.upTo(200)));
    await this.pass(1000);
  }

  /** The app closes at this very moment, whatever it does. */
  close(): void {
    this.closing = this.isOpen;
  }

  /** Without room nothing more can be written. */
  hasRoom(is: boolean): void {
    if (full === is) this.note(is ? 'the phone has room again' : 'the phone has no room left');
    full = !is;
  }

  /** The app is gone from the phone's memory; what it has written stays. */
  async end(): Promise<void> {
    moment = undefined;
    const kept = await AsyncStorage.multiGet(await AsyncStorage.getAllKeys());
    this.isOpen = false;
    this.network.gone = true;
    this.app?.unmount();
    await this.draws();
    // its modules stay loaded here, and must not wait for an answer for ever: let them give up, and forget what they wrote since
    await jest.advanceTimersByTimeAsync(200_000);
    this.hasRoom(true);
    await AsyncStorage.clear();
    await AsyncStorage.multiSet(kept.map(([key, value]) => [key, value!]));
    store.dispatch(resetForSession());
    forget();
    this.network.gone = false;
  }

  private drew(): boolean {
    if (!draw()) return false;
    this.seen = undefined;
    return true;
  }

  /** The app draws what has changed, and goes on, until nothing changes any more. */
  private async draws(): Promise<void> {
    this.drew();
    do await new Promise(setImmediate);
    while (this.drew());
  }

  /** Time goes by. The app may close. */
  async pass(ms: number): Promise<void> {
    for (let left = ms; left > 0; left -= step) {
      await jest.advanceTimersByTimeAsync(Math.min(left, step));
      deliver();
      await this.draws();
      if (this.closing || (this.network.troubled && this.luck.chance((this.closes * step) / 1000))) {
        this.closing = false;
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

  private get things(): Thing[] {
    if (!this.seen) {
      this.seen = thingsIn(this.window ? (this.window.children ?? []) : this.drawn);
    }
    return this.seen;
  }

  private get drawn(): Drawn[] {
    return [this.app?.toJSON() ?? []].flat() as Drawn[];
  }

  /** The one on top. */
  private get window() {
    return windowsIn(this.drawn).at(-1);
  }

  /** What can be read there, from top to bottom; a picture is told by its address. */
  get texts(): string[] {
    return this.things.flatMap(({ texts }) => texts);
  }

  /** The work of a button goes on. */
  get spins(): boolean {
    return this.things.some(({ props }) => (props.accessibilityState as { busy?: boolean } | undefined)?.busy);
  }

  private find(what: string | RegExp, role?: string): Thing | undefined {
    const isIt = (text: string) => (typeof what === 'string' ? text.trim() === what : what.test(text));
    const meant = role ? this.things.filter((thing) => thing.props.role === role || thing.within?.props.role === role) : this.things;
    return meant.findLast(({ label }) => label && isIt(label)) ?? meant.findLast(({ texts }) => texts.some(isIt));
  }

  /** Taps it, once a window that has just opened takes taps. False: it isn't there. A `role` tells it from others of the same name. */
  async press(what: string | RegExp, times = 1, role?: string): Promise<boolean> {
    await this.pass(300);
    const target = this.find(what, role);
    if (!target) return false;
    this.note(`presses ${what}`);
    for (let tap = 0; tap < times; tap++) {
      tell(target, ['onClick', 'onPress'], {});
      await this.draws();
    }
    return true;
  }

  private switchOf(name: string): Thing | undefined {
    return this.things.findLast(({ label, props }) => label === name && typeof props.onChange === 'function');
  }

  /** How a switch stands; nothing when it isn't there. */
  isOn(name: string): boolean | undefined {
    const props = this.switchOf(name)?.props;
    return props && Boolean(props.on ?? props.value);
  }

  async flip(name: string): Promise<void> {
    const found = this.switchOf(name);
    if (!found) return;
    this.note(`switches ${name}`);
    tell(found, ['onChange'], { nativeEvent: { value: !this.isOn(name) } });
    await this.draws();
  }

  /** The phone's own back button: the window on top takes it, or else the screen. */
  private async back(): Promise<void> {
    this.note('presses back');
    if (this.window) (this.window.props.onRequestClose as Handler | undefined)?.({});
    else DeviceEventEmitter.emit('hardwareBackPress');
    await this.draws();
  }

  /** Presses it as long as something takes, and once more: that tap was on its way. */
  async hurry(takes: () => boolean): Promise<void> {
    for (let taps = 0; taps < 50 && takes(); taps++) {
      await this.back();
      await this.pass(200 + this.luck.upTo(100));
    }
    await this.back();
  }

  /** Something else than the user leads back from a screen, and asks nobody. */
  async leaveScreen(): Promise<void> {
    if (!navigation.canGoBack()) return;
    this.note('the screen is left');
    navigation.goBack();
    await this.draws();
  }

  /** Pulls the screen down, to read it anew. */
  async pull(): Promise<void> {
    this.things.findLast(({ props }) => props.refreshControl)?.props.refreshControl?.props.onRefresh?.();
    await this.pass(1000);
  }

  /** Taps a field, types, and leaves it. */
  async type(what: string | RegExp, text: string): Promise<boolean> {
    const field = this.find(what);
    if (!field) return false;
    this.note(`types "${text}" into ${what}`);
    tell(field, ['onFocus'], {});
    await this.draws();
    // a phone that is behind hands over all of it before it draws anything
    tell(field, ['onChangeText'], text);
    for (const event of ['onSubmitEditing', 'onEndEditing', 'onBlur']) tell(field, [event], { nativeEvent: { text } });
    await this.draws();
    return true;
  }
}
