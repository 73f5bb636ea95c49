import { memo, useState } from 'react';
import { Image, type ImageStyle, Pressable, type StyleProp, StyleSheet, Text, View } from 'react-native';

import { defaultImgUrl } from '#/core/cloud/pictures';
import { useLoaded } from '#/core/hooks/useLoaded';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

import type { Conversation } from './conversation';
import { bubble, type BubbleColours } from './look';
import type { Medicine, Message, Own } from './messages';

/** What differs from one kind of conversation to another. Make it once: a new one draws every row again. */
export type MessageSettings = {
  time: (at: number) => string;
  /** Where the picture of that key can be had; only where messages hold pictures. */
  pictureLink?: (key: string) => Promise<string>;
  onPicture?: (address: string) => void;
  onMedicine?: (medicine: Medicine) => void;
  /** What heads the messages of a day; without it days aren't told apart. */
  day?: (at: number) => string;
  colours?: BubbleColours;
};

type Props = {
  message: Message | Own;
  chat: Conversation;
  settings: MessageSettings;
  /** Stands above the first message of a day. */ day?: string;
};

/** How an own message stands that isn't sent yet. */
export const states = { waiting: 'Menunggu jaringan', sending: 'Mengirim', unanswered: 'Belum pasti terkirim', failed: 'Gagal terkirim' };

export const MessageRow = memo(({ message, chat, settings, day }: Props) => {
  const { mine, text, medicine, picture, author, at } = message;
  const { own, ownText, other, otherText } = settings.colours ?? bubble;
  const side = [mine ? styles.mine : styles.theirs, { backgroundColor: mine ? own : other }];
  const ink = { color: mine ? ownText : otherText };
  const row = (
    <View style={[styles.row, mine && styles.right]}>
      {medicine && (
        <Pressable role="button" style={[styles.bubble, side, styles.medicine]} onPress={() => settings.onMedicine?.(medicine)}>
          <Text style={[styles.name, ink]}>{medicine.name}</Text>
          <Text style={ink}>{medicine.price}</Text>
        </Pressable>
      )}
      {picture !== undefined && <Picture key={picture} picture={picture} local={message.local} side={side} settings={settings} />}
      {text !== '' && (
        <View style={[styles.bubble, side]}>
          <Text selectable style={[styles.text, ink]}>
            {text}
          </Text>
        </View>
      )}
      {'state' in message && (message.state === 'unanswered' || message.state === 'failed') ? (
        <View style={styles.foot}>
          <Text style={styles.trouble}>{states[message.state]}</Text>
          <Choice text="Kirim lagi" onPress={() => chat.again(message.id)} />
          <Choice text="Hapus" onPress={() => chat.drop(message.id)} />
        </View>
      ) : (
        <View style={styles.foot}>
          {author ? <Text style={styles.small}>{author}</Text> : null}
          {'state' in message ? (
            <Mark name="clock-outline" means={states[message.state]} />
          ) : (
            message.read !== undefined && <Tick read={message.read} />
          )}
          <Text style={styles.small}>{settings.time(at)}</Text>
        </View>
      )}
    </View>
  );
  if (day === undefined) return row;
  // one view: the list turns what lies side by side in a row upside down
  return (
    <View>
      <Text style={styles.day}>{day}</Text>
      {row}
    </View>
  );
});

const Mark = ({ name, means, colour = look.muted }: { name: string; means: string; colour?: string }) => (
  <View role="img" aria-label={means}>
    <Icon type="MaterialCommunityIcons" name={name} size={16} color={colour} />
  </View>
);

/** Whether the other side has read an own message. */
export const Tick = ({ read }: { read: boolean }) =>
  read ? <Mark name="check-all" means="Sudah dibaca" colour={look.brand} /> : <Mark name="check" means="Terkirim" />;

const Choice = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" style={styles.choice} onPress={onPress}>
    <Text style={styles.choiceText}>{text}</Text>
  </Pressable>
);

/** Links that were found, so that a row that comes back into sight doesn't ask again. Storages give them for an hour. */
const links = new Map<string, { link: string; found: number }>();
const knownLink = (picture: string) => {
  const known = links.get(picture);
  return known && Date.now() - known.found < 3_000_000 ? known.link : undefined;
};

const Picture = ({
  picture,
  local,
  side,
  settings,
}: {
  picture: string;
  local?: string;
  side: StyleProp<ImageStyle>;
  settings: MessageSettings;
}) => {
  const { pictureLink, onPicture } = settings;
  const [known] = useState(() => knownLink(picture));
  const found = useLoaded(local || known ? '' : picture, async () => {
    const link = await pictureLink?.(picture);
    if (link) links.set(picture, { link, found: Date.now() });
    return link;
  });
  const uri = local ?? known ?? found ?? defaultImgUrl;
  return (
    <Pressable role="button" aria-label="Gambar" onPress={() => onPicture?.(uri)}>
      <Image source={{ uri }} style={[styles.picture, side]} />
    </Pressable>
  );
};

const styles = StyleSheet.create({
  row: { alignItems: 'flex-start', gap: 4, paddingHorizontal: 12, paddingVertical: 6 },
  right: { alignItems: 'flex-end' },
  bubble: { maxWidth: '90%', paddingHorizontal: 12, paddingVertical: 8, borderRadius: look.cardRadius },
  mine: { borderTopRightRadius: 0 },
  theirs: { borderTopLeftRadius: 0 },
  day: {
    ...font.label,
    alignSelf: 'center',
    marginVertical: 8,
    paddingHorizontal: 12,
    paddingVertical: 4,
    borderRadius: look.round,
    color: look.deep,
    backgroundColor: look.tint,
    overflow: 'hidden',
  },
  text: { ...font.body, lineHeight: 22 },
  medicine: { minHeight: look.touch, justifyContent: 'center' },
  name: { ...font.body, fontWeight: 'bold' },
  picture: { width: 225, height: 225, borderRadius: look.cardRadius },
  foot: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  small: font.label,
  trouble: { ...font.label, color: look.danger },
  choice: { minHeight: look.touch, justifyContent: 'center', paddingHorizontal: 6 },
  choiceText: { ...font.small, fontWeight: 'bold', color: look.deep },
});
