import { type ReactNode, useEffect, useState } from 'react';
import { RefreshControl, ScrollView, StyleSheet, Text, View, type ViewStyle } from 'react-native';

import type { Paged } from '#/core/lists/usePagedQuery';
import type { ScreenProps } from '#/core/navigation/types';
import { useContentCame } from '#/core/navigation/useContentCame';
import { Button } from '#/core/ui/Button';
import { Empty, Failed } from '#/core/ui/Empty';
import { KeyboardSpace } from '#/core/ui/form/KeyboardSpace';
import { HeaderCustom } from '#/core/ui/HeaderCustom';
import { column, font, look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';

type FailureText = { title: string; hint?: string };

type Props = Pick<ScreenProps, 'navigation'> &
  Pick<Paged<unknown, never>, 'state' | 'refreshing' | 'refresh'> & {
    /** It couldn't be read again. */
    old: boolean;
    title: string;
    menuButton?: boolean;
    /** The server knows the order. */
    found: boolean;
    /** Stand in place of an order that can't be had, or that there isn't. */
    texts?: { failed?: FailureText; missing?: FailureText };
    /** What can be done with it; stays in sight. */
    foot?: ReactNode;
    /** Windows of the screen. */
    dialogs?: ReactNode;
    children: ReactNode;
  };

/**
 * While an order is read again its buttons stand for what may be over: they take no taps. On a weak signal that may last a minute, and whoever
 * stands at the customer's door wants to call him before.
 */
const Resting = ({ refreshing, style, children }: { refreshing: boolean; style?: ViewStyle; children: ReactNode }) => {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    if (!refreshing) return undefined;
    const timer = setTimeout(() => setLate(true), 5000);
    return () => {
      clearTimeout(timer);
      setLate(false);
    };
  }, [refreshing]);
  const rests = refreshing && !isLate;
  useContentCame(refreshing);
  return (
    <View collapsable={false} style={[style, rests && styles.resting]} pointerEvents={rests ? 'none' : 'auto'}>
      {children}
    </View>
  );
};

/** The frame of one order: it scrolls, and is read again when it is pulled down. */
export const OrderPage = ({
  navigation,
  title,
  menuButton,
  state,
  refreshing,
  refresh,
  old,
  found,
  foot,
  dialogs,
  texts,
  children,
}: Props) => (
  <View style={styles.page}>
    <HeaderCustom navigation={navigation} title={title} backButton menuButton={menuButton} disableNotif={!menuButton} light />
    {state === 'loading' ? (
      <FullLoading />
    ) : (
      <KeyboardSpace>
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.content}
          refreshControl={<RefreshControl refreshing={refreshing} onRefresh={refresh} />}
        >
          {state === 'failed' ? (
            <Failed {...texts?.failed} onAgain={refresh} />
          ) : found ? (
            <Resting refreshing={refreshing}>{children}</Resting>
          ) : (
            <Empty title="Tidak ada data yang ditemukan" {...texts?.missing} />
          )}
        </ScrollView>
      </KeyboardSpace>
    )}
    {/* at the foot: nothing moves from under a finger */}
    {old && found && (
      <View style={[styles.bar, styles.old]}>
        <View style={styles.foot}>
          <Text style={styles.oldText}>Gagal memuat data terbaru. Yang tampil mungkin sudah berubah.</Text>
          <Button place="row" icon="redo" text="Coba lagi" onPress={refresh} />
        </View>
      </View>
    )}
    {state === 'done' && found && Boolean(foot) && (
      <Resting refreshing={refreshing} style={styles.bar}>
        <View style={styles.foot}>{foot}</View>
      </Resting>
    )}
    {dialogs}
  </View>
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.soft },
  content: { ...column, flexGrow: 1, paddingBottom: 16 },
  resting: { opacity: 0.5 },
  bar: { borderTopWidth: 1, borderTopColor: look.line, backgroundColor: look.white },
  foot: { ...column, flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: look.margin },
  old: { backgroundColor: look.noticeGround },
  oldText: { ...font.small, flex: 1, minWidth: 160, color: look.notice },
});
