import { type ReactNode, useState } from 'react';
import { ActivityIndicator, Image, Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { useBackHandler } from '#/core/device/backButton';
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
  /** A promotion stands at their left. */
  besideBanner: boolean;
  onInfo: () => void;
  /** What that shows is on its way. */
  isAsking: boolean;
};

/** The shortcuts of the home, one above the other at its lower right corner. */
export const FloatingButtons = ({ navigation, user, whiteList, besideBanner, onInfo, isAsking }: Props) => {
  const [open, setOpen] = useState(false);
  // on a low screen they would cover the day's income: what is behind their row doesn't show
  const inRow = useWindowDimensions().height < 740 && !besideBanner && !open;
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
      {open && (
        <Pressable
          role="button"
          aria-label="Tutup menu"
          style={[StyleSheet.absoluteFill, styles.backdrop]}
          onPress={() => setOpen(false)}
        />
      )}
      <View style={[styles.stack, inRow && styles.row]}>
        {open &&
          offered.map((shortcut) => (
            <Pressable key={shortcut.label} role="button" style={styles.shortcut} onPress={() => go(shortcut)}>
              <Text style={styles.label}>{shortcut.label}</Text>
              <View style={[styles.round, styles.white]}>
                <Icon name={shortcut.icon} />
              </View>
            </Pressable>
          ))}
        {!open && <Round label="Informasi" colour={look.stop} icon="info" busy={isAsking} onPress={onInfo} />}
        {!open && trainers && (
          <Round
            label="Order Trainer"
            colour={look.stop}
            icon="chalkboard-teacher"
            onPress={() => navigation.navigate('menuOrderTrainer')}
          />
        )}
        {offered.length > 0 && (
          <Round label="Menu cepat" colour={open ? look.white : look.brand} onPress={() => setOpen(!open)}>
            <Image source={start} style={styles.start} />
          </Round>
        )}
      </View>
    </>
  );
};

type RoundProps = { label: string; colour: string; icon?: string; busy?: boolean; onPress: () => void; children?: ReactNode };

const Round = ({ label, colour, icon, busy = false, onPress, children }: RoundProps) => (
  <Pressable role="button" aria-label={label} aria-busy={busy} style={[styles.round, { backgroundColor: colour }]} onPress={onPress}>
    {busy ? <ActivityIndicator color={look.white} /> : icon === undefined ? children : <Icon name={icon} size={22} color={look.white} />}
  </Pressable>
);

const styles = StyleSheet.create({
  backdrop: { backgroundColor: look.dim },
  stack: { position: 'absolute', right: 20, bottom: 20, alignItems: 'flex-end', gap: 10, pointerEvents: 'box-none' },
  row: {
    left: 0,
    right: 0,
    bottom: 0,
    flexDirection: 'row',
    justifyContent: 'flex-end',
    paddingHorizontal: 20,
    paddingVertical: 8,
    backgroundColor: look.soft,
    pointerEvents: 'auto',
  },
  round: { ...shadow, width: 55, height: 55, alignItems: 'center', justifyContent: 'center', borderRadius: look.round },
  white: { backgroundColor: look.white },
  start: { width: 35, height: 35 },
  shortcut: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { ...font.strong, color: look.white },
});
