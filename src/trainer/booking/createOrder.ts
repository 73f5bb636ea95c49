import type { ApolloClient } from '@apollo/client';

import { readAmount } from '#/core/format/numbers';
import { maybeSaved } from '#/core/hooks/useCreate';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import type { VariablesOf } from '#/core/server/graphql';
import { onSessionChanged, readSession } from '#/core/session/session';
import { snackHide, snackWarning } from '#/core/ui/toast';
import { findOrder, type Order } from '#/trainer/detail/order';
import { mOrderDitolak } from '#/trainer/documents';
import { keepOrder } from '#/trainer/kept';
import { notifyTrainer, orderNotice, sender } from '#/trainer/notify';
import { periodOf, type Wish } from '#/trainer/order';
import { takeUp } from '#/trainer/orderWatch';
import { createPair, type OrderKey } from '#/trainer/records';
import { orderState } from '#/trainer/status';

import { mTambahOrder, qCekJadwal, qGetFaktur, qPartnerInfo } from './documents';
import type { Near } from './useTrainers';

/** An order that was sent without a yes: it may stand all the same. */
type Sent = { ordno: string; trainerUid: string; wish: Wish };
/** Kept until it is known what has come of it, also when the user goes back and begins anew. */
let sent: Sent | undefined;
onSessionChanged(() => (sent = undefined));

export type Ordered = { order: OrderKey; ordnama_tujuan: string };

const warning = (text: string): undefined => void snackWarning(text);

const lost = `Terjadi Kesalahan saat tambah order (pg). ${maybeSaved}`;

/** Whether the trainer can come then; says so if not. */
export async function cekJadwal(client: ApolloClient, wish: Wish, trainerUid: string): Promise<boolean> {
  const variables = { uid_tujuan: Number(trainerUid), ...periodOf(wish) };
  const answer = await answerOf(client.query({ query: qCekJadwal, variables, fetchPolicy: 'no-cache' }), 'cekJadwalDriver');
  // it may be the order that was sent that keeps him busy: `createOrder` asks again if it isn't
  const isFree = answer.kind === 'done' && (!answer.data.adaJadwal || sent?.trainerUid === trainerUid);
  if (answer.kind !== 'done') warning('Terjadi kesalahan saat cek jadwal trainer');
  else if (!isFree) warning('Trainer sudah memiliki jadwal, harap memilih hari/jam yang lain.');
  return isFree;
}

/**
 * Books a trainer: the order in the back office, its two records, and the notice to his phone. Says by itself what went
 * wrong.
 */
export async function createOrder(client: ApolloClient, wish: Wish, trainer: Near): Promise<Ordered | undefined> {
  // what the last try said would stand over the summary of this one
  snackHide();
  const { uid: trainerUid, utglreg } = trainer.uData;
  let there: Order | undefined;
  if (sent) {
    const before = sent;
    const found = await findSent(client, before);
    if (found.kind !== 'done') return warning(lost);
    const isWanted = JSON.stringify([before.trainerUid, before.wish]) === JSON.stringify([trainerUid, wish]);
    if (isWanted) there = found.data;
    else if (found.data && !(await takeBack(client, before))) return warning(lost);
    if (!there) {
      sent = undefined;
      if (!(await cekJadwal(client, wish, trainerUid))) return undefined;
    }
  }
  const ordno = there?.ordno ?? (await getFaktur(client));
  if (!ordno) return warning('Terjadi kesalahan saat getFaktur');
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
  sent = { ordno, trainerUid, wish };
  const made: Made | undefined =
    there ??
    (await tambahOrder(client, {
      ...shared,
      ordno,
      ordlat_tujuan: readAmount(trainer.lat),
      ordlong_tujuan: readAmount(trainer.lng),
      ordpersentase_diskon: wish.biaya_persentase_diskon,
      ordpersentase_jasa: wish.biaya_persentase_jasa,
      user_id: Number(uid),
      userid_tujuan: Number(trainerUid),
      idponsel: deviceid,
    }));
  if (!made) return undefined;
  sent = undefined;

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

async function getFaktur(client: ApolloClient): Promise<string | null | undefined> {
  const answer = await answerOf(client.query({ query: qGetFaktur, fetchPolicy: 'no-cache' }), 'getFaktur', 'any');
  return answer.kind === 'done' ? answer.data.faktur : undefined;
}

type Made = { ordid: number | null; ordnama_asal: string | null; ordnama_tujuan: string | null; idponsel?: string | null };

async function tambahOrder(client: ApolloClient, variables: VariablesOf<typeof mTambahOrder>): Promise<Made | undefined> {
  const answer = await answerOf(client.mutate({ mutation: mTambahOrder, variables }), 'tambahOrder');
  if (answer.kind === 'done') return answer.data;
  return warning(answer.kind === 'refused' ? 'Terjadi kesalahan saat request Order' : lost);
}

/** The order, if it came and still waits for the trainer. Another one may have got its number. */
async function findSent(client: ApolloClient, { ordno, trainerUid, wish }: Sent): Promise<Answer<Order | undefined>> {
  const found = await findOrder(client, ordno);
  if (found.kind !== 'done' || !found.data) return found as Answer<undefined>;
  const { ordstatus, uid_tujuan, ordtanggal_terima, ordtanggal_selesai } = found.data;
  const { dari, sampai } = periodOf(wish);
  const isOurs = String(uid_tujuan) === trainerUid && ordtanggal_terima?.startsWith(dari) && ordtanggal_selesai?.startsWith(sampai);
  return { kind: 'done', data: isOurs && ordstatus === orderState.unanswered ? { ...found.data, ordno } : undefined };
}

/** Something else is wanted. */
async function takeBack(client: ApolloClient, { ordno }: Sent): Promise<boolean> {
  const answer = await answerOf(client.mutate({ mutation: mOrderDitolak, variables: { ordno } }), 'updateOrderDitolak');
  return answer.kind === 'done';
}
