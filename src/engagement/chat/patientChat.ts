import type { ApolloClient } from '@apollo/client';
import dayjs from 'dayjs';

import type { Sent, Transport } from '#/core/chat/conversation';
import type { Message, Own, Page } from '#/core/chat/messages';
import { UploadGambarS3 } from '#/core/cloud/pictures';
import { isOffline } from '#/core/device/network';
import { getSekarang } from '#/core/format/dates';
import { toCurrency } from '#/core/format/money';
import type { RowOf } from '#/core/server/graphql';
import { sessionCount } from '#/core/session/session';
import { s3MartConfig } from '#/core/stage/config';
import { snackError, snackWarning } from '#/core/ui/toast';

import { chatLine } from './chatLine';
import { mInsertChat, qLoadDetailChat } from './documents';

type Row = Omit<RowOf<typeof qLoadDetailChat>, 'obatid'> & {
  obatid: { obatid: number | null; obatnama: string | null; obatpasrohrg: string | number | null } | null;
};

/** What the phone calls the conversation with a patient. */
export const chatName = (appid: string, userid: unknown) => `patient ${appid}_${userid as string}`;

const limit = 15;
const mark = '##IMAGECODE&&';
/** Whether a conversation's latest message is a picture, as the list of conversations asks. */
export const isPicture = (chat: string | null): boolean => (chat ?? '').toUpperCase().includes(mark);

const prefix = { public: 'chat_apoteker/public/' };

/** These messages have no number of their own: who wrote what in which second tells them apart. */
const idOf = (sender: unknown, tgldetail: unknown, chat: unknown) => [sender === 2 ? 2 : 1, tgldetail, String(chat ?? '').trim()].join('|');

function toMessage({ sender, tgldetail, chat, flagchat, apoteker, obatid: medicine }: Row): Message {
  const text = chat ?? '';
  const mine = sender !== 2;
  return {
    id: idOf(sender, tgldetail, chat),
    mine,
    at: dayjs(tgldetail ?? '').valueOf(),
    text: text.includes(mark) ? '' : text,
    ...(text.includes(mark) && { picture: text.replace(mark, '') }),
    ...(mine && { author: apoteker ?? '', read: flagchat === 0 }),
    ...(medicine && { medicine: { name: medicine.obatnama ?? '', price: `Rp. ${toCurrency(medicine.obatpasrohrg)}`, record: medicine } }),
  };
}

/** Newest first. The same words twice in one second are two messages. */
function toPage(rows: readonly (Row | null)[]): Page {
  const seen = new Map<string, number>();
  const messages = rows
    .flatMap((row) => (row ? [toMessage(row)] : []))
    .reverse()
    .map((message) => {
      const count = (seen.get(message.id) ?? 0) + 1;
      seen.set(message.id, count);
      return count > 1 ? { ...message, id: `${message.id}|${count}` } : message;
    });
  return { rows: messages.reverse(), ended: rows.length < limit };
}

type Who = { appid: string; userid: number; uid: string; nama_lengkap: string };

const pictureFolder = ({ appid, userid }: Pick<Who, 'appid' | 'userid'>) => `${s3MartConfig().folder}/${appid}_${userid}`;
export const pictureKey = (who: Pick<Who, 'appid' | 'userid'>, name: string) => `${prefix.public}${pictureFolder(who)}/${name}.jpeg`;

/** The chat with a patient: GraphQL keeps the messages, the chat server tells that there are new ones. */
export function patientChat(client: ApolloClient, who: Who): Transport {
  const { appid, userid, uid, nama_lengkap } = who;
  const room = `${appid}_${userid}`;
  let line: ReturnType<typeof chatLine> | undefined;
  let last = 0;

  const hear = (row: object) => line?.tell({ ...row, room, oppositeIndexRoom: userid });

  async function send({ at, text, picture, local, written }: Own): Promise<Sent> {
    if (isOffline()) return { kind: 'waits' };
    const session = sessionCount();
    if (local && picture) {
      const stored = await UploadGambarS3(local, picture, pictureFolder(who), {
        bucket: s3MartConfig().config,
        customPrefix: prefix,
        keepName: true,
      });
      if (!stored.status) {
        snackWarning('Terjadi kesalahan saat upload gambar S3.');
        return { kind: 'refused' };
      }
      // the request would carry the tokens of whoever has the phone by now
      if (session !== sessionCount()) return { kind: 'waits' };
    }
    const record = written.medicine?.record as { obatid?: number } | undefined;
    const chat = picture ? mark + picture : text;
    const variables = {
      sender: 1,
      chatid: 0,
      appid,
      userid,
      obatid: record?.obatid ?? null,
      tgldetail: getSekarang(at),
      chat,
      apoteker: Number(uid),
    };
    const answer = await client.mutate({ mutation: mInsertChat, variables, fetchPolicy: 'no-cache' }).catch(() => undefined);
    const saved = answer?.data?.insertChat;
    if (saved?.status === 0) {
      snackError(saved.message || 'Terjadi kesalahan pada server.');
      return { kind: 'refused' };
    }
    if (!saved?.data) {
      snackError('Harap periksa jaringan Anda.');
      return { kind: 'unknown' };
    }
    hear(saved.data);
    return { kind: 'done', message: toMessage(saved.data) };
  }

  return {
    open({ joined, arrived, read }) {
      const mine = (line = chatLine<Row>(room, { joined, read, message: (row) => arrived(toMessage(row)) }));
      return mine.close;
    },
    async page(offset) {
      const variables = { appid, userid, sender: 1, offset, limit };
      const { data } = await client.query({ query: qLoadDetailChat, variables, fetchPolicy: 'no-cache' });
      if (!data?.loadDetailChat) throw new Error('no answer');
      return toPage(data.loadDetailChat.data ?? []);
    },
    compose({ text, medicine, local }) {
      // no two own messages in one second
      last = Math.max(Math.floor(Date.now() / 1000) * 1000, last + 1000);
      const picture = local && `image-${new Date().toISOString()}`;
      const row = {
        sender: 1,
        tgldetail: getSekarang(last),
        chat: picture ? mark + picture : text,
        flagchat: 1,
        apoteker: nama_lengkap,
        obatid: null,
      };
      const record = medicine?.record as Row['obatid'] | undefined;
      return { ...toMessage({ ...row, obatid: record ?? null }), ...(local && { local }) };
    },
    send,
    found({ at, text, picture, author, read, medicine }) {
      const tgldetail = getSekarang(at);
      const chat = picture ? mark + picture : text;
      const row = { sender: 1, chat, tgldetail, tglchat: tgldetail, apoteker: author, flagchat: read ? 0 : 1, new: 1 };
      hear({ ...row, appid, userid, obatid: medicine?.record ?? null });
    },
  };
}
