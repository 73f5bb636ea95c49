import { type ReactNode, useCallback, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { FlatList, Image, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useComeback } from '#/core/hooks/useComeback';
import { useInSight } from '#/core/hooks/useInSight';
import { Failed } from '#/core/ui/Empty';
import { KeyboardSpace } from '#/core/ui/form/KeyboardSpace';
import { IconTouch } from '#/core/ui/IconTouch';
import { column, fullPage, look, shadow } from '#/core/ui/look';
import { FullLoading, SmallLoading } from '#/core/ui/Progress';
import logo from '#img/logo.png';

import { type Attachments, ChatBox } from './ChatBox';
import type { Conversation } from './conversation';
import { MessageRow, type MessageSettings } from './MessageRow';
import type { Message, Own } from './messages';
import { useChat } from './useChat';

type Props = {
  chat: Conversation;
  /** What the box says while it is empty. Without it the conversation can only be read. */
  placeholder?: string;
  messages: MessageSettings;
  attachments?: Attachments;
  /** The newest messages are in sight: at first, and each time that one has come. */
  onSeen?: () => void;
};

/** A conversation: its messages, newest at the bottom, and the box below them. */
export const ChatView = ({ chat, placeholder, messages: settings, attachments, onSeen }: Props) => {
  const newest = useChat(chat, (now) => now.newest);
  // what is written before the others are there is seen at once
  const some = useChat(chat, ({ own, kept }) => own.length + kept.length > 0);
  const failure = newest === 'failed' && <Failed title="Telah Terjadi kesalahan. Silakan coba kembali" onAgain={() => void chat.look()} />;
  return (
    <KeyboardSpace>
      <View style={styles.place}>
        <View style={styles.column}>
          <View style={fullPage}>
            <Image source={logo} style={styles.logo} resizeMode="contain" />
            {newest === 'done' || some ? <Rows {...{ chat, settings, failure, onSeen }} /> : failure || <FullLoading />}
          </View>
          {placeholder !== undefined && <ChatBox chat={chat} placeholder={placeholder} attachments={attachments} />}
        </View>
      </View>
    </KeyboardSpace>
  );
};

/** The head of each day, by the id of its first message. */
const daysOf = (rows: readonly Message[], day: (at: number) => string) =>
  new Map(rows.flatMap(({ id, at }, place) => (rows[place + 1] && day(rows[place + 1]!.at) === day(at) ? [] : [[id, day(at)]])));

/** How far from the newest message. */
type Place = 'end' | 'near' | 'far';

type RowsProps = Pick<Props, 'chat' | 'onSeen'> & {
  settings: MessageSettings;
  /** Stands in place of the older messages. */
  failure: ReactNode;
};

const Rows = ({ chat, settings, failure, onSeen }: RowsProps): ReactNode => {
  const kept = useChat(chat, (now) => now.kept);
  const own = useChat(chat, (now) => now.own);
  const ended = useChat(chat, (now) => now.ended);
  const rows = useMemo((): (Message | Own)[] => [...own.toReversed(), ...kept], [kept, own]);
  const list = useRef<FlatList<Message | Own>>(null);
  const { height } = useWindowDimensions();
  const [place, setPlace] = useState<Place>('end');
  const isInSight = useInSight();
  const look = () => {
    if (place === 'end' && isInSight()) onSeen?.();
  };
  useComeback(look, 0);
  const came = useEffectEvent(look);
  useEffect(() => came(), [kept.length, place]);
  const written = own.at(-1)?.id;
  useEffect(() => {
    if (written !== undefined) list.current?.scrollToOffset({ offset: 0, animated: false });
  }, [written]);
  const days = useMemo(() => settings.day && daysOf(rows, settings.day), [rows, settings]);
  const draw = useCallback(
    ({ item }: { item: Message | Own }) => <MessageRow message={item} chat={chat} settings={settings} day={days?.get(item.id)} />,
    [chat, settings, days],
  );
  return (
    <>
      <FlatList
        ref={list}
        inverted
        // three screens to each side: with the usual ten a slow phone drops frames
        windowSize={7}
        data={rows}
        renderItem={draw}
        keyExtractor={({ id }) => id}
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        onEndReached={() => !failure && void chat.older()}
        onEndReachedThreshold={0.3}
        // who reads older messages keeps his place when a new one comes
        maintainVisibleContentPosition={{ minIndexForVisible: 0, autoscrollToTopThreshold: 60 }}
        onScroll={({ nativeEvent: { contentOffset } }) =>
          setPlace(contentOffset.y > height ? 'far' : contentOffset.y > 60 ? 'near' : 'end')
        }
        ListFooterComponent={ended ? null : <>{failure || <SmallLoading />}</>}
        contentContainerStyle={styles.rows}
      />
      {place === 'far' && (
        <View style={styles.down}>
          <IconTouch
            label="Ke pesan terbaru"
            name="chevron-down"
            size={16}
            onPress={() => list.current?.scrollToOffset({ offset: 0, animated: false })}
          />
        </View>
      )}
    </>
  );
};

const styles = StyleSheet.create({
  // what dims the messages leaves the bar above them free
  place: { flex: 1, overflow: 'hidden' },
  column: { ...column, flex: 1 },
  logo: { position: 'absolute', top: 0, bottom: 0, left: 0, right: 0, margin: 'auto', width: '100%', height: '100%', opacity: 0.2 },
  rows: { paddingVertical: 8 },
  down: {
    position: 'absolute',
    right: 8,
    bottom: 8,
    borderRadius: look.round,
    backgroundColor: look.white,
    ...shadow,
  },
});
