import dayjs from 'dayjs';
import { useEffect, useState } from 'react';
import { View } from 'react-native';

import { ChatHeader } from '#/core/chat/ChatHeader';
import { ChatView } from '#/core/chat/ChatView';
import type { MessageSettings } from '#/core/chat/MessageRow';
import { useConversation } from '#/core/chat/useChat';
import { fotoUserDefault, pictureLink } from '#/core/cloud/pictures';
import { tglSingkatID } from '#/core/format/dates';
import { useLoaded } from '#/core/hooks/useLoaded';
import type { ScreenProps } from '#/core/navigation/types';
import { s3PELAConfig } from '#/core/stage/config';
import { Empty } from '#/core/ui/Empty';
import { IconTouch } from '#/core/ui/IconTouch';
import { fullPage, look } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';

import { enterChat, trainerChat } from './chat';
import type { Order } from './detail/order';

/** The outlet and the trainer of one order talk. */
export const ChatScreen = ({ navigation, route }: ScreenProps<{ order: Order }>) => (
  <View style={fullPage}>{route.params ? <Talk navigation={navigation} {...route.params} /> : <Empty />}</View>
);

const messages: MessageSettings = { time: (at) => dayjs(at).format('HH:mm'), day: (at) => tglSingkatID(at) };

const Talk = ({ navigation, order }: { order: Order } & Pick<ScreenProps, 'navigation'>) => {
  const chat = useConversation(`trainer ${order.ordno}`, () => trainerChat(order));
  const [presence, setPresence] = useState('');
  useEffect(() => enterChat(order, setPresence), [order]);
  const { config, folder } = s3PELAConfig();
  const photo = useLoaded(order.ufoto, (name) => pictureLink(config, `foto_zodevuvu/public/${folder}/${name}.jpeg`)) ?? fotoUserDefault;
  return (
    <>
      <ChatHeader coloured name={order.ordnama_tujuan ?? ''} note={presence} photo={photo} back={() => navigation.goBack()}>
        <IconTouch
          label="Hubungi"
          name="phone"
          color={look.white}
          onPress={() => void openExternalBrowser(`tel:${order.ukontak || '0'}`)}
        />
      </ChatHeader>
      <ChatView chat={chat} placeholder="Pesan" messages={messages} />
    </>
  );
};
