import { useEffect, useRef } from 'react';
import { Animated, Easing, Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { nativeDriver } from '#/core/device/animation';
import type { Navigation } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import { useSession } from '#/core/session/useSession';
import type { NotifAlert } from '#/core/store/system';
import { Icon } from '#/core/ui/Icon';
import { look } from '#/core/ui/look';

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

/** Blinking shortcuts to new orders and chats. */
export const NotificationBanner = ({ disableNotif, ...props }: Props) => (disableNotif ? null : <Tiles {...props} />);

const Tiles = ({ navigation, notifData, customMarginBottom, styleContainer }: Omit<Props, 'disableNotif'>) => {
  const kind = useSession('app_jenis')?.app_jenis;
  const waiting = tiles.filter(({ flag }) => Number(notifData[flag]) === 1);
  const blink = useBlink(waiting.length > 0);
  const red = 'rgb(244, 67, 54)';
  const between = (from: string, to: string) => blink.interpolate({ inputRange: [0, 1, 2], outputRange: [from, to, from] });
  return (
    <View>
      {waiting.length > 0 && (
        <View style={styles.grid}>
          {waiting.map(({ flag, label, wholesaler, icon, route }) => (
            <View key={flag} style={styles.cell}>
              <Animated.View style={[styles.tile, { backgroundColor: between(red, 'rgb(255, 255, 255)') }, styleContainer]}>
                <Pressable role="button" style={styles.touch} onPress={() => navigation.navigate(route)}>
                  <View style={styles.content}>
                    <View>
                      <Icon name={icon} size={18} color="white" />
                      <Animated.View
                        style={[StyleSheet.absoluteFill, { opacity: blink.interpolate({ inputRange: [0, 1, 2], outputRange: [0, 1, 0] }) }]}
                      >
                        <Icon name={icon} size={18} color={red} />
                      </Animated.View>
                    </View>
                    <Animated.Text style={[styles.label, { color: between('rgb(255, 255, 255)', red) }]}>
                      {isOutlet(kind, 'wholesaler') ? wholesaler : label}
                    </Animated.Text>
                  </View>
                </Pressable>
              </Animated.View>
            </View>
          ))}
        </View>
      )}
      {customMarginBottom !== undefined && <View style={{ height: customMarginBottom }} />}
    </View>
  );
};

/** From 0 over 1 to 2 in each 1.2 seconds, for the first time after as long. */
function useBlink(on: boolean) {
  const value = useRef(new Animated.Value(0)).current;
  useEffect(() => {
    if (!on) return undefined;
    const blinking = Animated.loop(
      Animated.timing(value, { toValue: 2, duration: 1200, easing: Easing.linear, useNativeDriver: nativeDriver }),
    );
    const begin = setTimeout(() => blinking.start(), 1200);
    return () => {
      clearTimeout(begin);
      blinking.stop();
      value.setValue(0);
    };
  }, [on, value]);
  return value;
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 4 },
  cell: { width: '50%', padding: 4 },
  tile: { borderRadius: look.radius, borderWidth: 1, borderColor: 'rgb(244, 67, 54)' },
  touch: { minHeight: look.touch, alignItems: 'center', justifyContent: 'center', paddingVertical: 6 },
  content: { width: '87%', flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flex: 1, fontSize: 12.5, fontWeight: 'bold' },
});
