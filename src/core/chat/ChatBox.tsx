import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, Text, View } from 'react-native';

import { nativeDriver } from '#/core/device/animation';
import { launchCamera, launchImageLibrary, type PickerAnswer, type PictureOptions } from '#/core/device/pictures';
import { truncate } from '#/core/format/text';
import { Icon } from '#/core/ui/Icon';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, look } from '#/core/ui/look';
import { Tile } from '#/core/ui/Tile';

import type { Conversation } from './conversation';
import type { PickerWindow } from './MedicinePicker';
import { MessageField } from './MessageField';
import { useChat } from './useChat';

export type Attachments = {
  /** Draws the window in which a medicine is chosen; without it only pictures can be attached. */
  picker?: (window: PickerWindow) => ReactNode;
  /** A picture drops the medicine that waits. */
  pictureAlone?: boolean;
};

const wanted: PictureOptions = { maxWidth: 500, quality: 0.5 };

/** The box that a message is typed in, with what can be attached. */
export const ChatBox = ({ chat, placeholder, attachments }: { chat: Conversation; placeholder: string; attachments?: Attachments }) => {
  const { text, medicine } = useChat(chat, ({ box }) => box);
  const [panel, setPanel] = useState(false);
  const [picking, setPicking] = useState(false);

  const picture = async (launch: (options: PictureOptions) => Promise<PickerAnswer>) => {
    setPanel(false);
    const answer = await launch(wanted).catch(() => undefined);
    const uri = answer?.assets[0]?.uri;
    if (!uri) return;
    if (attachments?.pictureAlone) chat.choose(undefined);
    chat.write(uri);
  };
  const blank = !text.trim();
  return (
    <View>
      <Cover shown={panel || picking || medicine !== undefined} onPress={() => setPanel(false)} />
      {panel && (
        <View style={styles.panel}>
          <Tile name="image" text="Galeri" onPress={() => void picture(launchImageLibrary)} />
          <Tile name="camera" text="Kamera" onPress={() => void picture(launchCamera)} />
          {attachments?.picker && (
            <Tile
              name="pills"
              text="Obat"
              onPress={() => {
                setPanel(false);
                setPicking(true);
              }}
            />
          )}
        </View>
      )}
      {medicine && (
        <View style={styles.medicine}>
          <View style={styles.grow}>
            <Text style={styles.name}>{truncate(medicine.name, 40)}</Text>
            <Text style={styles.price}>{medicine.price}</Text>
          </View>
          <IconTouch label="Hapus obat" name="times" color={look.danger} onPress={() => chat.choose(undefined)} />
        </View>
      )}
      <View style={styles.bar}>
        <MessageField placeholder={placeholder} value={text} onChangeText={chat.type}>
          {attachments && <IconTouch label="Lampiran" name="paperclip" color={look.muted} onPress={() => setPanel(!panel)} />}
        </MessageField>
        <Pressable
          role="button"
          aria-label="Kirim"
          disabled={blank}
          style={[styles.send, blank && styles.idle]}
          onPress={() => chat.write()}
        >
          <Icon type="MaterialIcons" name="send" size={22} color={look.white} />
        </Pressable>
      </View>
      {attachments?.picker?.({
        isVisible: picking,
        close: () => setPicking(false),
        choose: (chosen) => {
          chat.choose(chosen);
          setPicking(false);
        },
      })}
    </View>
  );
};

/** Dims the messages above the box. */
const Cover = ({ shown, onPress }: { shown: boolean; onPress: () => void }) => {
  const opacity = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    const fade = Animated.timing(opacity, { toValue: shown ? 0.5 : 0, duration: 150, useNativeDriver: nativeDriver });
    fade.start();
    return () => fade.stop();
  }, [shown, opacity]);
  return (
    <Animated.View style={[styles.cover, { opacity, pointerEvents: shown ? 'auto' : 'none' }]}>
      <Pressable aria-hidden focusable={false} style={styles.grow} onPress={onPress} />
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  grow: { flex: 1 },
  // also what lies beside the column of a tablet
  cover: { position: 'absolute', left: -1000, right: -1000, bottom: '100%', height: 3000, backgroundColor: look.ink },
  panel: {
    flexDirection: 'row',
    justifyContent: 'space-around',
    padding: 12,
    borderTopWidth: 1,
    borderColor: look.line,
    backgroundColor: look.white,
  },
  medicine: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: 16,
    paddingRight: 8,
    paddingVertical: 6,
    borderTopWidth: 1,
    borderColor: look.line,
    backgroundColor: look.tint,
  },
  name: { ...font.body, fontWeight: 'bold' },
  price: font.small,
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: 8,
    padding: 8,
    borderTopWidth: 1,
    borderColor: look.line,
    backgroundColor: look.white,
  },
  send: { width: 48, height: 47, borderRadius: look.radius, alignItems: 'center', justifyContent: 'center', backgroundColor: look.brand },
  idle: { backgroundColor: look.edge },
});
