/*
 * Lays out the page that sign-in forms stand on. The gradient and the arc are rendered first, so
 * everything after them is painted on top, and the header is transparent to let them show through.
 * The form comes in as children and scrolls, while the footer stays outside the scroll and keeps
 * its place.
 */
import { StatusBar } from 'expo-status-bar';
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { FormScroll } from '#/core/ui/form/FormScroll';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { look } from '#/core/ui/look';
import { VersionApp } from '#/core/ui/VersionApp';
import { containerLogin } from '#/sign-in/look';
import { SignInGradient, WhiteArc } from '#/sign-in/SignInBackground';

type Props = {
  navigation: Pick<Navigation, 'goBack' | 'navigate'>;
  title: string;
  /** Goes back one screen unless told otherwise. */
  onBack?: () => void;
  /** Stands under what scrolls. */
  footer?: ReactNode;
  children: ReactNode;
};

/** A sign-in form: the title, a `SignInCard` that scrolls clear of the keyboard, and the app's version. */
export const SignInFrame = ({ navigation, title, onBack, footer = <VersionApp />, children }: Props) => {
  // The arc hangs on the window's width, not its height: a window 360 wide puts its top at 180.
  // The hook renders again when the window changes, so a rotation moves the arc too.
  const { width } = useWindowDimensions();
  return (
    <View style={styles.page}>
      <SignInGradient />
      <WhiteArc top={width / 2} />
      <HeaderCustom
        navigation={navigation}
        title={title}
        backButtonCustom
        backButtonOnpress={onBack ?? (() => navigation.goBack())}
        textColor={look.deep}
        backgroundColor="transparent"
        androidStatusBarColor="transparent"
        notifOrderChatVisible={false}
      />
      <StatusBar style="dark" />
      <FormScroll contentContainerStyle={styles.content}>{children}</FormScroll>
      <View style={styles.footer}>{footer}</View>
    </View>
  );
};

export const SignInCard = ({ children }: { children: ReactNode }) => <View style={styles.containerLogin}>{children}</View>;

/**
 * The content fills a narrow window and stops growing at 520: on a phone 360 wide the padding
 * leaves 320 for the form, on a tablet 800 wide the column is 520 and centred.
 */
const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: look.white },
  content: { width: '100%', maxWidth: 520, alignSelf: 'center', padding: 20 },
  containerLogin,
  footer: { paddingVertical: 10 },
});
