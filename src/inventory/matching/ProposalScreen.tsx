import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { readNumber } from '#/core/format/numbers';
import { useAction } from '#/core/hooks/useAction';
import { maybeSaved, useCreate } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { answerOf } from '#/core/server/graphAnswer';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { font } from '#/core/ui/look';

import { mMatchingAjukanBaru, mMatchingAjukanBatal, type OwnItem } from './documents';
import { findAgain } from './find';
import { isScanned, MatchingPage, MinPembelian, reloadIndex, useSatuanTerkecil, VerifObatItem } from './parts';

const proposal = {
  explanation: 'Klik "AJUKAN ITEM" Jika Anda tidak menemukan data yang cocok di Data Ravika',
  button: 'AJUKAN ITEM',
  question: 'Apakah anda yakin akan mengajukan obat ini?',
  // by an earlier try, or by a colleague
  done: 'Item sudah diajukan. Minimal pembelian yang tersimpan mungkin berbeda.',
};
const withdrawal = {
  explanation:
    'Item yang Anda pilih dalam proses verifikasi, Jika Anda ingin membatalkan proses "Pengajuan Item", SIlakan klik "BATALKAN PENGAJUAN ITEM" ',
  button: 'BATALKAN PENGAJUAN ITEM',
  question: 'Apakah anda yakin akan membatalkan pengajuan obat ini?',
  done: 'Pengajuan item sudah dibatalkan',
};

/** Proposes one of the outlet's items as a new one of the catalogue, or withdraws that while it waits. */
export const MatchingAjukanItem = ({ navigation, route: { params: item } }: ScreenProps<OwnItem>) => {
  const client = useApolloClient();
  const who = useSession('appid', 'reg', 'uid');
  const { warn, ask, alerts } = useAlerts();
  const [minPembelian, setMinPembelian] = useState('0');
  const satuan = useSatuanTerkecil(who, item);
  const waiting = item?.obatidravika === 'pengajuan';
  const texts = waiting ? withdrawal : proposal;

  const create = useCreate();
  const [submit, submitting] = useAction(async () => {
    if (!who || !item) return;
    const { appid: a, reg: r, uid } = who;
    const min = waiting || !minPembelian ? 0 : readNumber(minPembelian);
    const input = { a, r, c: String(item.obatid), on: item.obatnama, uid: Number(uid), min: Number.isNaN(min) ? null : min, mul: 2 };
    const variables = { input };
    const answer = await create({
      look: () => findAgain(client, who, item, waiting ? 0 : 1),
      make: () =>
        waiting
          ? answerOf(client.mutate({ mutation: mMatchingAjukanBatal, variables }), 'mMatchingAjukanBatal')
          : answerOf(client.mutate({ mutation: mMatchingAjukanBaru, variables }), 'mMatchingAjukanBaru'),
    });
    if (answer.kind !== 'done') reloadIndex(navigation);
    if (answer.kind === 'refused') return warn(answer.message || '[C0] Gagal memperbarui data!');
    if (answer.kind === 'failed') return warn(`[C0] Gagal memperbarui data! ${maybeSaved}`);
    const after = () => navigation.navigate('menuDataMatchingObat', { successAjukan: true }, { pop: true });
    return warn(answer.data?.message ?? texts.done, { title: 'Berhasil', after });
  });

  return (
    <>
      <MatchingPage
        navigation={navigation}
        title="PENGAJUAN ITEM"
        heading="Pengajuan Item Baru Ke Ravika"
        explanation={texts.explanation}
        busy={submitting}
        buttons={
          <Button
            text={texts.button}
            kind={waiting ? 'danger' : 'go'}
            place="foot"
            style={styles.button}
            onPress={() => isScanned(minPembelian) || ask({ message: texts.question }, () => void submit())}
          />
        }
      >
        <VerifObatItem heading="Obat dari Apotek" item={item} />
        {!waiting && (
          <>
            <MinPembelian unit={satuan} value={minPembelian} onChangeText={setMinPembelian} />
            <Text style={font.small}>Minimal pembelian digunakan untuk menentukan jumlah minimal ketika penjualan online</Text>
          </>
        )}
      </MatchingPage>
      {alerts}
    </>
  );
};

const styles = StyleSheet.create({ button: { flex: 1 } });
