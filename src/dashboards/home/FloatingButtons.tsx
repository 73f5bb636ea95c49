import { type ReactNode, useState } from 'react';
import { ActivityIndicator, Image, Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
import { useSideways } from '#/core/device/screen';
import type { Navigation, RouteName } from '#/core/navigation/types';
import { isOutlet } from '#/core/session/outlet';
import { Icon } from '#/core/ui/Icon';
import { font, look, shadow } from '#/core/ui/look';
import type { User } from '#/dashboards/useUser';
import start from '#img/launch_transparent.png';

type Shortcut = { label: string; icon: string; url: string; route: RouteName; screen?: RouteName; buys?: boolean };

const shortcuts: Shortcut[] = [
  {
    label: 'Pembelian Obat',
    icon: 'dolly',
    url: '/pembelian-obat',
    route: 'menuPembelianObat',
    screen: 'menuPembelianIndex',
    buys: true,
  },
  { label: 'Verifikasi Pembelian', icon: 'tasks', url: '/apt-tra-verifikasi-pembelian', route: 'menuVerifikasiPembelian', buys: true },
  { label: 'Penjualan Obat', icon: 'shopping-cart', url: '/penjualan-obat', route: 'menuTransPenjualanObat' },
  { label: 'Stok Opname', icon: 'sync', url: '/stokopname', route: 'menuStokopnamebatch' },
  { label: 'Stok Opname Konsinyasi', icon: 'sync-alt', url: '/stokopnamekonsinyasi', route: 'menuStokOpnamekonsinyasibatch' },
];

const shortcutsOf = ({ rights, app_jenis }: User) =>
  shortcuts.filter(({ url, buys }) => rights.hasUrl(url) && !(buys && isOutlet(app_jenis, 'drugstore')));

type Props = {
  navigation: Navigation;
  user: User;
  /** The outlet's staff may order trainers. */
  whiteList: boolean;
  onInfo: () => void;
  /** What that shows is on its way. */
  isAsking: boolean;
  /** What stands beside them, or above them where there is no room. */
  children?: ReactNode;
};

/** The shortcuts of the home, in a row at its foot that covers no figure by half. Those to its daily work open above it. */
export const FloatingButtons = ({ navigation, user, whiteList, onInfo, isAsking, children }: Props) => {
  const [open, setOpen] = useState(false);
  const beside = useSideways();
  useBackHandler(() => {
    setOpen(false);
    return open;
  });
  const offered = shortcutsOf(user);
  const trainers = user.lvl === '1' || (whiteList && user.rights.hasCode('60.01'));
  const go = ({ route, screen }: Shortcut) => {
    setOpen(false);
    navigation.navigate(route, screen && { screen });
  };
  return (
    <>
      <View aria-hidden={open} style={styles.foot}>
        {children}
        <View style={styles.row}>
          <Round label="Informasi" colour={look.stop} icon="info" busy={isAsking} onPress={onInfo} />
          {trainers && (
            <Round
              label="Order Trainer"
              colour={look.stop}
              icon="chalkboard-teacher"
              onPress={() => navigation.navigate('menuOrderTrainer')}
            />
          )}
          {offered.length > 0 && <Start colour={look.brand} onPress={() => setOpen(true)} />}
        </View>
      </View>
      {open && (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          style={StyleSheet.absoluteFill}
          contentContainerStyle={[styles.menu, beside && styles.beside]}
        >
          <Pressable
            role="button"
            aria-label="Tutup menu"
            style={[StyleSheet.absoluteFill, styles.backdrop]}
            onPress={() => setOpen(false)}
          />
          {offered.map((shortcut) => (
            <Pressable key={shortcut.label} role="button" style={styles.shortcut} onPress={() => go(shortcut)}>
              <Text style={styles.label}>{shortcut.label}</Text>
              <View style={[styles.round, styles.white]}>
                <Icon name={shortcut.icon} />
              </View>
            </Pressable>
          ))}
          <Start colour={look.white} onPress={() => setOpen(false)} />
        </ScrollView>
      )}
    </>
  );
};

type RoundProps = { label: string; colour: string; icon?: string; busy?: boolean; onPress: () => void; children?: ReactNode };

const Round = ({ label, colour, icon, busy = false, onPress, children }: RoundProps) => (
  <Pressable role="button" aria-label={label} aria-busy={busy} style={[styles.round, { backgroundColor: colour }]} onPress={onPress}>
    {busy ? <ActivityIndicator color={look.white} /> : icon === undefined ? children : <Icon name={icon} size={22} color={look.white} />}
  </Pressable>
);

const Start = (props: Pick<RoundProps, 'colour' | 'onPress'>) => (
  <Round label="Menu cepat" {...props}>
    <Image source={start} style={styles.start} />
  </Round>
);

const styles = StyleSheet.create({
  backdrop: { backgroundColor: look.dim },
  foot: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    gap: 8,
    paddingHorizontal: 20,
    paddingVertical: 8,
    backgroundColor: look.soft,
  },
  row: { marginLeft: 'auto', flexDirection: 'row', gap: 10 },
  menu: { flexGrow: 1, justifyContent: 'flex-end', alignItems: 'flex-end', gap: 10, paddingHorizontal: 20, paddingVertical: 8 },
  // a phone held sideways is lower than the list
  beside: { flexDirection: 'row', flexWrap: 'wrap', alignContent: 'flex-end', columnGap: 20 },
  round: { ...shadow, width: 55, height: 55, alignItems: 'center', justifyContent: 'center', borderRadius: look.round },
  white: { backgroundColor: look.white },
  start: { width: 35, height: 35 },
  shortcut: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { ...font.strong, color: look.white },
});
