import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useEffect, useMemo, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import type { Attachments } from '#/core/chat/ChatBox';
import { ChatHeader } from '#/core/chat/ChatHeader';
import { ChatView } from '#/core/chat/ChatView';
import { MedicinePicker } from '#/core/chat/MedicinePicker';
import type { MessageSettings } from '#/core/chat/MessageRow';
import { useConversation } from '#/core/chat/useChat';
import { getTGLFULL, tglDashymd } from '#/core/format/dates';
import { pbfStatus } from '#/core/format/orderStatus';
import { advice } from '#/core/format/text';
import type { PagedQuery } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { graphql, type ResultOf, type VariablesOf } from '#/core/server/graphql';
import { sessionCount } from '#/core/session/session';
import { useMenuRight } from '#/core/session/useMenuRight';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { font, fullPage, look } from '#/core/ui/look';
import { nextInJson, recordIn } from '#/wholesaler/answers';
import { noAccess, partnerOf, seesOrders } from '#/wholesaler/sides';
import { StatusPill } from '#/wholesaler/StatusPill';

import { chatRead, readNews } from './notices';
import { enterChat, medicineOf, orderChat, type OrderChatParams, pictureLink, type WholesaleMedicine } from './orderChat';

const qCariObat = graphql(`
  query ($input: String) {
    PbfCariObat(input: $input) {
      status
      data
    }
  }
`);
type Found = PagedQuery<ResultOf<typeof qCariObat>, VariablesOf<typeof qCariObat>, WholesaleMedicine>;

const dayText = (text: string) => getTGLFULL(text).split(',')[0]!;

/** Both sides of an order talk about it. */
export const ChatPesananPbf = ({ navigation, route: { params } }: ScreenProps<OrderChatParams>) => {
  const allowed = useMenuRight(navigation, seesOrders, noAccess);
  const partner = params && partnerOf(params.data, params.apjenis);
  return (
    <View style={fullPage}>
      <ChatHeader name={partner?.name ?? ''} photo={partner?.logo ?? ''} back={() => navigation.goBack()} />
      {params && (
        <View style={styles.order}>
          <Text style={font.small}>
            Pesanan : {params.data.popno} - {dayText(params.data.poptanggal)}
          </Text>
          <StatusPill popstatus={params.data.popstatus} />
        </View>
      )}
      {/* another order is another conversation, also on a screen that was open before */}
      {params?.data.popno && allowed && <OrderChat key={params.data.popno} params={params} navigation={navigation} />}
    </View>
  );
};

type Props = { params: OrderChatParams } & Pick<ScreenProps, 'navigation'>;

const OrderChat = ({ params, navigation }: Props) => {
  const { data, appid, apjenis } = params;
  const client = useApolloClient();
  const chat = useConversation(`wholesale ${data.popno}`, () => orderChat(client, params));
  const dispatch = useAppDispatch();
  const news = useRef(false);
  useEffect(() => {
    const session = sessionCount();
    const lower = () => void chatRead(data, appid, apjenis).finally(() => dispatch(sistemCheckNotif()));
    lower();
    const leave = enterChat(data, appid);
    return () => {
      leave();
      // the other side raises the sign after each message
      if (news.current && session === sessionCount()) lower();
    };
  }, [data, appid, apjenis, dispatch]);
  const messages = useMemo(
    (): MessageSettings => ({
      time: (at) => dayjs(at).format('HH:mm'),
      day: (at) => dayText(tglDashymd(at)),
      pictureLink: (picture) => pictureLink(data.popno, picture),
      onPicture: (uri) => navigation.navigate('menuFullImage', { uri }),
    }),
    [data.popno, navigation],
  );
  const search = (cari: string): Found => ({
    query: qCariObat,
    variables: { input: JSON.stringify({ cari, appid_pbf: data.appid_pbf, appid, limit: 15, offset: 0, sorting: '' }) },
    rows: ({ PbfCariObat }) => {
      const found = recordIn<{ obats: WholesaleMedicine[] }>(PbfCariObat);
      if (!found) throw new Error('the answer holds no medicines');
      return found.obats;
    },
    next: nextInJson,
  });
  const picker: Attachments['picker'] = (window) => (
    <MedicinePicker
      {...window}
      placeholder="Cari Nama Obat"
      failed={`Gagal mengambil data [EQK004] ${advice}`}
      search={search}
      medicineOf={medicineOf}
    />
  );
  return (
    <ChatView
      chat={chat}
      placeholder={Number(data.popstatus) === pbfStatus.finished ? undefined : 'Tanya Pesanan . . .'}
      messages={messages}
      attachments={{ picker, pictureAlone: true }}
      onSeen={() => void readNews(data.popno, appid).then((some) => (news.current ||= some))}
    />
  );
};

const styles = StyleSheet.create({
  order: { alignItems: 'flex-start', gap: 4, padding: look.margin, borderBottomWidth: 1, borderBottomColor: look.line },
});
