import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import type { Navigation } from '#/core/navigation/types';
import { look } from '#/core/ui/look';
import { PoppinsText } from '#/core/ui/PoppinsText';
import { accountKinds } from '#/sign-in/accountKinds';
import { FirstIcon } from '#/sign-in/FirstIcon';
import { KindCarousel } from '#/sign-in/KindCarousel';
import { colorsRole, loginText, prompt } from '#/sign-in/look';
import { SignInGradient, WhiteArc } from '#/sign-in/SignInBackground';
import logo from '#img/logo.png';

type Props = { navigation: Pick<Navigation, 'replace' | 'goBack'>; route: { params?: { domain?: string } } };

/** The first sign-in screen: which kind of account it is. `domain` marks that it adds a further account. */
export const RoleScreen = ({ navigation, route }: Props) => {
  const domain = route.params?.domain;
  const showBackBtn = Boolean(domain) && domain !== 'dokter';
  const [slider1ActiveSlide, setActiveSlide] = useState(1);
  const { width, height } = useWindowDimensions();
  // held sideways everything keeps the size it has upright, so that the button stays near
  const side = Math.min(width, height);
  const cardWidth = (Math.round(0.75 * side) + 2 * Math.round(0.02 * side)) / 1.8;
  const sideways = width > height;
  // as much as the cards and the footer leave
  const logoHeight = sideways ? Math.max(40, Math.min(145, height - cardWidth - 132)) : 145;

  const login = () => {
    const { type, title } = accountKinds[slider1ActiveSlide]!;
    navigation.replace('loginScreen', { type, title, domain });
  };
  return (
    <View style={styles.page}>
      <StatusBar style="dark" />
      <SignInGradient />
      <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.scroll}>
        <Image
          source={logo}
          resizeMode="contain"
          style={[styles.logo, { height: logoHeight }, sideways && styles.low]}
          accessibilityLabel="Ravika"
        />
        <View style={styles.area}>
          <WhiteArc top={side / 6} />
          <KindCarousel kinds={accountKinds} active={slider1ActiveSlide} onActive={setActiveSlide} cardWidth={cardWidth} />
          <View style={[styles.footer, sideways && styles.footerBeside]}>
            {/* a third line would push the button out of sight */}
            <PoppinsText allowFontScaling={false} style={styles.prompt}>
              {'Pilih aplikasi Anda lalu\nKlik tombol LOGIN di bawah ini'}
            </PoppinsText>
            <Pressable
              role="button"
              android_ripple={{ color: look.line }}
              style={[styles.login, sideways && styles.loginBeside]}
              onPress={login}
            >
              <PoppinsText type="bold" style={loginText}>
                LOGIN
              </PoppinsText>
              <FirstIcon name="chevron-right" size={18} color={look.white} style={styles.chevron} />
            </Pressable>
          </View>
        </View>
      </ScrollView>
      {showBackBtn && (
        <Pressable role="button" aria-label="Kembali" hitSlop={8} style={styles.back} onPress={() => navigation.goBack()}>
          <FirstIcon name="arrow-left" size={18} color={look.white} />
        </Pressable>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, overflow: 'hidden', backgroundColor: colorsRole.background3 },
  scroll: { flexGrow: 1 },
  logo: { width: 170, marginTop: 40, alignSelf: 'center' },
  low: { marginTop: 12 },
  area: { flexGrow: 1, overflow: 'hidden' },
  footer: { marginTop: 50, alignItems: 'center', paddingHorizontal: 20, paddingBottom: 24 },
  footerBeside: { marginTop: 8, flexDirection: 'row', justifyContent: 'center', gap: 32, paddingBottom: 16 },
  prompt: { ...prompt, marginHorizontal: -12 },
  login: {
    width: '100%',
    maxWidth: 520,
    minHeight: 56,
    marginTop: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.radius,
    overflow: 'hidden',
    backgroundColor: look.brand,
  },
  loginBeside: { flex: 1, maxWidth: 260, marginTop: 0 },
  chevron: { position: 'absolute', right: 18 },
  back: {
    position: 'absolute',
    top: 40,
    left: 10,
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: look.round,
    borderWidth: 2,
    borderColor: look.white,
  },
});
