import type { ApolloClient } from '@apollo/client';

import { readAmount } from '#/core/format/numbers';
import { maybeSaved } from '#/core/hooks/useCreate';
import { answerOf } from '#/core/server/graphAnswer';
import type { VariablesOf } from '#/core/server/graphql';
import { onSessionChanged, readSession } from '#/core/session/session';
import { snackHide, snackWarning } from '#/core/ui/toast';
import { findOrder } from '#/trainer/detail/order';
import { mOrderDitolak } from '#/trainer/documents';
import { keepOrder } from '#/trainer/kept';
import { notifyTrainer, orderNotice, sender } from '#/trainer/notify';
import { periodOf, type Wish } from '#/trainer/order';
import { takeUp } from '#/trainer/orderWatch';
import { createPair, type OrderKey } from '#/trainer/records';

import { mTambahOrder, qGetFaktur, qPartnerInfo } from './documents';
import type { Near } from './useTrainers';

/** An order that was sent once: the next try has the same number, so that the server can be asked for it. */
type Draft = { ordno: string; trainerUid: string; /** What was ordered. */ wish: string; doubtful: boolean };
/** Kept until an order has come of it, also when the user goes back and begins anew. */
let draft: Draft | undefined;
onSessionChanged(() => (draft = undefined));

/** An order whose answer got lost may be what keeps this trainer busy. */
export const mayBeOurs = (trainerUid: string): boolean => Boolean(draft?.doubtful) && draft?.trainerUid === trainerUid;

export type Ordered = { order: OrderKey; ordnama_tujuan: string };

const warning = (text: string): undefined => void snackWarning(text);

/**
 * Books a trainer: the order in the back office, its two records, and the notice to his phone. Says by itself what went
 * wrong.
 */
export async function createOrder(client: ApolloClient, wish: Wish, trainer: Near): Promise<Ordered | undefined> {
  // what the last try said would stand over the summary of this one
  snackHide();
  const { uid: trainerUid, utglreg } = trainer.uData;
  const wanted = JSON.stringify(wish);
  if (draft && (draft.trainerUid !== trainerUid || draft.wish !== wanted)) {
    if (!(await giveUp(client, draft))) return warning(`Terjadi Kesalahan saat tambah order (pg). ${maybeSaved}`);
    draft = undefined;
  }
  draft ??= await newDraft(client, trainerUid, wanted);
  if (!draft) return warning('Terjadi kesalahan saat getFaktur');
  const { ordno } = draft;
  const partner = await answerOf(
    client.query({ query: qPartnerInfo, variables: { uid: Number(trainerUid) }, fetchPolicy: 'no-cache' }),
    'getPartnerInfo',
    'any',
  );
  const contact = partner.kind === 'done' ? partner.data.data : undefined;
  if (!contact) return warning('Terjadi kesalahan saat get info partner');

  const { uid, deviceid } = await readSession('uid', 'deviceid');
  const { dari, sampai } = periodOf(wish);
  const shared = {
    ordalamat_asal: wish.alamatInput,
    ordlat_asal: wish.asal.latitude,
    ordlong_asal: wish.asal.longitude,
    ordalamat_tujuan: contact.alamat ?? '',
    ordjenis: wish.jenis,
    ordjarak: wish.durasi,
    ordharga: wish.biaya_per_jam,
    orddiskon: wish.biaya_diskon,
    ordjasa: wish.biaya_jasa,
    ordketerangan: wish.catatan,
    ordkontak_asal: wish.notelp,
    ordkontak_tujuan: contact.kontak ?? '',
    ordtanggal_terima: dari,
    ordtanggal_selesai: sampai,
  };
  const key = { uid, trainerUid, utglreg, ordno };
  await keepOrder(key);
  const made = await sendOrder(client, draft, {
    ...shared,
    ordno,
    ordlat_tujuan: readAmount(trainer.lat),
    ordlong_tujuan: readAmount(trainer.lng),
    ordpersentase_diskon: wish.biaya_persentase_diskon,
    ordpersentase_jasa: wish.biaya_persentase_jasa,
    user_id: Number(uid),
    userid_tujuan: Number(trainerUid),
    idponsel: deviceid,
  });
  if (!made) return undefined;
  draft = undefined;

  const { ordid, ordnama_asal, ordnama_tujuan, idponsel } = made;
  const forTrainer = {
    ...shared,
    ordid,
    ordnama_asal,
    ordnama_tujuan,
    uponsel_asal: idponsel ?? deviceid,
    ordlat_tujuan: trainer.lat,
    ordlong_tujuan: trainer.lng,
    ordalasan: '',
    ordtanggal: new Date().toUTCString(),
  };
  try {
    await createPair(key, forTrainer, { ordid });
  } catch {
    // what couldn't be written may still come
    void takeUp(client, key);
    return warning('Terjadi Kesalahan saat tambah order (fire)');
  }
  const text = `Ada order baru ${ordno} dari ${await sender()}.`;
  const told = await notifyTrainer({ to: trainer.uData.uponsel, title: 'Order Baru', text, ...orderNotice });
  // the order stands: his app may show it without the notice
  if (told.kind === 'failed') warning('Terjadi Kesalahan saat tambah order (fire)');
  return { order: key, ordnama_tujuan: ordnama_tujuan ?? trainer.uData.unama_lengkap };
}

async function newDraft(client: ApolloClient, trainerUid: string, wish: string): Promise<Draft | undefined> {
  const answer = await answerOf(client.query({ query: qGetFaktur, fetchPolicy: 'no-cache' }), 'getFaktur', 'any');
  const ordno = answer.kind === 'done' ? answer.data.faktur : undefined;
  return ordno ? { ordno, trainerUid, wish, doubtful: false } : undefined;
}

/** Something else is wanted: an order that an earlier try may have left behind is taken back. No when nobody can tell. */
async function giveUp(client: ApolloClient, { ordno, doubtful }: Draft): Promise<boolean> {
  if (!doubtful) return true;
  const there = await findOrder(client, ordno);
  if (there.kind !== 'done') return false;
  // it never came, or was taken back before
  if (there.data?.ordstatus !== 0) return true;
  const answer = await answerOf(client.mutate({ mutation: mOrderDitolak, variables: { ordno } }), 'updateOrderDitolak');
  return answer.kind === 'done';
}

type Made = { ordid: number | null; ordnama_asal: string | null; ordnama_tujuan: string | null; idponsel?: string | null };

/** The order as the back office has it; one that an earlier try left there is taken over. */
async function sendOrder(client: ApolloClient, draft: Draft, variables: VariablesOf<typeof mTambahOrder>): Promise<Made | undefined> {
  if (draft.doubtful) {
    const there = await findOrder(client, draft.ordno);
    if (there.kind !== 'done') return warning(`Terjadi Kesalahan saat tambah order (pg). ${maybeSaved}`);
    if (there.data) return there.data;
  }
  const answer = await answerOf(client.mutate({ mutation: mTambahOrder, variables }), 'tambahOrder');
  // a refusal says nothing about an earlier try
  draft.doubtful ||= answer.kind === 'failed';
  if (answer.kind === 'done') return answer.data;
  if (answer.kind === 'refused') return warning('Terjadi kesalahan saat request Order');
  return warning(`Terjadi Kesalahan saat tambah order (pg). ${maybeSaved}`);
}
