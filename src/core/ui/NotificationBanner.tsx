import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import { useSession } from '#/core/session/useSession';
import type { NotifAlert } from '#/core/store/system';
import { BlinkTile } from '#/core/ui/BlinkTile';

type Props = {
  navigation: Pick<Navigation, 'navigate'>;
  notifData: Partial<Record<keyof NotifAlert, number | string>>;
  disableNotif?: boolean;
  customMarginBottom?: number;
  styleContainer?: StyleProp<ViewStyle>;
};

const tiles = [
  { flag: 'notif_order', label: 'Order Online', wholesaler: 'Order Online', icon: 'shopping-bag', route: 'menuTransPas' },
  { flag: 'notif_chat', label: 'Chat Dirozadevi', wholesaler: 'Chat Dirozadevi', icon: 'comment-alt', route: 'menuChat' },
  { flag: 'notif_order_pbf', label: 'Pesan Obat Online', wholesaler: 'Pesanan Online', icon: 'file', route: 'menuLaporanPesananPbf' },
  { flag: 'notif_chat_pbf', label: 'Chat PBF', wholesaler: 'Chat Pelanggan', icon: 'comment', route: 'menuLaporanPesananPbf' },
] as const;

/** Where each route begins: one of its orders or chats may be open. */
const lists = { menuTransPas: 'menuTransPasien', menuChat: 'menuChatList', menuLaporanPesananPbf: 'menuLaporanPesananPbf' } as const;

/** Blinking shortcuts to new orders and chats. */
export const NotificationBanner = ({ disableNotif, ...props }: Props) => (disableNotif ? null : <Tiles {...props} />);

const Tiles = ({ navigation, notifData, customMarginBottom, styleContainer }: Omit<Props, 'disableNotif'>) => {
  const kind = useSession('app_jenis')?.app_jenis;
  const waiting = tiles.filter(({ flag }) => Number(notifData[flag]) === 1);
  return (
    <View>
      {waiting.length > 0 && (
        <View style={styles.grid}>
          {waiting.map(({ flag, label, wholesaler, icon, route }) => (
            <View key={flag} style={styles.cell}>
              <BlinkTile
                icon={icon}
                text={isOutlet(kind, 'wholesaler') ? wholesaler : label}
                style={styleContainer}
                onPress={() => navigation.navigate(route, { screen: lists[route], params: { waiting: true } })}
              />
            </View>
          ))}
        </View>
      )}
      {customMarginBottom !== undefined && <View style={{ height: customMarginBottom }} />}
    </View>
  );
};

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 8, paddingVertical: 4 },
  cell: { width: '50%', padding: 4 },
});
