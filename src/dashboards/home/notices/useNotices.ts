import type { ApolloClient } from '@apollo/client';
import { useApolloClient } from '@apollo/client/react';
import { useCallback, useEffect, useRef, useState, useSyncExternalStore } from 'react';

import { systemAlert } from '#/core/device/alert';
import { buildNumber } from '#/core/device/info';
import { getItem, setItem } from '#/core/device/keyValue';
import { getSekarang } from '#/core/format/dates';
import type { Navigation } from '#/core/navigation/types';
import { isRefusal } from '#/core/server/graphClient';
import type { ResultOf } from '#/core/server/graphql';
import { cekVersi, infoPopUp } from '#/dashboards/home/documents';

import { checkPopUpDaily, type Seen } from './daily';

type Answer = NonNullable<ResultOf<typeof infoPopUp>['infoPopUpV3']>;
export type InfoPopUp = NonNullable<NonNullable<Answer['data']>[number]>;
/** "force" blocks the app until it has been updated. */
type Update = { type: string; message: string; level: string };

const present = (list: Answer['data'] | undefined) => (list ?? []).filter((one): one is InfoPopUp => one !== null);

const key = 'infoPopUps';
async function seenPopups(): Promise<Seen[]> {
  try {
    return (JSON.parse((await getItem(key)) ?? '{}') as { list?: Seen[] }).list ?? [];
  } catch {
    return [];
  }
}

/** The popups and the banner. None when the server doesn't answer. */
async function cekPopUpInfo(client: ApolloClient, appjenis: string) {
  const asked = client.mutate({ mutation: infoPopUp, variables: { input: { appjenis } }, fetchPolicy: 'no-cache' });
  const answer = (await asked.catch(() => undefined))?.data?.infoPopUpV3;
  return { popups: present(answer?.data), banner: present(answer?.dataBanner)[0] };
}

/** Each once a day on one phone, whoever is signed in: what this gives counts as shown. */
async function takeDue(popups: InfoPopUp[]): Promise<InfoPopUp[]> {
  const { due, list } = checkPopUpDaily(popups, await seenPopups(), getSekarang(undefined, true));
  // a full phone shows them again, and still hears of a new version
  await setItem(key, JSON.stringify({ list })).catch((error: Error) => console.log('popups shown:', error.message));
  return due;
}

/** What an outdated app is told. */
async function cekV(client: ApolloClient): Promise<Update | undefined> {
  const input = { versi: buildNumber, os: 'android', time: String(Date.now()) };
  const { data } = await client.mutate({ mutation: cekVersi, variables: { input }, fetchPolicy: 'no-cache' });
  const { status, type, message, level } = data?.mutCekVersiZuMob ?? {};
  return status === false ? { type: type ?? '', message: message ?? '', level: level || 'force' } : undefined;
}

/** Whether the home is in front, whichever of its tabs. */
const isInFront = (navigation: Navigation) => navigation.getParent()?.isFocused() ?? true;

function useInFront(navigation: Navigation): boolean {
  const watch = useCallback(
    (changed: () => void) => {
      const home = navigation.getParent();
      const ends = [home?.addListener('focus', changed), home?.addListener('blur', changed)];
      return () => ends.forEach((end) => end?.());
    },
    [navigation],
  );
  return useSyncExternalStore(watch, () => isInFront(navigation));
}

/** What the back office has to tell whoever opens the home. What comes late waits for them there: a cashier is scanning by then. */
export function useNotices(navigation: Navigation, app_jenis: string) {
  const client = useApolloClient();
  const inFront = useInFront(navigation);
  const [unread, setUnread] = useState<InfoPopUp[]>([]);
  const [popups, setPopups] = useState<InfoPopUp[]>([]);
  const [banner, setBanner] = useState<InfoPopUp>();
  const [update, setUpdate] = useState<Update>();
  useEffect(() => {
    let open = true;
    const load = async () => {
      const found = await cekPopUpInfo(client, app_jenis);
      if (!open) return;
      setUnread(found.popups);
      setBanner(found.banner);
      try {
        const outdated = await cekV(client);
        if (open) setUpdate(outdated);
      } catch (error) {
        if (open && isInFront(navigation) && !isRefusal(error)) systemAlert('Gagal memvalidasi versi Ravika Mobile');
      }
    };
    void load();
    return () => {
      open = false;
    };
  }, [client, app_jenis, navigation]);
  // the phone may close the app before anybody is back to read them: they count as shown only here
  useEffect(() => {
    if (!inFront || !unread.length) return;
    void takeDue(unread).then((due) => {
      setUnread([]);
      setPopups((now) => [...now, ...due]);
    });
  }, [inFront, unread]);
  const closed = useRef(0);
  // they lie one above the other: the second tap of a double one was meant for the window that has just closed
  const once = (close: () => void) => () => {
    if (Date.now() - closed.current < 400) return;
    closed.current = Date.now();
    close();
  };
  return {
    /** The one on top. */
    popup: inFront ? popups.at(-1) : undefined,
    closePopup: once(() => setPopups(popups.slice(0, -1))),
    banner,
    update: inFront ? update : undefined,
    closeUpdate: once(() => setUpdate(undefined)),
  };
}
