import { useApolloClient } from '@apollo/client/react';
import { useCallback, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { PagedList } from '#/core/lists/PagedList';
import { usePages } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { useSession } from '#/core/session/useSession';
import { Button } from '#/core/ui/Button';
import { SentSearch } from '#/core/ui/form/SearchField';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, foot, fullPage, look } from '#/core/ui/look';

import type { Candidate, OwnItem } from './documents';
import { findCandidates } from './find';
import { MatchingItemObat } from './parts';

/** Catalogue items that may be the same as one of the outlet's: found by its name, or by a text of the user's own. */
export const MatchingPilihItem = ({ navigation, route: { params: item } }: ScreenProps<OwnItem>) => {
  const client = useApolloClient();
  const who = useSession('appid', 'reg');
  const [obatnama, setObatnama] = useState('');

  const name = item?.obatnama ?? '';
  // the likeness counts from the first word on
  const firstWord = name.includes(' ') ? name.indexOf(' ') : 0;
  const search = obatnama ? { c: obatnama, strlen: obatnama.length, l: 10, o: 0 } : { c: name, strlen: firstWord || 3 };
  const paged = usePages({
    ask: useCallback((input: Parameters<typeof findCandidates>[1]) => findCandidates(client, input), [client]),
    variables: who && { a: who.appid, r: who.reg, ...search },
    rows: (found) => found,
    next: () => null,
  });
  const suggested = !obatnama;
  const draw = useCallback(
    (candidate: Candidate) => (
      <MatchingItemObat
        item={candidate}
        suggested={suggested}
        onChoicePress={() => item && navigation.navigate('menuMatchingPilihItemConnected', { obatRavika: candidate, obatApotek: item })}
      />
    ),
    [navigation, item, suggested],
  );
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="PILIH ITEM" backButton notifOrderChatVisible={false} />
      <View style={styles.head}>
        <SentSearch clears placeholder="Cari Nama Obat" maxLength={200} onSearch={setObatnama} />
        <View style={styles.item}>
          <Text style={font.strong}>{item?.obatnama ?? '-'}</Text>
          <Text style={font.small}>{item?.obatkode ?? '-'}</Text>
        </View>
        <Text style={font.small}>Pilih salah satu item dibawah ini untuk dihubungkan :</Text>
      </View>
      <PagedList
        paged={paged}
        refreshControl
        keyOf={({ obatid }) => String(obatid)}
        renderItem={draw}
        message={paged.state === 'done' && !paged.rows.length ? 'Tidak ada Data!' : undefined}
      />
      <View style={styles.foot}>
        <Button text="KEMBALI" kind="danger" style={styles.button} onPress={() => navigation.goBack()} />
        <Button
          text="AJUKAN ITEM"
          kind="go"
          style={styles.button}
          onPress={() => item && navigation.navigate('menuMatchingAjukanItem', item)}
        />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  head: { ...column, gap: 8, padding: look.margin },
  item: { padding: look.margin, borderRadius: look.cardRadius, backgroundColor: look.soft },
  foot: { ...foot, flexDirection: 'row', gap: 12 },
  button: { flex: 1 },
});
