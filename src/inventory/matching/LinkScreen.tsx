import { useApolloClient } from '@apollo/client/react';
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';

import { useAction } from '#/core/hooks/useAction';
import { useCreate } from '#/core/hooks/useCreate';
import type { ScreenProps } from '#/core/navigation/types';
import { EventBusSync } from '#/core/server/eventBus';
import { answerOf } from '#/core/server/graphAnswer';
import { inTime } from '#/core/server/inTime';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';
import { snackError } from '#/core/ui/toast';

import { type Candidate, mHubungkanObat, mPutusHubunganObat, type OwnItem } from './documents';
import { findAgain } from './find';
import { isScanned, MatchingPage, MinPembelian, reloadIndex, useObatRavika, useSatuanTerkecil, VerifObatItem, type Who } from './parts';

export type LinkParams = { obatRavika: Candidate; obatApotek: OwnItem };

/** What was changed is changed, whatever becomes of the notice: nobody waits long for it. */
const tellOthers = ({ appid, reg }: Who, obatid: number) =>
  inTime(EventBusSync({ products: [obatid], appid, reg }), 3000).catch(() => undefined);

/** Links one of the outlet's items to one of the catalogue. */
export const MatchingPilihItemConnected = ({ navigation, route: { params } }: ScreenProps<LinkParams>) => {
  const client = useApolloClient();
  const who = useSession('appid', 'reg', 'uid');
  const { obatRavika, obatApotek } = params ?? {};
  const { item: dataObat, card } = useObatRavika(obatRavika && { obatidravk: obatRavika.obatidravika ?? '' });
  const satuan = useSatuanTerkecil(who, obatApotek);
  const [minPembelian, setMinPembelian] = useState('');
  const [errMinPembelian, setErrMinPembelian] = useState('');

  const [link, linking] = useAction(async (minorder: number) => {
    if (!who || !obatRavika || !obatApotek) return;
    const inputTransaksi = {
      obatidravk: Number(obatRavika.obatid),
      obatidapt: Number(obatApotek.obatid),
      minorder,
      kelipatan: 2,
      obatnamaapt: obatApotek.obatnama ?? '-',
      obatnamaravk: dataObat?.obatnama ?? '-',
      reg: who.reg,
      a: who.appid,
      uid: Number(who.uid),
    };
    const answer = await answerOf(client.mutate({ mutation: mHubungkanObat, variables: { inputTransaksi } }), 'mHubungkanObat');
    if (answer.kind !== 'done') {
      reloadIndex(navigation);
      return snackError(answer.kind === 'refused' ? 'Terjadi kesalahan saat menghubungkan Obat' : 'Terjadi keselahan');
    }
    await tellOthers(who, inputTransaksi.obatidapt);
    return navigation.navigate('menuDataMatchingObat', { successMatch: true }, { pop: true });
  });
  const handleHubungkanObat = () => {
    if (isScanned(minPembelian)) return;
    const minorder = parseInt(minPembelian || '1', 10);
    if (minorder > 0) void link(minorder);
    const wrong = minorder === 0 ? 'Minimal Pembelian tidak boleh 0' : 'Minimal Pembelian hanya boleh di isi oleh angka';
    setErrMinPembelian(minorder > 0 ? '' : wrong);
  };

  return (
    <MatchingPage
      navigation={navigation}
      title="HUBUNGKAN ITEM"
      heading="Hubungkan Item Anda dengan Data Ravika"
      explanation={'Klik "HUBUNGKAN" Jika Anda sudah yakin 2 item dibawah ini sudah sesuai.'}
      busy={linking}
      buttons={
        <>
          <Button text="BATAL" kind="danger" style={styles.button} onPress={() => navigation.goBack()} />
          <Button text="HUBUNGKAN" kind="go" style={styles.button} onPress={handleHubungkanObat} />
        </>
      }
    >
      <VerifObatItem heading="Obat dari Apotek" item={obatApotek} />
      <Icon name="arrows-alt-v" size={28} style={styles.between} />
      {card}
      <MinPembelian unit={satuan} error={errMinPembelian} value={minPembelian} onChangeText={setMinPembelian} />
      <Text style={font.small}>
        Minimal pembelian digunakan untuk menentukan jumlah minimal pembelian ketika dijual online di semua aplikasi marketplace kesehatan
        yang terhubung dengan Ravika
      </Text>
    </MatchingPage>
  );
};

/** Shows what an item is linked to, and ends that. */
export const MatchingPutusItem = ({ navigation, route: { params: item } }: ScreenProps<OwnItem>) => {
  const client = useApolloClient();
  const who = useSession('appid', 'reg', 'uid');
  const obatidapt = Number(item?.obatid);
  const { item: dataObat, card } = useObatRavika(
    who && item && { a: who.appid, reg: who.reg, obatidravk: item.obatidravika ?? '', obatidapt },
  );
  const create = useCreate();
  const [handlePutusObat, unlinking] = useAction(async () => {
    if (!who || !item) return;
    const inputTransaksi = {
      obatidapt,
      obatnamaapt: item.obatnama ?? '-',
      obatnamaravk: dataObat?.obatnama ?? '-',
      reg: who.reg,
      a: who.appid,
      uid: Number(who.uid),
    };
    const answer = await create({
      // an earlier try may have ended this link, and a colleague made a new one since
      look: async () => {
        const linked = await findAgain(client, who, item, 2);
        if (!linked && !(await findAgain(client, who, item, 0))) throw new Error('a busy server knows the item nowhere');
        return linked?.obatidravika !== item.obatidravika;
      },
      make: () => answerOf(client.mutate({ mutation: mPutusHubunganObat, variables: { inputTransaksi } }), 'mPutusHubunganObat'),
    });
    if (answer.kind !== 'done') {
      reloadIndex(navigation);
      return snackError(answer.kind === 'refused' ? 'Terjadi kesalahan saat memutus hubungan Obat' : 'Terjadi keselahan');
    }
    await tellOthers(who, obatidapt);
    return navigation.navigate('menuDataMatchingObat', { successPutus: true }, { pop: true });
  });
  return (
    <MatchingPage
      navigation={navigation}
      title="HUBUNGKAN ITEM"
      heading="Item Anda Sudah Terhubung dengan Data Ravika"
      explanation={
        'Item yang Anda pilih sudah dihubungkan dengan Data RAVIKA, Jika Anda ingin menghubungkan dengan item yang lain karena ada kesalahan dalam memilih, Silakan klik "UBAH DATA"'
      }
      busy={unlinking}
      buttons={<Button text="UBAH DATA" kind="danger" place="foot" style={styles.button} onPress={() => void handlePutusObat()} />}
    >
      <VerifObatItem heading="Obat dari Apotek" item={item} />
      <Icon name="ban" size={28} color={look.danger} style={styles.between} />
      {card}
    </MatchingPage>
  );
};

/** Nothing leads here yet. */
export const MatchingHubungkanItem = ({ navigation }: ScreenProps) => (
  <HeaderCustom navigation={navigation} title="HUBUNGKAN ITEM" backButton notifOrderChatVisible={false} />
);

const styles = StyleSheet.create({ button: { flex: 1 }, between: { alignSelf: 'center' } });
