import { useApolloClient } from '@apollo/client/react';
import dayjs from 'dayjs';
import { useEffect, useMemo } from 'react';
import { View } from 'react-native';

import type { Attachments } from '#/core/chat/ChatBox';
import { ChatHeader } from '#/core/chat/ChatHeader';
import { ChatView } from '#/core/chat/ChatView';
import type { MessageSettings } from '#/core/chat/MessageRow';
import { useChat, useConversation } from '#/core/chat/useChat';
import { signedLink } from '#/core/cloud/storage';
import { tglDashymd, tglSingkatID } from '#/core/format/dates';
import { useToday } from '#/core/hooks/useToday';
import type { ScreenProps } from '#/core/navigation/types';
import { joinUrl } from '#/core/server/post';
import { isOutlet } from '#/core/session/outlet';
import { useMenuRight } from '#/core/session/useMenuRight';
import { useSession } from '#/core/session/useSession';
import { GET_URL_PASIEN, s3MartConfig, site } from '#/core/stage/config';
import { useAppDispatch } from '#/core/store/hooks';
import { sistemCheckNotif } from '#/core/store/systemChecks';
import { useAlerts } from '#/core/ui/dialog/useAlerts';
import { fullPage } from '#/core/ui/look';
import { openExternalBrowser } from '#/core/ui/openExternalBrowser';

import { chatName, patientChat, pictureKey } from './patientChat';
import { PatientMedicines } from './PatientMedicines';

export type PatientChatParams = { appid: string; userid: number | string; pasien: { nama_lengkap: string; logo?: string | null } };
type User = Record<'uid' | 'nama_lengkap' | 'app_jenis' | 'domain', string>;

/** The outlet's conversation with one patient. */
export const ChatDetailScreen = ({ navigation, route: { params } }: ScreenProps<PatientChatParams>) => {
  const user = useSession('uid', 'nama_lengkap', 'app_jenis', 'domain');
  const allowed = useMenuRight(navigation, ({ hasCode }) => hasCode('54.3'));
  const { appid = '', userid = '', pasien } = params ?? {};
  return (
    <View style={fullPage}>
      <ChatHeader
        name={pasien?.nama_lengkap ?? ''}
        photo={`${GET_URL_PASIEN}foto/${pasien?.logo || 'default-user.jpg'}`}
        back={() => navigation.goBack()}
      />
      {/* another patient is another conversation, also on a screen that was open before */}
      {user && allowed && (
        <PatientChat key={`${appid}_${userid}`} appid={appid} userid={Number(userid)} user={user} navigation={navigation} />
      )}
    </View>
  );
};

type Props = { appid: string; userid: number; user: User } & Pick<ScreenProps, 'navigation'>;

const PatientChat = ({ appid, userid, user, navigation }: Props) => {
  const client = useApolloClient();
  const chat = useConversation(chatName(appid, userid), () => patientChat(client, { appid, userid, ...user }));
  const { warn, alerts } = useAlerts();
  // the server has the messages down as read once it has given them out
  const dispatch = useAppDispatch();
  const shown = useChat(chat, ({ newest }) => newest === 'done');
  useEffect(() => {
    if (shown) dispatch(sistemCheckNotif());
  }, [shown, dispatch]);
  const today = useToday();
  const messages = useMemo(
    (): MessageSettings => ({
      time: (at) => timeText(at, today),
      pictureLink: (name) => signedLink(s3MartConfig().config, pictureKey({ appid, userid }, name), { noCache: true }),
      onPicture: (uri) => navigation.navigate('menuFullImage', { uri }),
      onMedicine: ({ record }) => {
        const { obatid } = record as { obatid?: number | null };
        if (!obatid) return warn('Obat Tidak ada', { title: 'Obat tidak ditemukan' });
        void openExternalBrowser(joinUrl(site.shop, `o/${user.domain}/${encodeURIComponent(obatid)}`));
      },
    }),
    [appid, userid, navigation, user.domain, warn, today],
  );
  const picker: Attachments['picker'] = (window) => <PatientMedicines appid={appid} {...window} />;
  return (
    <>
      <ChatView
        chat={chat}
        placeholder="Tanya Pasien"
        messages={messages}
        attachments={isOutlet(user.app_jenis, 'clinic') ? {} : { picker }}
      />
      {alerts}
    </>
  );
};

/** 14:30 today, else 05 Mar 2024 14:30 */
function timeText(at: number, today: string): string {
  const time = dayjs(at);
  if (!time.isValid()) return 'Undefined';
  return `${tglDashymd(time) === today ? '' : `${tglSingkatID(time)} `}${time.format('HH:mm')}`;
}
