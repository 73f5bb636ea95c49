import type { ReactNode } from 'react';
import { Image, RefreshControl, ScrollView, type ScrollViewProps, StyleSheet, View } from 'react-native';

import { Empty, Failed } from '#/core/ui/Empty';
import { look } from '#/core/ui/look';
import { FullLoading } from '#/core/ui/Progress';
import logo from '#img/logo.png';

/** The ground of every dashboard, with the app's logo faint behind what stands on it. */
export const DashboardPage = ({ children }: { children: ReactNode }) => (
  <View style={styles.page}>
    <View aria-hidden style={styles.behind}>
      <Image source={logo} resizeMode="contain" style={styles.logo} />
    </View>
    {children}
  </View>
);

/** Stands in place of the figures. */
export const DashboardMessage = ({ children }: { children: ReactNode }) => (
  <View style={styles.place}>
    <View style={styles.message}>{children}</View>
  </View>
);

/** The answer came, but there is nothing in it. */
export const NoFigures = () => (
  <DashboardMessage>
    <Empty title="Tidak Ada Data!" hint="Tidak ada data yang ditampilkan." />
  </DashboardMessage>
);

type Props = Pick<ScrollViewProps, 'onScroll'> & {
  state: 'loading' | 'failed' | 'done';
  refreshing?: boolean;
  /** Asks for the figures again: a pull, or the button under a failure. */
  onRefresh: () => void;
  /** What a failure says: the heading and what to do. */
  failure: readonly [title: string, hint?: string];
  children: ReactNode;
};

/** A dashboard's figures, or what stands there until they have come. */
export const DashboardFigures = ({ state, refreshing = false, onRefresh, failure: [title, hint], children, onScroll }: Props) => {
  if (state === 'loading') return <FullLoading />;
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={styles.content}
      refreshControl={<RefreshControl refreshing={refreshing} onRefresh={onRefresh} />}
      scrollEventThrottle={100}
      onScroll={onScroll}
    >
      {state === 'failed' ? (
        <DashboardMessage>
          <Failed title={title} hint={hint} busy={refreshing} onAgain={onRefresh} />
        </DashboardMessage>
      ) : (
        children
      )}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: look.soft },
  behind: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', opacity: 0.2 },
  logo: { width: '92%', height: '60%' },
  place: { flex: 1, justifyContent: 'center', padding: look.margin },
  message: { width: '100%', maxWidth: 400, alignSelf: 'center', borderRadius: look.cardRadius, backgroundColor: look.white },
  content: { flexGrow: 1, padding: look.margin },
});
