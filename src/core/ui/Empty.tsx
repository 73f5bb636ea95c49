import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Button } from '#/core/ui/Button';
import { Icon } from '#/core/ui/Icon';
import { font, look } from '#/core/ui/look';

type Props = { icon?: string; colour?: string; title?: string; hint?: string; children?: ReactNode };

/** Stands where there is nothing to show. */
export const Empty = ({ icon = 'search', colour = look.edge, title = 'Tidak ada data', hint = '', children }: Props) => (
  <View style={styles.place}>
    <Icon name={icon} size={32} color={colour} />
    <Text style={[title.length > 45 ? styles.sentence : font.strong, styles.text]}>{title}</Text>
    {hint !== '' && <Text style={[font.small, styles.text]}>{hint}</Text>}
    {children}
  </View>
);

type FailedProps = { title?: string; hint?: string; /** What the button says. */ again?: string; busy?: boolean; onAgain: () => void };

/** Stands where something could not be had, and tries again. While it is still loading, `FullLoading` stands there. */
export const Failed = ({ title = 'Gagal memuat data', hint, again = 'Coba lagi', busy, onAgain }: FailedProps) => (
  <Empty icon="exclamation-circle" colour={look.danger} {...{ title, hint }}>
    <View style={styles.again}>
      <Button text={again} icon="redo" place="row" busy={busy} onPress={onAgain} />
    </View>
  </Empty>
);

const styles = StyleSheet.create({
  place: { alignItems: 'center', alignSelf: 'center', maxWidth: 400, margin: 'auto', paddingHorizontal: 16, paddingVertical: 24, gap: 4 },
  text: { textAlign: 'center' },
  // a whole sentence in bold shouts
  sentence: { ...font.body, marginTop: 4 },
  again: { marginTop: 8 },
});
