import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { isOverPbf } from '#/core/format/orderStatus';
import { useReturn } from '#/core/hooks/useReturn';
import type { Navigation } from '#/core/navigation/types';
import { Button } from '#/core/ui/Button';
import { font, look } from '#/core/ui/look';
import { askPartner, isBuyer, type OrderRow } from '#/wholesaler/sides';

import { hasUnread } from './notices';

type Props = {
  order: OrderRow;
  session: Record<'appid' | 'uid' | 'app_jenis' | 'nama_lengkap', string>;
  navigation: Navigation;
  /** What the server has answered: when that is another answer, the chat is looked into again. */
  read: unknown;
};

/** Leads to the order's chat, and says whether something new waits there. Of an order that is over only news can still be read. */
export const ChatButton = ({ order, session, navigation, read }: Props) => {
  const { appid, app_jenis, uid, nama_lengkap } = session;
  const { popno, popstatus } = order;
  const [news, setNews] = useState<'unread' | 'read'>();
  // the order leads to its chat too
  const [returned, setReturned] = useState(0);
  useReturn(navigation, () => news === 'unread' && setReturned(returned + 1));
  useEffect(() => {
    let open = true;
    void hasUnread(popno, appid).then((found) => open && setNews((before) => (found ? 'unread' : before && 'read')));
    return () => {
      open = false;
    };
  }, [popno, appid, read, returned]);
  const chat = () => {
    setNews((before) => before && 'read');
    navigation.navigate('menuChatPesananPbf', { data: order, userid: uid, appid, apjenis: Number(app_jenis), sender: nama_lengkap });
  };
  if (isOverPbf(popstatus) && !news) return null;
  return (
    <View>
      <Button place="row" icon="comment" text={askPartner(isBuyer(app_jenis))} onPress={chat} />
      {news === 'unread' && <Text style={styles.unread}>Baru</Text>}
    </View>
  );
};

const styles = StyleSheet.create({
  unread: {
    ...font.label,
    position: 'absolute',
    top: -8,
    right: -8,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: look.round,
    backgroundColor: look.danger,
    color: look.white,
    overflow: 'hidden',
  },
});
