import { StatusBar } from 'expo-status-bar';
import { type ReactNode, use } from 'react';
import { type StyleProp, StyleSheet, Text, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import type { Navigation } from '#/core/navigation/types';
import { useAppSelector } from '#/core/store/hooks';
import { IconTouch } from '#/core/ui/IconTouch';
import { font, largeGrows, look } from '#/core/ui/look';
import { NotificationBanner } from '#/core/ui/NotificationBanner';

type Props = {
  navigation: Pick<Navigation, 'goBack' | 'navigate'>;
  title?: string;
  /** In place of the title: a `SearchField`. */
  children?: ReactNode;
  /** Goes back one screen. */
  backButton?: boolean;
  /** Goes to the home screen. */
  backButtonSpecial?: boolean;
  /** Does what `backButtonOnpress` says. */
  backButtonCustom?: boolean;
  backButtonOnpress?: () => void;
  /** Opens the account tab. */
  menuButton?: boolean;
  /** Asks before the screen is given up: the one of `useLeave`. */
  leave?: (go: () => void) => void;
  customRightButton?: () => ReactNode;
  /** White, with blue texts. */
  light?: boolean;
  backgroundColor?: string;
  textColor?: string;
  containerStyle?: StyleProp<ViewStyle>;
  androidStatusBarColor?: string;
  /** Shortcuts to waiting orders and chats stand under the bar. */
  notifOrderChatVisible?: boolean;
  disableNotif?: boolean;
  customMarginBottom?: number;
};

/** The title bar of a screen. */
export const HeaderCustom = ({
  navigation,
  title,
  children,
  backButton,
  backButtonSpecial,
  backButtonCustom,
  backButtonOnpress,
  menuButton,
  leave = (go) => go(),
  customRightButton,
  light = false,
  backgroundColor = light ? look.white : look.brand,
  textColor = light ? look.brand : look.white,
  containerStyle,
  androidStatusBarColor = look.brand,
  notifOrderChatVisible = true,
  disableNotif,
  customMarginBottom,
}: Props) => {
  const notifData = useAppSelector((state) => state.sistemReducer.cekNotifAlert);
  const top = use(SafeAreaInsetsContext)?.top ?? 0;
  // in the middle, as the list below it is
  const wide = useWindowDimensions().width > look.column;
  const touch = (label: string, name: string, onPress?: () => void) => (
    <IconTouch label={label} name={name} color={textColor} onPress={onPress} />
  );
  return (
    <View>
      <StatusBar style="light" />
      <View style={{ height: top, backgroundColor: androidStatusBarColor }} />
      <View style={[styles.bar, { backgroundColor }, containerStyle]}>
        <View style={styles.side}>
          {backButton && touch('Kembali', 'arrow-left', () => leave(() => navigation.goBack()))}
          {backButtonSpecial &&
            touch('Beranda', 'arrow-left', () => leave(() => navigation.navigate('screenDashboard', undefined, { pop: true })))}
          {backButtonCustom && touch('Kembali', 'arrow-left', backButtonOnpress)}
        </View>
        {children ? (
          <View style={styles.middle}>
            <View style={styles.search}>{children}</View>
          </View>
        ) : (
          <View style={styles.middle}>
            <Text role="heading" numberOfLines={2} maxFontSizeMultiplier={largeGrows} style={[styles.title, { color: textColor }]}>
              {title}
            </Text>
          </View>
        )}
        <View style={[styles.side, styles.right, Boolean(children) && !wide && styles.narrow]}>
          {menuButton &&
            touch('Menu', 'bars', () => leave(() => navigation.navigate('screenDashboard', { screen: 'akunsScreen' }, { pop: true })))}
          {customRightButton?.()}
        </View>
      </View>
      {notifOrderChatVisible && (
        <NotificationBanner
          navigation={navigation}
          notifData={notifData}
          disableNotif={disableNotif}
          customMarginBottom={customMarginBottom}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  bar: { minHeight: 56, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 4 },
  side: { minWidth: look.touch, flexDirection: 'row', alignItems: 'center' },
  right: { justifyContent: 'flex-end' },
  narrow: { minWidth: 8 },
  middle: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 8 },
  search: { flex: 1, maxWidth: look.column, flexDirection: 'row', alignItems: 'center', gap: 8 },
  title: { ...font.title, flexShrink: 1, lineHeight: 23, textAlign: 'center' },
});
