import type { ApolloClient } from '@apollo/client';

import type { Transport } from '#/core/chat/conversation';
import { databaseChat } from '#/core/chat/databaseChat';
import type { Medicine, Own } from '#/core/chat/messages';
import { isImageURL, UploadGambarS3 } from '#/core/cloud/pictures';
import { onValue, push, update, watch } from '#/core/cloud/realtime';
import { signedLink } from '#/core/cloud/storage';
import { plainCurrency } from '#/core/format/money';
import { readAmount } from '#/core/format/numbers';
import { empty } from '#/core/format/text';
import { graphql } from '#/core/server/graphql';
import { s3KORAConfig } from '#/core/stage/config';
import { snackWarning } from '#/core/ui/toast';
import { isBuyer, type OrderRow, partnerOf } from '#/wholesaler/sides';

import { messagesOf, nodeOf, updateNotifPbf } from './notices';

export type OrderChatParams = {
  data: OrderRow;
  /** One's own tenant, its kind, and who writes for it. */
  appid: string;
  apjenis: number;
  userid: string;
  sender: string;
};

/** A medicine of the wholesaler's catalogue. */
export type WholesaleMedicine = {
  obatid?: number;
  obatnama?: string;
  obatsatuan1?: { sonama11?: string; obathargajual11?: string | number; obatdiskon11?: string | number };
};

export const medicineOf = (record: WholesaleMedicine): Medicine => {
  const { sonama11 = '', obathargajual11, obatdiskon11 } = record.obatsatuan1 ?? {};
  // here the discount is an amount
  const price = empty(obathargajual11) ? '' : plainCurrency(readAmount(obathargajual11) - readAmount(obatdiskon11), 2);
  return { name: record.obatnama ?? '', price: `${price} / ${sonama11}`, record };
};

type Stored = {
  _id: string;
  text?: string;
  obat?: WholesaleMedicine;
  createdAt: number;
  read?: boolean;
  /** The receiver. */
  appid?: string;
  /** Missing in the entry that a conversation begins with. */
  user?: { _id: string; uid: string; name: string };
  /** A link that ends some day, and what it leads to. */
  image?: string;
  imagekey?: string;
};

const mSendNotif = graphql(`
  mutation ($input: String) {
    PbfSendNotif(input: $input) {
      status
      data
    }
  }
`);

const prefix = { public: 'tanya_pbf/public/' };
const bucket = () => s3KORAConfig().config;

/** The messages that show a picture. */
const pictures = new Map<string, Stored>();

/** Where a picture can be had: the stored link while it works, else a new one, which the others get too. */
export async function pictureLink(popno: string, picture: string): Promise<string> {
  const { _id = '', image = '', imagekey } = pictures.get(picture) ?? {};
  if (!imagekey || (await isImageURL(image))) return image;
  const link = await signedLink(bucket(), prefix.public + imagekey);
  update(messagesOf(popno), { [`${_id}/image`]: link }).catch(() => undefined);
  return link;
}

/** The conversation about an order. */
export function orderChat(client: ApolloClient, { data, appid, apjenis, userid, sender }: OrderChatParams): Transport {
  const list = messagesOf(data.popno);
  const receiver = (isBuyer(apjenis) ? data.appid_pbf : data.appid_pel) ?? '';
  const user = { _id: appid, uid: userid, name: sender };

  const notify = (content: string) => {
    const pasien = {
      rcvrid: receiver,
      appid,
      nama: (isBuyer(apjenis) ? data.nama_lengkap : data.pbf_nama) ?? '',
      logo: partnerOf(data, apjenis).logo,
    };
    const input = JSON.stringify({ appid: receiver, headings: sender, params: { data, pasien }, content });
    client.mutate({ mutation: mSendNotif, variables: { input }, fetchPolicy: 'no-cache' }).catch(() => undefined);
    void updateNotifPbf(data, 1, apjenis);
  };

  async function upload(local: string): Promise<Pick<Stored, 'image' | 'imagekey'>> {
    const folder = `${s3KORAConfig().folder}/image/${data.popno}`;
    const stored = await UploadGambarS3(local, 'image_pbf', folder, { bucket: bucket(), customPrefix: prefix });
    if (stored.status) return { image: stored.url, imagekey: `${folder}/${stored.name}.jpeg` };
    snackWarning('[CS03] Terjadi kesalahan saat upload gambar.');
    throw new Error('the picture is not stored');
  }

  return databaseChat({
    list,
    toMessage(child) {
      const message = child.val() as Stored;
      const { text = '', obat, createdAt, read = false, user: from, image, imagekey } = message;
      if (!from) return undefined;
      const picture = imagekey || image;
      if (picture) pictures.set(picture, { ...message, _id: child.key! });
      return {
        id: child.key!,
        mine: String(from._id) === appid,
        text,
        at: Number(createdAt),
        author: from.name,
        ...(String(from._id) === appid && { read }),
        ...(obat && { medicine: medicineOf(obat) }),
        ...(picture && { picture }),
      };
    },
    compose: ({ text, medicine, local }) => ({
      id: push(list).key!,
      mine: true,
      text,
      at: Date.now(),
      author: sender,
      read: false,
      ...(medicine && { medicine }),
      ...(local && { local, picture: local }),
    }),
    async write({ id, text, at, medicine, local }: Own) {
      const message: Stored = {
        _id: id,
        text,
        createdAt: at,
        read: false,
        appid: receiver,
        user,
        ...(medicine && { obat: medicine.record }),
        ...(local && (await upload(local))),
      };
      await update(list, { [id]: message });
      notify(local ? 'Mengirim Gambar' : text);
    },
  });
}

/** Opens the conversation for a tenant: begins it if nobody has, and notes what the other side wrote as read. */
export const enterChat = ({ popno, popstatus }: OrderRow, appid: string): (() => void) =>
  watch(
    onValue(
      nodeOf(popno),
      (node) => {
        const changes: Record<string, unknown> = {};
        // single fields: what somebody writes at this moment stays
        if (!node.child('_id').exists())
          Object.assign(changes, { _id: popno, status: popstatus ?? null, 'list/ms1': { _id: 'ms1', createdAt: Date.now() } });
        node.child('list').forEach((child) => {
          const { user, read } = child.val() as Stored;
          if (String(user?._id) !== appid && read !== true) changes[`list/${child.key}/read`] = true;
        });
        update(nodeOf(popno), changes).catch(() => undefined);
      },
      { onlyOnce: true },
    ),
  );
