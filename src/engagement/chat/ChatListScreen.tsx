import { useCallback, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { states, Tick } from '#/core/chat/MessageRow';
import { useUnsent } from '#/core/chat/useChat';
import { getTGLSimpel } from '#/core/format/dates';
import { useReturn } from '#/core/hooks/useReturn';
import { PagedList } from '#/core/lists/PagedList';
import { rowsIn, usePagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import type { RowOf } from '#/core/server/graphql';
import { useMenuRight } from '#/core/session/useMenuRight';
import { useSession } from '#/core/session/useSession';
import { BASE_URL_FOTO_PASRO } from '#/core/stage/config';
import { Empty } from '#/core/ui/Empty';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { Icon } from '#/core/ui/Icon';
import { font, fullPage, look, portrait } from '#/core/ui/look';

import { chatLine } from './chatLine';
import { qLoadListChat } from './documents';
import { chatName, isPicture } from './patientChat';

type Row = RowOf<typeof qLoadListChat>;

/** Everybody who writes with the outlet, the latest first. */
export const ChatListScreen = ({ navigation }: ScreenProps) => {
  const session = useSession('appid');
  const allowed = useMenuRight(navigation, ({ hasCode }) => hasCode('54.3'));
  return (
    <View style={fullPage}>
      <HeaderCustom navigation={navigation} title="Tanya Pasien" backButton menuButton disableNotif light />
      {session && allowed && <Conversations appid={session.appid} navigation={navigation} />}
    </View>
  );
};

const Conversations = ({ appid, navigation }: { appid: string } & Pick<ScreenProps, 'navigation'>) => {
  const paged = usePagedQuery({
    query: qLoadListChat,
    variables: { sender: 1, id: appid, offset: 0, limit: 15 },
    rows: ({ loadListChat }) => rowsIn(loadListChat),
  });
  const { change, renew, old } = paged;
  // nobody tells again of what it lacks
  useEffect(() => {
    if (!old) return undefined;
    const timer = setTimeout(renew, 5000);
    return () => clearTimeout(timer);
  }, [old, renew]);

  const arrived = useEffectEvent((message: Row) => {
    const same = ({ userid }: Row) => String(userid) === String(message.userid);
    const user = message.user ?? paged.rows.find(same)?.user;
    // nobody knows yet who that is
    if (!user) return renew();
    change((rows) => [{ ...message, user }, ...rows.filter((row) => !same(row))]);
  });
  const [joins, setJoins] = useState(0);
  useEffect(() => chatLine<Row>(appid, { joined: () => setJoins((all) => all + 1), message: (row) => arrived(row) }).close, [appid]);
  // what came while the line was down is in the list of the server; one that is still loading is shown first
  const shown = paged.state === 'done';
  useEffect(() => {
    if (joins && shown) renew();
  }, [joins, shown, renew]);

  const opened = useRef<Row['userid']>(null);
  const markRead = useCallback(
    () => change((rows) => rows.map((row) => (String(row.userid) === String(opened.current) ? { ...row, new: 0 } : row))),
    [change],
  );
  // what came while the conversation was open has been read there
  useReturn(navigation, markRead);
  const openChat = useCallback(
    (row: Row) => {
      opened.current = row.userid;
      markRead();
      const { logo = null, nama_lengkap } = row.user ?? {};
      const pasien = { logo, nama_lengkap: nama_lengkap ?? '' };
      navigation.navigate('menuChatDetail', { appid: row.appid ?? appid, userid: row.userid ?? '', pasien });
    },
    [appid, markRead, navigation],
  );
  const draw = useCallback((row: Row) => <ConversationRow row={row} appid={row.appid ?? appid} onPress={openChat} />, [appid, openChat]);
  return (
    <PagedList
      paged={paged}
      refreshControl
      message={paged.rows.length ? undefined : <Empty title="Tidak Ada Data!" hint="Tidak ada data yang ditampilkan." />}
      keyOf={({ userid }) => String(userid)}
      renderItem={draw}
    />
  );
};

type RowProps = { row: Row; appid: string; onPress: (row: Row) => void };

const ConversationRow = ({ row, appid, onPress }: RowProps) => {
  const unsent = useUnsent(chatName(appid, row.userid));
  const { sender, chat, flagchat, tgldetail, user } = row;
  const mine = sender === 1;
  const unread = !mine && Number(row.new) > 0;
  return (
    <Pressable role="button" android_ripple={{ color: look.line }} style={styles.row} onPress={() => onPress(row)}>
      <Image source={{ uri: `${BASE_URL_FOTO_PASRO()}foto/${user?.logo || 'default-user.jpg'}` }} style={styles.photo} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[font.body, unread && styles.strong]}>
          {user?.nama_lengkap}
        </Text>
        <View style={styles.preview}>
          {mine && !unsent && <Tick read={flagchat === 0} />}
          {unsent ? (
            <Text style={[font.small, (unsent === 'unanswered' || unsent === 'failed') && styles.trouble]}>{states[unsent]}</Text>
          ) : isPicture(chat) ? (
            <View role="img" aria-label="Gambar">
              <Icon type="MaterialIcons" name="image" size={18} color={look.muted} />
            </View>
          ) : (
            <Text numberOfLines={1} style={[font.small, styles.text]}>
              {chat}
            </Text>
          )}
        </View>
      </View>
      <View style={styles.end}>
        <Text style={font.label}>{getTGLSimpel(tgldetail ?? '')}</Text>
        {unread && <View role="img" aria-label="Belum dibaca" style={styles.dot} />}
      </View>
    </Pressable>
  );
};

const styles = StyleSheet.create({
  row: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: look.margin,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  photo: portrait(48),
  texts: { flex: 1, gap: 4 },
  strong: { fontWeight: 'bold' },
  trouble: { color: look.danger },
  preview: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  text: { flex: 1 },
  end: { alignSelf: 'stretch', alignItems: 'flex-end', paddingVertical: 14, gap: 8 },
  dot: { width: 12, height: 12, borderRadius: look.round, backgroundColor: look.brand },
});
