import type { Numeric } from '#/core/server/answer';

import { set, setIn, slice } from './slice';
import { types } from './types';

/** 1, as a number or a text, means that something new waits. */
export type NotifAlert = Record<'notif_chat' | 'notif_order' | 'notif_chat_pbf' | 'notif_order_pbf', Numeric>;

const initial = {
  cekVersiApp: { modalVersi: false, modalVersiMsg: '', modalVersiHeader: '', modalVersiLevel: 'force', versiStatus: true },
  /** The notice of the last menu that was found under maintenance. */
  cekMenu: { mnHeader: '', mnTitle: '', mnMessage: '' },
  cekNotifAlert: { notif_chat: 0, notif_order: 0, notif_chat_pbf: 0, notif_order_pbf: 0 } as NotifAlert,
  /** 1 means that the practice isn't connected to SatuSehat yet. */
  cekNotifAlertDokter: { notif_stg_satusehat: 0 },
  infoPopupHasBeenShown: false,
};

export type SystemState = typeof initial;

export const sistemReducer = slice<SystemState>(() => initial, {
  [types.sistemCekVersiSetModal]: setIn('cekVersiApp'),
  [types.sistemCekMenuMaintain]: setIn('cekMenu'),
  [types.sistemCekNotifAlert]: set('cekNotifAlert'),
  [types.sistemCekNotifAlertDokter]: set('cekNotifAlertDokter'),
  [types.sistemSetInfoPopup]: set('infoPopupHasBeenShown'),
});
