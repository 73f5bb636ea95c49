import type { ApolloClient } from '@apollo/client';
import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { toCurrency } from '#/core/format/money';
import { rowsThere } from '#/core/lists/rowsThere';
import type { Answer } from '#/core/server/answer';
import { answerOf } from '#/core/server/graphAnswer';
import { readSession } from '#/core/session/session';
import { font } from '#/core/ui/look';
import { qDompetRiwayat } from '#/wallet/documents';
import type { PayoutAccount } from '#/wallet/wallet';

import { mPenarikanCek } from './documents';

/** What the screens of a payout hand on. */
export type Payout = {
  saldo: number;
  bank: PayoutAccount;
  jumlahTarik: number;
  jumlahTarikMask: string;
  /** What reaches the account. */
  jumlahMasuk: number;
  biayaPenarikan: number;
};

export const payoutUnderWay =
  'Anda telah melakukan penarikan! Mohon menunggu penarikan sebelumnya kemudian bisa dilanjutkan penarikan selanjutnya.';

/** Asks whether a payout may begin: refused while an earlier one is under way. */
async function mayPayOut(client: ApolloClient): Promise<Answer<unknown>> {
  const { uid } = await readSession('uid');
  const answer = await answerOf(client.mutate({ mutation: mPenarikanCek, variables: { userid: Number(uid) } }), 'penarikanDompiCek');
  // an answer without a status tells nothing, least of all that money is on its way
  return answer.kind === 'refused' && answer.status === null ? { kind: 'failed', error: new Error('the answer has no status') } : answer;
}

/** The payouts in the ledger, under way or carried out. */
async function payoutsThere(client: ApolloClient) {
  const { uid } = await readSession('uid');
  // the phone's clock may be wrong
  const [tgldari, tglsampai] = [-1, 1].map((months) => dayjs().add(months, 'month').format('YYYY-MM-DD'));
  const variables = { uid: Number(uid), jenis: 2, cari: '', tgldari, tglsampai, limit: 100, offset: 0 };
  return rowsThere(client, { query: qDompetRiwayat, variables }, ({ dompetRiwayat }) => dompetRiwayat);
}

/**
 * Looks before a payout begins. None may while another one is under way, or when there is a new one since a try without an answer, though
 * the bank may have carried it out by now. `before`: what the ledger held at that try. Nothing when nobody can tell.
 */
export async function earlierPayouts(client: ApolloClient, before: readonly (string | null)[] | undefined) {
  const free = await mayPayOut(client);
  const there = free.kind === 'failed' ? undefined : await payoutsThere(client).catch(() => undefined);
  // a busy ledger may be empty
  if (!there || (before?.length && !there.length)) return undefined;
  const numbers = there.flatMap((row) => (row ? row.jrlno : []));
  return { mayBegin: free.kind === 'done' && !(before && numbers.some((one) => !before.includes(one))), numbers };
}

export const rupiah = (amount: number): string => `Rp ${toCurrency(amount, 2)}`;

type LineProps = { name: string; note?: string; amount: string; large?: boolean; colour?: string };

export const Line = ({ name, note, amount, large = false, colour }: LineProps) => (
  <View style={styles.line}>
    <View style={styles.name}>
      <Text style={font.body}>{name}</Text>
      {note !== undefined && <Text style={font.small}>{note}</Text>}
    </View>
    <Text style={[large ? font.title : font.strong, styles.amount, colour !== undefined && { color: colour }]}>{amount}</Text>
  </View>
);

const styles = StyleSheet.create({
  line: { minHeight: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 12 },
  name: { flexShrink: 1 },
  amount: { flexShrink: 0 },
});
