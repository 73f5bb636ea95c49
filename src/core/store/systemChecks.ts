import type { Dispatch } from '@reduxjs/toolkit';

import type { Answer } from '#/core/server/answer';
import { joinUrl, postForm } from '#/core/server/post';
import { readSession } from '#/core/session/session';
import { branch } from '#/core/stage/branch';
import { BASE_API_SATUSEHAT } from '#/core/stage/config';

import { inSession } from './inSession';
import type { NotifAlert, SystemState } from './system';
import { types } from './types';

type Body = Record<string, string | number | undefined>;

/** The fields of the answer, or nothing when none came. */
const bodyOf = (answer: Answer<unknown>): Body | undefined =>
  answer.kind === 'done' && typeof answer.data === 'object' && answer.data !== null ? (answer.data as Body) : undefined;

const ask = async (base: string, path: string, fields: object) => bodyOf(await postForm(joinUrl(base, path), fields, { done: 'any' }));

/** A refresh that nobody waits for; it says nothing when it fails. */
const refresh = (type: string, load: () => Promise<object>) => (dispatch: Dispatch) => {
  inSession(load, (payload) => ({ type, payload }))(dispatch).catch(() => undefined);
};

/** Asks whether orders or chats wait, in the online store and with wholesalers. */
export const sistemCheckNotif = () =>
  refresh(types.sistemCekNotifAlert, async (): Promise<NotifAlert> => {
    const { appid, reg, app_jenis } = await readSession('appid', 'reg', 'app_jenis');
    const store = await ask(branch.serverUrl, 'notification/notif-chat-dan-order-pasro', { a: appid });
    const wholesalers = await ask(branch.serverUrl7, 'notification/set-notifpbf', { a: appid, reg, app_jenis });
    return {
      notif_chat: 0,
      notif_order: 0,
      ...store,
      notif_chat_pbf: wholesalers?.['Chat PBF'] ?? '',
      notif_order_pbf: wholesalers?.['Order PBF'] ?? '',
    };
  });

/** Asks whether the private practice still has to be connected to SatuSehat. */
export const sistemCheckNotifDokter = () =>
  refresh(types.sistemCekNotifAlertDokter, async () => {
    const { appid, reg, uid } = await readSession('appid', 'reg', 'uid');
    // a practice is known there by its doctor
    const fields = { 'show-error-log': 'TRUE', kl_id: uid, a: appid, reg };
    const answer = await ask(BASE_API_SATUSEHAT(), 'prd-satusehat/get-organization-id', fields);
    return { notif_stg_satusehat: String(answer?.status) === '0' ? 1 : 0 };
  });

type Change<T> = { [K in keyof T]: { field: K; value: T[K] } }[keyof T];

/** @unused */
export const sistemVersiModalSet = (payload: Change<SystemState['cekVersiApp']>) => ({ type: types.sistemCekVersiSetModal, payload });
export const sistemBlockMenuSet = (payload: Change<SystemState['cekMenu']>) => ({ type: types.sistemCekMenuMaintain, payload });
/** @unused */
export const setInfoPopup = (payload: boolean) => ({ type: types.sistemSetInfoPopup, payload });
