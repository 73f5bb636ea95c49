import { type ReactNode, use } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

import { look } from '#/core/ui/look';

/**
 * The place of a screen, above the phone's own buttons at the bottom: what it holds need not leave room for them. A screen
 * under another one is still drawn, but no screen reader and no tap may find it.
 */
export const Area = ({ name, covered = false, children }: { name: string; covered?: boolean; children: ReactNode }) => {
  const insets = use(SafeAreaInsetsContext);
  return (
    <View
      style={[StyleSheet.absoluteFill, { borderBottomWidth: insets?.bottom, borderBottomColor: look.white }]}
      testID={covered ? undefined : `screen ${name}`}
      aria-hidden={covered}
      importantForAccessibility={covered ? 'no-hide-descendants' : 'auto'}
      pointerEvents={covered ? 'none' : 'auto'}
    >
      <SafeAreaInsetsContext value={insets && { ...insets, bottom: 0 }}>{children}</SafeAreaInsetsContext>
    </View>
  );
};
