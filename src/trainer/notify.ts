import { postJson } from '#/core/server/post';
import { outletOf } from '#/core/session/outlet';
import { readSession } from '#/core/session/session';
import { GET_URL_PASIEN, outside, RAVIKA_GO_ONESIGNAL_API_KEY, RAVIKA_GO_ONESIGNAL_APP_ID } from '#/core/stage/config';

const icon = `${GET_URL_PASIEN}foto/ravika.png`;
/** An order that the trainer has to answer shows the product's icon. */
export const orderNotice = { data: { tujuan: 'TerimaOrder' }, small_icon: icon, large_icon: icon };

type Notice = { to: string; title: string; text: string } & Record<string, unknown>;

/** Sends a notice to a trainer's phone. */
export const notifyTrainer = ({ to, title, text, ...more }: Notice) =>
  postJson(
    `${outside.onesignal}api/v1/notifications`,
    { app_id: RAVIKA_GO_ONESIGNAL_APP_ID(), include_player_ids: [to], headings: { en: title }, contents: { en: text }, ...more },
    {
      done: 'any',
      // whoever sends one waits for it
      timeout: 10_000,
      headers: { 'Content-Type': 'application/json; charset=utf-8', Authorization: `Basic ${RAVIKA_GO_ONESIGNAL_API_KEY()}` },
    },
  );

/** Who writes to the trainer: "Budi Santoso (Apotek Sehat)". */
export async function sender(): Promise<string> {
  const session = await readSession('nama_lengkap', 'app_jenis', 'apt_nama', 'kl_nama');
  return `${session.nama_lengkap} (${outletOf(session).name})`;
}
