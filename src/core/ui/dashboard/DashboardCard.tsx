import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import type { Change } from '#/core/ui/dashboard/change';
import { Icon } from '#/core/ui/Icon';
import { font, largeGrows, look } from '#/core/ui/look';

type FrameProps = { title: string; titleRight?: string; onPress?: () => void; children: ReactNode };

/** A white card under its title. With `onPress` all of it is a button. */
const Frame = ({ title, titleRight, onPress, children }: FrameProps) => (
  <Pressable role={onPress && 'button'} disabled={!onPress} android_ripple={{ color: look.line }} style={styles.card} onPress={onPress}>
    <View style={styles.head}>
      <Text style={[font.strong, styles.grow]}>{title}</Text>
      {titleRight !== undefined && <Text style={font.body}>{titleRight}</Text>}
    </View>
    {children}
  </Pressable>
);

const meanings = { 'arrow-up': 'naik', 'arrows-alt-h': 'tetap', 'arrow-down': 'turun' };

type CardProps = Omit<FrameProps, 'children'> & {
  /** What the figure has changed by; a share has no icon. */
  change?: Omit<Change, 'icon'> & Partial<Change>;
  /** The figure, as people read it. */
  jumlah: string;
  prefix?: string;
  prefixRight?: string;
};

/** One figure, and how it has changed. */
export const DashboardCard = ({ change, jumlah, prefix = 'Rp', prefixRight, ...frame }: CardProps) => (
  <Frame {...frame}>
    <View style={styles.row}>
      {change && (
        <View style={styles.change}>
          {change.icon && (
            <View role="img" aria-label={meanings[change.icon]}>
              <Icon name={change.icon} color={change.warna} />
            </View>
          )}
          <Text style={[font.strong, { color: change.warna }]}>{change.textLeft}</Text>
        </View>
      )}
      <Text maxFontSizeMultiplier={largeGrows} style={styles.value}>
        {prefix !== '' && `${prefix} `}
        <Text style={styles.figure}>{jumlah}</Text>
        {prefixRight !== undefined && ` ${prefixRight}`}
      </Text>
    </View>
  </Frame>
);

type StatisticRow = {
  titleTextLeft: string;
  /** What part of the whole it is. */
  share?: string;
  titleTextRight: string;
  /** Stands before the value. */
  prefix?: string;
};

/** Several figures under one title. */
export const StatisticItem = ({ data, ...frame }: Omit<FrameProps, 'children'> & { data: readonly StatisticRow[] }) => (
  <Frame {...frame}>
    {data.map(({ titleTextLeft, share, titleTextRight, prefix }, at) => (
      <View key={at} style={styles.item}>
        <Text style={[font.body, styles.grow]}>
          {titleTextLeft}
          {share !== undefined && <Text style={styles.share}>{` (${share})`}</Text>}
        </Text>
        <Text style={styles.itemValue}>{prefix ? `${prefix} ${titleTextRight}` : titleTextRight}</Text>
      </View>
    ))}
  </Frame>
);

const styles = StyleSheet.create({
  card: { paddingHorizontal: 12, paddingBottom: 12, borderRadius: look.cardRadius, backgroundColor: look.white, overflow: 'hidden' },
  head: {
    minHeight: look.touch,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    marginBottom: 8,
    borderBottomWidth: 1,
    borderBottomColor: look.line,
  },
  grow: { flex: 1 },
  // a long amount gets a line of its own
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  change: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  value: { ...font.body, flexGrow: 1, textAlign: 'right', color: look.deep },
  figure: { fontSize: 24, fontWeight: 'bold', color: look.brand },
  item: { flexDirection: 'row', alignItems: 'center', gap: 12, paddingVertical: 6 },
  share: { color: look.deep },
  itemValue: { ...font.body, maxWidth: '60%', fontWeight: 'bold', textAlign: 'right', color: look.deep },
});
